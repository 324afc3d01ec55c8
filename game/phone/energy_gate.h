// Every action of the player passes here. Only the free-to-play edition asks for energy; all others allow
// everything.
#pragma once

#include <string>

class Level;

class EnergyGate {
 public:
  explicit EnergyGate(Level& level) : level_(level) {}

  // Whether the action may be done: an event ("get_key", "use_key") or a word of its own ("hint", "skip",
  // "resetmg", "openho"). Takes its cost, unless it is only asked. A player whose energy does not suffice is
  // told.
  bool CheckEnergy(const std::string& action, bool just_check = false);
  // The same for entering a hidden-object scene. The scene entered last can be entered again at no cost, and
  // a level that goes on in a scene does so in any case.
  bool OpenHo(const std::string& scene);
  // No scene has been entered: the next one has to be paid for.
  void ForgetHo();

  // The step of the story that comes next; "not_progress" when there is none.
  std::string GetLastTriggerNotDone() const;

 private:
  bool IsPaid(const std::string& room, const std::string& place);
  std::string CurrentRoom() const;

  Level& level_;
};

// Every action of the player passes here. Only the free-to-play edition asks for energy; all others allow
// everything.
#pragma once

#include <map>
#include <string>
#include <utility>

class Level;

class EnergyGate {
 public:
  explicit EnergyGate(Level& level) : level_(level) {}
  ~EnergyGate();

  // A step of the story, by its event and the action that it is paid as. Energy is taken once, for what was done: the cost
  // is saved together with the step, so whoever leaves before the end of it has paid nothing, and whoever begins it again
  // has paid already.
  bool PayFor(const std::string& event, const std::string& action);
  // What was paid for is done: the event, or a move of the puzzle that ends with it.
  void Settle(const std::string& event);

  // Whether the action may be done: an event ("get_key", "use_key") or a word of its own ("hint", "skip",
  // "resetmg", "openho"). Takes its cost for good, unless it is only asked. A player whose energy does not suffice is
  // told.
  bool CheckEnergy(const std::string& action, bool just_check = false);
  // The same for entering a room. Only a hidden-object scene costs energy; the one entered last can be entered
  // again at no cost, and a level that goes on in a scene does so in any case.
  bool OpenHo(const std::string& room);
  // No scene has been entered: the next one has to be paid for.
  void ForgetHo();

  // The step of the story that comes next; "not_progress" when there is none.
  std::string GetLastTriggerNotDone() const;

 private:
  void KeepInReserve();
  bool IsPaid(const std::string& room, const std::string& place);
  std::string CurrentRoom() const;

  Level& level_;
  std::map<std::pair<std::string, std::string>, int> under_way_;  // what was paid for each event and action
};

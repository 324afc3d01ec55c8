// Every action of the player passes here. Only the free-to-play edition asks for energy; all others allow
// everything.
#pragma once

#include <string>

class Level;

class EnergyGate {
 public:
  explicit EnergyGate(Level& level) : level_(level) {}

  // Whether the action may be done: an event ("get_key", "use_key") or a word of its own ("hint", "openho").
  // Takes its cost, unless it is only asked.
  bool CheckEnergy(const std::string& action, bool only_ask = false);

 private:
  Level& level_;
};

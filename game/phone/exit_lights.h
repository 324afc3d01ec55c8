// The exits that the player should notice glow up and down by themselves: a finger does not hover.
#pragma once

#include <set>
#include <string>

class Level;

class ExitLights {
 public:
  explicit ExitLights(Level& level) : level_(level) {}

  // By the gate: "grm_oldstreet_oldsaloon".
  void GrmEventLightOn(const std::string& exit);
  void GrmEventLightOff(const std::string& exit);

 private:
  Level& level_;
  std::set<std::string> lit_;
};

// The exits that the player should notice glow up and down by themselves: a finger does not hover.
#pragma once

#include <map>
#include <random>
#include <string>

class Level;

class ExitLights {
 public:
  explicit ExitLights(Level& level) : level_(level) {}

  // By the gate: "grm_oldstreet_oldsaloon".
  void GrmEventLightOn(const std::string& exit);
  void GrmEventLightOff(const std::string& exit);
  // The player enters the room, where each begins in the dark.
  void GrmLightOn(const std::string& room);

 private:
  void Blink(const std::string& exit);

  Level& level_;
  // Each with chance of its own, so that no glow changes what happens in the story.
  std::map<std::string, std::minstd_rand> lit_;
};

// The exits that the player should notice glow up and down by themselves: a finger does not hover. A step of
// the story that opens such an exit lights it, and one that makes it pointless puts it out.
#pragma once

#include <map>
#include <string>
#include <vector>

class Level;

class ExitLights {
 public:
  explicit ExitLights(Level& level);

  // The room, scene or mini-game is being entered.
  void GrmLightOn(const std::string& module);
  // By the name of the glow: "grm_oldstreet_oldsaloon_focus".
  void GrmEventLightOn(const std::string& glow);
  void GrmEventLightOff(const std::string& glow);

  // Whether the exit has a light of its own, so that the pointer must leave its glow alone.
  bool Has(const std::string& exit);

 private:
  struct GateLight {
    std::string module, glow;
    bool lit;
  };
  using GateLights = std::vector<GateLight>;
  GateLights& GetCurListGates();  // of the chapter in play
  void Blink(const std::string& glow);

  Level& level_;
  std::map<std::string, GateLights> chapters_;
};

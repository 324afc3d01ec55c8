// The players: what a new one starts with, who is playing, and what the launch has to check before anybody
// plays. The saved state of the current player is `Level::kx_global`; the engine's store keeps it.
#pragma once

#include <string>

#include "engine/value.h"

class Level;

// A name without the blanks around it.
std::string ProfileNameTrim(const std::string& name);

class Profiles {
 public:
  explicit Profiles(Level& level) : level_(level) {}

  // Fresh defaults in memory, which belong to no player yet.
  void ProfileInit();
  // A story line from its beginning: "std", "ext", "scr", "exp" or "bar". Whether it was ever won may be
  // kept.
  void ProgressReset(const std::string& type, bool keep_win = false);
  // As if the story line had never been started or won, but every step that was taken stays.
  void ProgressRewind(const std::string& type);

  // Makes the player current: one that is new starts with fresh defaults, any other goes on where he was.
  // Then everybody hears "Event_Profile_Set".
  void ProfileSet(const std::string& name, bool is_new = false);
  // The saved state of the current player, with whatever an older version of the game did not know. False
  // when there is none.
  bool Load();

  // Once per launch, when the main menu opens first: one notice after the other, then the player.
  void CheckForceFullScreen();
  void SoundDeviceCheck();
  // Until the second of them.
  bool IsLaunching() const;

  // What is left of the recharges, and what the stopwatches say, goes into the saved state.
  void SaveInterfaceTimers();

 private:
  void ProfileCheck();

  Level& level_;
  bool is_sounddevicechecked_ = false;
};

// What a new player starts with, and what a new game leaves of it. The saved state of the current player is
// `Level::kx_global`; the engine's store keeps it.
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

  // The saved state of the current player, with whatever an older version of the game did not know. False
  // when there is none.
  bool Load();

 private:
  Level& level_;
};

// The protocol of the puzzles: what starts with a mini-game and what is kept when the player leaves it.
#pragma once

#include <string>

class Level;

class Scenes {
 public:
  explicit Scenes(Level& level) : level_(level) {}

  // By its name without prefix; without one the room on the screen. True when this is its first showing.
  bool MiniGameShow(const std::string& name = "");
  // True when it was started and is not won, so that the player can come back to it.
  bool MiniGameHide(const std::string& name = "");
  // The one on the screen, if any.
  const std::string& GetCurrentMiniGame() const { return current_mg_; }

 private:
  std::string NameOf(const std::string& name) const;

  Level& level_;
  std::string current_mg_;
};

// What runs around mini-games: their rules and buttons, and the state of their skip button, which is saved when the
// player leaves them. A puzzle in a close-up or in the panel of a composite item is a mini-game, too.
#pragma once

#include <string>

class Level;

class MiniGames {
 public:
  explicit MiniGames(Level& level) : level_(level) {}

  // By the bare name; without one, that of the room on the screen.
  // True when this is its first showing.
  bool MiniGameShow(const std::string& name = "");
  // True when it was started and is not won, so that the player can come back to it.
  bool MiniGameHide(const std::string& name = "");
  // The one on the screen, if any.
  const std::string& GetCurrentMiniGame() const { return current_mg_; }
  // "win_" and its name.
  std::string GetMiniGameEvent() const;
  // The text that tells how it is played.
  std::string GetRules() const;

 private:
  Level& level_;
  std::string current_mg_;
};

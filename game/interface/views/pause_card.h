// The card that covers the screen while the game is paused: when the window has lost the player's attention,
// and on phones when another application has the screen. On a computer the engine itself stands still
// meanwhile; on a phone this is what halts the game.
#pragma once

#include "game/interface/widget.h"

class PauseCard : public Widget {
 public:
  static constexpr const char* NAME = "int_pause";
  explicit PauseCard(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void Hide() override;

 private:
  void Show();
  void Halt(bool on);  // on phones

  bool halted_ = false, conversation_halted_ = false;
};

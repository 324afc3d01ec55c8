// Puts the mini-game on the screen back to its beginning. It lies on the panel with the rules.
#pragma once

#include "game/interface/widget.h"

class ResetButton : public Widget {
 public:
  static constexpr const char* NAME = "int_button_reset";
  explicit ResetButton(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  void Show();
  void Hide() override;
};

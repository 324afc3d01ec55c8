// The button that tells the player's task again. It takes clicks only while there is one.
#pragma once

#include "game/interface/buttons/hud_button.h"

class TaskButton : public HudButton {
 public:
  static constexpr const char* NAME = "int_button_task";
  explicit TaskButton(Level& level) : HudButton(level, NAME) {}
  void Init(double z) override;
  void Load() override { Update(); }

  // The player has another task, or none.
  void Update();

  // It does not fade with the other buttons: what covers it takes it away at once, and gives it back after a while.
  void Hide() override;
  void Show(double seconds);
};

// The small button on the inventory bar: the player chooses whether the bar hides while it is not used, or
// stays open.
#pragma once

#include "game/interface/widget.h"

class BarLockButton : public Widget {
 public:
  static constexpr const char* NAME = "int_button_lock";
  explicit BarLockButton(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;
  void Load() override;

  // Shows what the bar does.
  void SetLock(bool autohide);

 private:
  void MouseDown();
};

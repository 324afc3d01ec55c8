// The sparkle on what a hint in a scene points at, for as long as that can be clicked. It waits for
// "Command_Effect_ShowHoHint".
#pragma once

#include "game/interface/widget.h"

class HintSparkle : public Widget {
 public:
  static constexpr const char* NAME = "int_effects";
  explicit HintSparkle(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

 private:
  void HoHintShow(const std::string& object, Vec at);
};

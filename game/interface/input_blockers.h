// The full-screen blockers of the input lock. They are switched through `InputLock`.
#pragma once

#include "game/interface/widget.h"

class InputBlockers : public Widget {
 public:
  static constexpr const char* NAME = "int_lock";
  static constexpr double DEPTH = 1490;  // above all but thoughts and windows
  explicit InputBlockers(Level& level) : Widget(level, NAME) {}
  void Init(double) override { Widget::Init(DEPTH); }
};

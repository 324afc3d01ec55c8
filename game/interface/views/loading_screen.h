// The sign that turns over a new level until all that it shows is there to be drawn. Until then the level
// stands still, so that the player misses nothing of it.
#pragma once

#include "game/interface/widget.h"

class LoadingScreen : public Widget {
 public:
  static constexpr const char* NAME = "int_loading";
  explicit LoadingScreen(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

 private:
  void Wait();
};

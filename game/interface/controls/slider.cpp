#include "game/interface/controls/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/interface/controls/controls.h"
#include "game/level.h"

void Slider::Set(double value) {
  value_ = std::clamp(value, 0.0, 1.0);
  const double x = value_ * travel_;
  const int percent = int(std::floor(value_ * 100 + 1e-6));
  Scene& scene = level_.scene;
  scene.Set(name_ + "_scroll_slider", {.x = x});
  scene.Set("spr_" + name_ + "_scroll_slider", {.x = x});
  // The bar lies around the middle of the track and is filled up to the knob.
  constexpr double FAR = 100;
  scene.Set("spr_" + name_ + "_scroll_back", {.crop = Rect{-travel_ / 2 - FAR, -FAR, FAR + x, 2 * FAR}});
  scene.Set("txt_" + name_ + "_percent", {.literal = say ? say(value_) : std::to_string(percent) + "%"});
}

void Slider::ScrollDown() {
  FollowCursor();
  level_.engine.input.StartDrag(name_ + "_scroll_slider");
}

void Slider::ScrollDrag() {
  // The pointer may be beside the track by now.
  level_.controls.DialogScrollMouseEnter(name_);
  FollowCursor();
  if (on_drag) on_drag();
}

void Slider::ScrollDrop() {
  const std::string under_cursor = level_.engine.input.ObjectAt(level_.engine.input.Cursor());
  if (!under_cursor.starts_with(name_)) level_.controls.DialogScrollMouseLeave(name_);
  if (on_drop) on_drop();
}

void Slider::FollowCursor() {
  const Vec cursor = level_.scene.FromField(name_ + "_scroll", level_.engine.input.Cursor());
  Change(cursor.x / travel_);
}

void Slider::Nudge(int way) { Change(value_ + way * 0.05); }

void Slider::Change(double value) {
  Set(value);
  if (on_change) on_change(value_);
}

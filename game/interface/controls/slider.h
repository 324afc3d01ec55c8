// A knob on a track. A press or a drag anywhere on it sets its value, from 0 to 1.
//
// The objects of the slider NAME, as the element <slider> makes them: the track "NAME_scroll", the handle
// that is dragged "NAME_scroll_slider", the pictures "spr_NAME_scroll_slider" (the knob),
// "spr_NAME_scroll_back" (the bar that is filled up to it) and the text "txt_NAME_percent".
#pragma once

#include <functional>
#include <string>

#include "engine/scene/scene.h"

class Level;

class Slider {
 public:
  // `travel` is how far the knob goes.
  Slider(Level& level, std::string name, double travel)
      : level_(level), name_(std::move(name)), travel_(travel) {}

  // Shows the value without telling anybody.
  void Set(double value);
  double value() const { return value_; }

  std::function<void(double value)> on_change;  // runs while the player moves the knob
  Action on_drag, on_drop;
  // What the text beside it says; the percentage unless set.
  std::function<std::string(double value)> say;

  // The player's hand, bound by the scene data.
  void ScrollDown();
  void ScrollDrag();
  void ScrollDrop();
  // A small step to the left (-1) or to the right (1).
  void Nudge(int way);

 private:
  void Change(double value);
  void FollowCursor();

  Level& level_;
  const std::string name_;
  const double travel_;
  double value_ = 0;
};

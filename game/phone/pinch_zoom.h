// Two fingers enlarge a search and move it about, so that small things can be seen and hit on a small screen. The
// display stays as it is.
#pragma once

#include <string>

#include "engine/geometry.h"
#include "engine/messages.h"

class Level;

class PinchZoom {
 public:
  explicit PinchZoom(Level& level);

  // Allows or forbids it for the whole place. What is enlarged when it is forbidden goes back.
  void EnableZoom(bool on);
  // The same for a single thing on a phone, which can then be dragged too; `only_object`: and for nothing else.
  void EnableHoZoom(const std::string& object, bool on, bool only_object = false);

 private:
  // The point between the fingers, by how much they have parted, and how far the point has moved since the last call.
  void Pinch(Vec point, double factor, Vec moved);
  std::string TargetAt(Vec point) const;
  void Reset();

  Level& level_;
  Subscriptions subscriptions_;
  bool is_allowed_ = false;
  // What is enlarged, and where it was before.
  std::string enlarged_;
  Vec home_;
  double home_scale_ = 1;
};

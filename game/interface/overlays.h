// What lies over the place that the player is in.
#pragma once

class Level;

class Overlays {
 public:
  explicit Overlays(Level& level) : level_(level) {}

  // Whether the player looks freely at the room, or at its top zone or panel: nothing lies over it that waits
  // for a click, nothing plays or changes, and the hand is empty. Thoughts, tooltips and award cards come and
  // go by themselves and do not count. Cheap enough for every frame.
  bool IsClear() const;

 private:
  Level& level_;
};

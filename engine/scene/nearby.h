// What the player means by a press that hits nothing to click. A thing takes a click as the player sees it: the ring
// whose rim runs around the pointer, the belt, the bow of a sickle; or else the nearest thing within a few pixels. What
// is covered there stays out of reach.
#pragma once

#include <functional>
#include <optional>
#include <span>

#include "engine/scene/scene.h"

bool CanBeClicked(const Object& object);
// Also true for the object itself.
bool IsBelow(const Object* object, const Object* above);

class Nearby {
 public:
  // What is seen of an object's input area, in its own space; and whether a point of the field hits one.
  using AreaOf = std::function<Rect(const Placed& placed)>;
  using IsHit = std::function<bool(const Placed& placed, Vec point)>;
  Nearby(std::span<const Placed> layout, AreaOf area_of, IsHit is_hit)
      : layout_(layout), area_of_(std::move(area_of)), is_hit_(std::move(is_hit)) {}

  enum Reach { AROUND, NEAR };  // only a thing that runs around the point, or also one beside it
  // Of the things that lie above that one, or of all; null when there is none.
  const Placed* Find(Vec point, const Placed* above, Reach reach) const;

 private:
  struct Miss {
    const Placed* thing;
    Vec seen;   // where the player sees it
    double by;  // the least wins; below 0 for what runs around the point
  };
  std::optional<Miss> MissOf(const Placed& thing, Vec point) const;
  bool IsCovered(const Placed& thing, Vec point) const;

  const std::span<const Placed> layout_;
  const AreaOf area_of_;
  const IsHit is_hit_;
};

#include "game/interface/controls/pin.h"

#include "engine/engine.h"
#include "game/level.h"

void PinTo(Level& level, const std::string& sign, const std::string& target, Vec beside) {
  constexpr double OVER_NEIGHBOURS = 1000;
  Scene& scene = level.scene;
  // Beside the target, not below it: what waits to be clicked may itself be transparent.
  const std::string space = scene.Parent(target);
  // What is still as small as nothing, like an item that the bar scrolls into view, has no point on the screen.
  const Object& hidden = scene.Get(target);
  const auto middle = level.engine.input.PointOn(target);
  const Vec at = middle ? scene.FromField(space, *middle) : Vec{hidden.x, hidden.y};
  scene.Attach(sign, space);
  scene.Set(sign, {.x = at.x + beside.x, .y = at.y + beside.y, .z = OVER_NEIGHBOURS});
}

/*
 * Moves the layers of a place a little with the pointer, in each frame. The shift follows the
 * pointer with a delay, and each layer takes a part of it according to its depth.
 */
#include "game/interface/unused/parallax.h"

#include <cmath>
#include <memory>

#include "engine/engine.h"
#include "game/level.h"

namespace {

constexpr Vec MIDDLE{512, 384};
constexpr double HEIGHT = 768, WIDEST = 1366, FIELD = 1024;
constexpr double LAG = 15.0 / 16;  // the part of the way that is left after a tick

}  // namespace

void ShiftLayers(Level& level, const std::string& place, const std::vector<Layer>& layers, double across) {
  std::vector<Vec> homes;
  // Read once, before anything shifts. Each frame adds to these positions, not to the current
  // ones, so the layers cannot drift.
  for (const Layer& layer : layers) {
    const Object& object = level.scene.Get(layer.object);
    homes.push_back({object.x, object.y});
  }
  level.scene.EveryFrame(place, [=, &level, reached = std::make_shared<Vec>()](double seconds) {
    const double width = level.engine.screen().ApplicationWidth();
    const Vec pointer = level.engine.input.Cursor() - MIDDLE;
    const Vec target{pointer.x / width, pointer.y / HEIGHT};
    // After one tick 15/16 of the way is left, after two 225/256. The power makes this depend on
    // the time passed, not on the number of frames.
    const Vec shift = *reached = target + (*reached - target) * std::pow(LAG, seconds / Engine::TICK);
    // 0 at a width of 1366 and 1 at 1024, so `beside` counts in full only in the narrowest window.
    const double narrow = (WIDEST - width) / (WIDEST - FIELD);
    for (std::size_t i = 0; i < layers.size(); ++i) {
      const auto& [object, depth, beside] = layers[i];
      level.scene.Set(object, {.x = homes[i].x + narrow * beside + shift.x * depth * across,
                               .y = homes[i].y + shift.y * depth});
    }
  });
}

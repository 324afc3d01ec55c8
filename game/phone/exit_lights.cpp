#include "game/phone/exit_lights.h"

#include "engine/engine.h"
#include "game/level.h"

namespace {

constexpr double OUT_SECONDS = 0.1;

std::string GlowOf(const std::string& exit) { return exit + "_focus"; }

}  // namespace

void ExitLights::GrmEventLightOn(const std::string& exit) {
  if (!level_.scene.Exists(GlowOf(exit)) || !lit_.insert(exit).second) return;
  const double d = 1.5 + level_.engine.device.Random();  // each at its own pace
  const Curve soft = Curve::EASE_IN_OUT;
  level_.scene.Loop(GlowOf(exit), Track::ALPHA,
                    {{0, 0}, {d / 2, 1, soft}, {d, 1}, {1.5 * d, 0, soft}, {1.8 * d, 0}});
}

void ExitLights::GrmEventLightOff(const std::string& exit) {
  if (lit_.erase(exit)) level_.scene.Animate(GlowOf(exit), Track::ALPHA, {{OUT_SECONDS, 0}});
}

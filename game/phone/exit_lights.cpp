#include "game/phone/exit_lights.h"

#include <ranges>

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"

namespace {

constexpr double OUT_SECONDS = 0.1;

std::string GlowOf(const std::string& exit) { return exit + "_focus"; }

}  // namespace

void ExitLights::GrmEventLightOn(const std::string& exit) {
  if (!level_.scene.Exists(GlowOf(exit)) || lit_.contains(exit)) return;
  lit_[exit].seed(std::uint32_t(1e6 * level_.engine.device.Random()));
  Blink(exit);
}

void ExitLights::GrmLightOn(const std::string& room) {
  for (const std::string& exit : std::views::keys(lit_)) {
    if (exit.starts_with("grm_" + GetObjectName(room) + "_")) Blink(exit);
  }
}

void ExitLights::Blink(const std::string& exit) {
  const double pace = std::uniform_real_distribution(1.5, 2.5)(lit_.at(exit));
  const Curve soft = Curve::EASE_IN_OUT;
  level_.scene.Loop(GlowOf(exit), Track::ALPHA,
                    {{0, 0}, {pace / 2, 1, soft}, {pace, 1}, {1.5 * pace, 0, soft}, {1.8 * pace, 0}});
}

void ExitLights::GrmEventLightOff(const std::string& exit) {
  if (lit_.erase(exit)) level_.scene.Animate(GlowOf(exit), Track::ALPHA, {{OUT_SECONDS, 0}});
}

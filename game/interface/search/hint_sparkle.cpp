#include "game/interface/search/hint_sparkle.h"

#include "game/level.h"

namespace {

constexpr double HINT_SECONDS = 3, LIGHT_UP_SECONDS = 0.3;

}  // namespace

void HintSparkle::Init(double z) {
  Widget::Init(z);
  subscriptions.On("Command_Effect_ShowHoHint", [this](const Value& record) {
    for (const Value& target : record["hint"]) {
      HoHintShow(Read(target, "obj_name", ""), {Read(target, "pos_x", 0.0), Read(target, "pos_y", 0.0)});
    }
  });
}

void HintSparkle::HoHintShow(const std::string& object, Vec at) {
  const std::string suffix = "_" + object, sparkle = "anm_int_effects_ho_hint" + suffix;
  // One that still shines goes on for the whole time again, and hurries.
  if (!scene.Exists(sparkle)) {
    scene.Clone("anm_int_effects_ho_hint", suffix, "obj_int_effects_impl");
    at = scene.FromField("obj_int_effects_impl", at);
    scene.Set(sparkle, {.x = at.x, .y = at.y, .alp = 0});
    scene.PlayLooped(sparkle);
  } else {
    scene.PlayLooped(sparkle, "func_hint_inv");
  }
  scene.Animate(sparkle, Track::ALPHA,
                {{LIGHT_UP_SECONDS, 1}, {HINT_SECONDS - LIGHT_UP_SECONDS, 1}, {HINT_SECONDS, 0}});
  scene.StartTimer("tmr_int_effects_ho_hint" + suffix, HINT_SECONDS,
                   [this, sparkle] { scene.Delete(sparkle); });
}

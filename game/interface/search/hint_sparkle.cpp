#include "game/interface/search/hint_sparkle.h"

#include <algorithm>

#include "game/level.h"

namespace {

constexpr double HINT_SECONDS = 3, LIGHT_UP_SECONDS = 0.3;

bool CanBeClicked(const Scene& scene, const std::string& object) {
  return std::ranges::any_of(scene.Layout(), [&object](const Placed& placed) {
    return placed.takes_input && placed.object->name == object;
  });
}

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
  const std::string timer = "tmr_int_effects_ho_hint" + suffix;
  const Action remove = [this, sparkle] { scene.Delete(sparkle); };
  scene.StartTimer(timer, HINT_SECONDS, remove);
  // Once that is done, put away or left behind, something else lies there.
  scene.EveryFrame(sparkle, [=, this](double) {
    if (CanBeClicked(scene, object)) return;
    scene.EveryFrame(sparkle, {});
    scene.Animate(sparkle, Track::ALPHA, {{LIGHT_UP_SECONDS, 0}});
    scene.StartTimer(timer, LIGHT_UP_SECONDS, remove);
  });
}

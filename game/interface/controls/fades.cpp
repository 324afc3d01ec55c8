#include "game/interface/controls/fades.h"

#include "engine/engine.h"
#include "game/interface/controls/cursors.h"
#include "game/level.h"
#include "game/places/modes.h"

void FadeTo(Scene& scene, Name object, double alp, Fading fading, Action end, Here here) {
  const double now = scene.Get(object, here).alp;
  const Curve curve = fading.curve.value_or(alp > now ? Curve::EASE_OUT : Curve::EASE_IN);
  const double part = alp > now ? 1 - now : now;
  scene.Animate(object, Track::ALPHA, {{0, now}, {part * fading.seconds, alp, curve}}, std::move(end), here);
}

void FadeIn(Scene& scene, Name panel, Fading fading, Action end, Here here) {
  if (!scene.Get(panel).visible) scene.Set(panel, {.alp = 0});
  scene.Set(panel, {.visible = true, .active = true, .input = true}, here);
  // With an end in any case, so that the panel counts as on its way until it is there.
  FadeTo(
      scene, panel, 1, fading, end ? std::move(end) : [] {});
}

void FadeInButton(Scene& scene, const std::string& button, double seconds) {
  FadeIn(scene, button, seconds, [&scene, button] { scene.Set(button, {.input = true}); });
  scene.Set(button, {.input = false});
}

void FadeOut(Scene& scene, Name panel, Fading fading, Action end, Here here) {
  scene.Set(panel, {.input = false}, here);
  FadeTo(scene, panel, 0, {fading.seconds, fading.curve.value_or(Curve::EASE_OUT)},
         [&scene, name = std::string(panel), end = std::move(end)] {
           scene.Set(name, {.visible = false, .active = false});
           if (end) end();
         });
}

void BindHover(Level& level, const std::string& button, const std::string& highlight,
               const std::string& cursor, Fading fading, Here here) {
  CheckCursor(level.engine, cursor);
  level.scene.Bind(
      button, On::ENTER,
      [&level, highlight, cursor, fading] {
        level.SetCursor(cursor);
        if (level.scene.Exists(highlight)) FadeTo(level.scene, highlight, 1, fading);
      },
      here);
  level.scene.Bind(
      button, On::LEAVE,
      [&level, highlight, fading] {
        level.SetCursor("CURSOR_DEFAULT");
        if (level.scene.Exists(highlight)) FadeTo(level.scene, highlight, 0, fading);
      },
      here);
}

void BindAnswer(Level& level, const std::string& answer, const std::string& highlight) {
  const auto bind = [&](On event, const char* cursor, double alp) {
    level.scene.Bind(answer, event, [&level, highlight, cursor, alp] {
      level.modes.SetCursor(cursor);
      level.scene.Animate(highlight, Track::ALPHA, {{0.32, alp}});
    });
  };
  bind(On::ENTER, "CURSOR_HAND", 1);
  bind(On::LEAVE, "CURSOR_DEFAULT", 0);
}

/*
 * Fades one object in over the scene and out again. state_ goes round from HIDDEN through SHOWING,
 * SHOWN and HIDING; Show acts only in the first and Hide only in the third, so calls during a fade
 * do nothing.
 */
#include "game/interface/unused/object_close_up.h"

#include "game/interface/interface.h"
#include "game/level.h"

namespace {

constexpr const char* PLACE = "obj_int_complex_inv";
constexpr double FADE_SECONDS = 0.3;

}  // namespace

void ObjectCloseUp::Init(double z) {
  Widget::Init(z);
  scene.Bind("obj_int_complex_inv_back", On::PRESS, [this] { Hide(); });
}

void ObjectCloseUp::Show(const std::string& object) {
  if (state_ != State::HIDDEN) return;
  object_ = object;
  level.interface.AddIntToList(name);
  scene.Attach(object, PLACE);
  scene.Set(object, {.x = 0, .y = 0});
  scene.Set(name, {.alp = 0, .visible = true, .active = true});
  Fade(1, State::SHOWING, [this] {
    state_ = State::SHOWN;
    scene.Set(name, {.input = true});
  });
}

void ObjectCloseUp::Hide() {
  if (state_ != State::SHOWN) return;
  level.interface.RemoveIntFromList(name);
  Fade(0, State::HIDING, [this] {
    state_ = State::HIDDEN;
    scene.Set(name, {.visible = false, .active = false});
    // Only after the fade, so that the object goes together with its background. object_ keeps its
    // name for GetCurrentName.
    scene.Detach(object_);
  });
}

void ObjectCloseUp::Fade(double alp, State during, Action end) {
  state_ = during;
  // Off during both fades; only the end of Show turns it on.
  scene.Set(name, {.input = false});
  scene.Animate(name, Track::ALPHA, {{FADE_SECONDS, alp, Curve::EASE_IN_OUT}}, std::move(end));
}

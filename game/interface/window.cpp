#include "game/interface/window.h"

#include <algorithm>

#include "game/dialogs/dialogs.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr double SHOW_ANIM_TIME = 0.3;
constexpr double BLACKBACK_ALPHA = 0.6;
constexpr double SHADE_RGB = 0.5;
constexpr const char* BLACKBACK = "spr_int_window_blackback";

}  // namespace

bool WindowStack::IsOpen(const std::string& window) const {
  return std::ranges::find(list_, window) != list_.end();
}

void WindowStack::Show(const WindowRequest& request) {
  const std::string& window = request.window;
  if (!IsOpen(window)) {
    level.interface.AddIntToList(NAME);
    if (list_.empty()) {
      ShowBacking(true);
    } else {
      Shade(GetTop(), true);
    }
    list_.push_back(window);
    position_[window] = request.pos_beg;

    level.audio.PlayAudio("sfx", "common/audio/aud_dialogwindow_open");
    scene.Attach(window, HUB);
    // It may have been shaded when it was closed.
    scene.StopAnimation(window, Track::COLOUR);
    scene.Set(window, {.colour = Colour{}, .input = false});
    scene.Animate(window, Track::XY, {{0, request.pos_beg}, {SHOW_ANIM_TIME, request.pos_end}},
                  [this, window] { TakeInput(window); });
    scene.Animate(window, Track::SCALE, {{0, 0}, {SHOW_ANIM_TIME, 1}});
    scene.Animate(window, Track::ALPHA,
                  {{0, 0}, {SHOW_ANIM_TIME / 2, 0}, {SHOW_ANIM_TIME, 1, Curve::EASE_OUT}});
  }
  if (request.func) request.func();
}

void WindowStack::Hide(const std::string& window) {
  if (!IsOpen(window)) return;
  const bool was_top = window == GetTop();
  std::erase(list_, window);
  level.interface.RemoveIntFromList(NAME);
  if (list_.empty()) {
    ShowBacking(false);
  } else if (was_top) {
    Shade(GetTop(), false);
  }

  level.audio.PlayAudio("sfx", "common/audio/aud_dialogwindow_close");
  scene.Set(window, {.input = false});
  scene.Animate(window, Track::XY, {{SHOW_ANIM_TIME, position_[window]}},
                [this, window] { scene.Detach(window); });
  scene.Animate(window, Track::SCALE, {{SHOW_ANIM_TIME, 0}});
  scene.Animate(window, Track::ALPHA, {{SHOW_ANIM_TIME / 2, 0, Curve::EASE_IN}});
}

bool WindowStack::GetIntShown(bool without_profile) {
  const std::string top = GetTop();
  if (top.empty()) return false;
  const bool must_stay = top == "wnd_dialog_gdpr" || (without_profile && top == "wnd_dialog_addprofile");
  if (!must_stay) CloseTop();
  if (list_.empty()) scene.PauseLevel(false);
  return true;
}

void WindowStack::CloseTop() {
  Dialog* dialog = level.dialogs.FindByWindow(GetTop());
  dialog ? dialog->Close() : Hide();
}

void WindowStack::ShowBacking(bool on) {
  if (on) scene.Set(BLACKBACK, {.visible = true, .active = true});
  scene.Animate(BLACKBACK, Track::ALPHA, {{SHOW_ANIM_TIME, on ? BLACKBACK_ALPHA : 0}}, [this, on] {
    if (!on) scene.Set(BLACKBACK, {.visible = false, .active = false});
  });
}

void WindowStack::Shade(const std::string& window, bool on) {
  scene.Set(window, {.input = false});
  scene.Animate(window, Track::COLOUR, {{SHOW_ANIM_TIME, on ? SHADE_RGB : 1}},
                [this, window] { TakeInput(window); });
}

void WindowStack::TakeInput(const std::string& window) {
  // Another one may have been opened over it meanwhile.
  if (window == GetTop()) scene.Set(window, {.input = true});
}

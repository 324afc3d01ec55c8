#include "game/interface/buttons/reset_button.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* BUTTON = "obj_int_button_reset_impl";
constexpr const char* HIGHLIGHT = "spr_int_button_reset_focus";
constexpr double SHOW_SECONDS = 0.6;

}  // namespace

void ResetButton::Init(double z) {
  Widget::Init(z);
  scene.Bind(BUTTON, On::PRESS, [this] {
    const bool is_there = scene.Get(BUTTON).alp == 1;
    if (is_there && level.energy.CheckEnergy("resetmg"))
      level.engine.messages.Send("Event_ButtonReset_Click");
  });
  const auto hover = [this](bool on) {
    return [this, on] {
      level.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
      FadeTo(scene, HIGHLIGHT, on);
      level.audio.PlayAudio("sfx",
                            on ? "common/audio/aud_slide_panel_open" : "common/audio/aud_slide_panel_close");
    };
  };
  scene.Bind(BUTTON, On::ENTER, hover(true));
  scene.Bind(BUTTON, On::LEAVE, hover(false));
}

// The pointer is heard on it as it comes and goes, too.
void ResetButton::Show() { FadeIn(scene, BUTTON, SHOW_SECONDS); }

void ResetButton::Hide() {
  FadeOut(scene, BUTTON, SHOW_SECONDS);
  scene.Set(BUTTON, {.input = true});
}

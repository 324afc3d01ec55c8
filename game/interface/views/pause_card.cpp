#include "game/interface/views/pause_card.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"

namespace {

constexpr const char* CARD = "obj_int_pause_pause";
constexpr const char* SIGN = "spr_int_pause_pause_text";
constexpr const char* CONVERSATION = "int_dialog_character";

}  // namespace

void PauseCard::Init(double z) {
  Widget::Init(z);
  if (level.engine.device.edition.editor) return;
  subscriptions.On("Command_Pause_Show", [this](const Value&) { Show(); });
  subscriptions.On("Command_Pause_Hide", [this](const Value&) { Hide(); });
  if (!level.engine.device.IsPhone()) return;
  subscriptions.On("Event_Application_Paused", [this](const Value&) { Show(); });
  subscriptions.On("Event_Application_Resumed", [this](const Value&) { Hide(); });
}

void PauseCard::Show() {
  // A card that is still fading away comes back whole.
  scene.StopAnimation(CARD, Track::ALPHA);
  scene.Set(CARD, {.alp = 1, .visible = true, .active = true, .input = true});
  if (level.engine.device.IsPhone()) Halt(true);
}

void PauseCard::Hide() {
  scene.Animate(CARD, Track::ALPHA, {{0, 1}, {0.2, 1}, {0.5, 0, Curve::EASE_IN_OUT}},
                [this] { scene.Set(CARD, {.visible = false, .active = false, .input = false}); });
  scene.Animate(SIGN, Track::SCALE, {{0, 1}, {0.2, 1.2, Curve::EASE_IN_OUT}, {0.4, 1, Curve::EASE_IN_OUT}});
  if (level.engine.device.IsPhone()) Halt(false);
}

void PauseCard::Halt(bool on) {
  if (on) scene.Set(CARD, {.input = false});  // touches go nowhere anyway
  level.engine.sound.Hold(on);                // also the music that goes on under the options
  // Under the options everything else stands still already, and goes on doing so.
  if (on ? scene.IsLevelPaused() : !halted_) return;
  halted_ = on;
  scene.PauseLevel(on);
  level.engine.sound.PauseAll(on);
  if (auto* video = level.interface.Find<FilmScreen>()) video->PauseVideo(on);
  if (on ? scene.Exists(CONVERSATION) && scene.Get(CONVERSATION).active : conversation_halted_) {
    scene.Set(CONVERSATION, {.active = !on});
    conversation_halted_ = on;
  }
}

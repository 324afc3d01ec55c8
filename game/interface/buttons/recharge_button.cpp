#include "game/interface/buttons/recharge_button.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/analytics.h"
#include "game/places/modes.h"
#include "game/player/progress.h"

namespace {

constexpr const char* PICTURES = "assets/interface/";
constexpr double DEFAULT_SECONDS = 60, SHORTEST = 5;
// In which the button falls asleep, before the recharge begins: a strip of 72 pictures.
constexpr double UNWIND_SECONDS = 71 * 0.041666;

}  // namespace

RechargeButton::RechargeButton(Level& level, const std::string& name, const Settings& settings)
    : HudButton(level, name),
      settings_(settings),
      button_("obj_" + name + "_impl"),
      timer_("tmr_" + name + "_reload"),
      awake_("spr_" + name + "_static"),
      asleep_("spr_" + name + "_reload"),
      ring_("spr_" + name + "_ring"),
      focus_("spr_" + name + "_button_focus") {}

void RechargeButton::Init(double z) {
  HudButton::Init(z);
  const std::string area = "obj_" + name + "_button";
  scene.Bind(area, On::PRESS, [this] { MouseDown(); });
  if (settings_.lights_up_always || !level.engine.device.IsPhone()) {
    scene.Bind(area, On::ENTER, [this] {
      level.SetCursor("CURSOR_HAND");
      if (ready_ || settings_.lights_up_always) FadeTo(scene, focus_, 1);
    });
    scene.Bind(area, On::LEAVE, [this] {
      level.SetCursor("CURSOR_DEFAULT");
      FadeTo(scene, focus_, 0);
    });
  }
  subscriptions.On("Command_Interface_UpdateGameMode", [this](const Value& record) {
    ModeChanged();
    const double left = GetTime();
    if (left > 0 && left <= 1 && Read(record, "mode", 0) != Modes::HARDCORE) Reload(left);
  });
  SetReady(true);
  ready_ = settings_.begins_ready;
}

void RechargeButton::MouseDown() {
  level.engine.messages.Send(settings_.message, {{settings_.state, ready_}});
}

void RechargeButton::Show() {
  FadeInButton(scene, button_);
  if (GetTime() > 0) FillRing();  // it stood still with the rest of the button
}

void RechargeButton::Hide() { FadeOut(scene, button_); }

// --- The recharge

double RechargeButton::FullTime() const {
  const std::string what = settings_.name;
  const Modes::Mode mode = level.modes.GetGameMode();
  if (mode == Modes::CASUAL) return level.engine.config.Get(what + "_seconds.casual", DEFAULT_SECONDS) / 2;
  if (mode == Modes::ADVANCED) return level.engine.config.Get(what + "_seconds.adv", DEFAULT_SECONDS);
  if (mode == Modes::CUSTOM && level.modes.Has(what)) {
    return Read(level.kx_global["gamemode_custom"], what + "_value", DEFAULT_SECONDS);
  }
  return DEFAULT_SECONDS;
}

void RechargeButton::Reload(double part) {
  full_ = FullTime();
  left_ = std::floor(part * full_);
  if (level.engine.device.edition.free_to_play) left_ = std::min(left_, settings_.longest_when_free);
  if (left_ <= 0) return SetReady(true);
  SetReady(false);
  scene.StartTimer(timer_, UNWIND_SECONDS + std::max(left_, SHORTEST), [this] { WakeUp(); });
  FillRing();
}

void RechargeButton::WakeUp() {
  left_ = 0;
  FadeTo(scene, asleep_, 0);
  FadeTo(scene, ring_, 0);
  scene.StartTimer(timer_, HOVER_SECONDS, [this] { SetReady(true); });
}

double RechargeButton::Unwinding() const {
  return std::max(0.0, scene.TimeLeft(timer_) - std::max(left_, SHORTEST));
}

double RechargeButton::GetTime() const {
  if (ready_ || left_ == 0) return 0;
  return (Unwinding() > 0 ? left_ : scene.TimeLeft(timer_)) / full_;
}

void RechargeButton::SetReady(bool ready) {
  ready_ = ready;
  const std::string picture = PICTURES + GetObjectName(name) + "/" + Look();
  scene.Set(awake_, {.picture = picture});
  scene.Set(asleep_, {.picture = picture + "_asleep"});
  const bool lights_up_asleep = !ready && settings_.lights_up_always;
  scene.Set(focus_, {.picture = picture + (lights_up_asleep ? "_asleep_focus" : "_focus")});
  FadeTo(scene, asleep_, ready ? 0 : 1);
  FadeTo(scene, ring_, ready ? 0 : 1);
  if (ready) return scene.RunTimer(timer_, false);
  if (!settings_.lights_up_always) FadeTo(scene, focus_, 0);
}

void RechargeButton::FillRing() {
  const double filled = std::max(0.0, 1 - GetTime()), unwinding = Unwinding();
  scene.Animate(ring_, Track::SWEEP,
                {{0, filled + (1 - filled) * unwinding / UNWIND_SECONDS},
                 {unwinding, filled},
                 {scene.TimeLeft(timer_), 1}});
}

// --- The hint

ButtonHint::ButtonHint(Level& level)
    : RechargeButton(level, NAME,
                     {.name = "hint",
                      .message = "Event_ButtonHint_Click",
                      .state = "hint_state",
                      .longest_when_free = 5}) {}

void ButtonHint::Load() { Reload(Read(level.progress.Common(), "hinttimer", 0.0)); }

std::string ButtonHint::Look() const {
  return level.progress.IsDoneIn("bar", "set_snake_tohint") ? "snake" : "button";
}

// --- The skip

ButtonSkip::ButtonSkip(Level& level)
    : RechargeButton(level, NAME,
                     {.name = "skip",
                      .message = "Event_ButtonSkip_Click",
                      .state = "skip_ready",
                      .longest_when_free = 15,
                      .lights_up_always = true,
                      .begins_ready = false}) {}

void ButtonSkip::MouseDown() {
  level.analytics.skip_mg = true;
  RechargeButton::MouseDown();
}

void ButtonSkip::ModeChanged() {
  const bool allowed = level.modes.Has("skip");
  scene.Set("obj_int_button_skip_active", {.visible = allowed});
  scene.Set("obj_int_button_skip_hardcore", {.visible = !allowed});
}

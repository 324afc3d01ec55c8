#include "game/phone/energy_panel.h"

#include <algorithm>
#include <cstdio>

#include "engine/engine.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/phone/port.h"
#include "game/telling/delays.h"

namespace {

constexpr const char *COUNTDOWN = "obj_timer_autoincriment", *TICK = "tmr_timer_autoincriment";
constexpr double ABOVE = -434, SHOWN = -344, SLIDE = 0.3;
constexpr double COUNTDOWN_ASIDE = -200, COUNTDOWN_SHOWN = -38;
constexpr double BAR = 120, BAR_HEIGHT = 40;
constexpr double UPDATE_DELAY = 0.3;
constexpr const char* RESUMED[] = {"Event_Application_LoadingComplete", "Event_Application_Resumed"};

std::string Clock(int seconds) {
  char text[16];
  std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
  return text;
}

}  // namespace

EnergyPanel::EnergyPanel(Level& level)
    : level_(level), scene_(level.scene), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_EnergyUpdate", [this](const Value&) { Update(); });
  for (const char* pause : {"Command_Pause_Show", "Event_Application_Paused"})
    subscriptions_.On(pause, [this](const Value&) { OnPauseShow(); });
}

void EnergyPanel::Init() {
  level_.operations.Define("EnergyPanelDown", [this](const auto&) { level_.port.Show("dialog", "energy"); });
}

std::string EnergyPanel::Root() const { return HasTimer() ? "obj_energy_panel" : "obj_coins_panel"; }

bool EnergyPanel::HasTimer() const { return level_.engine.phone.EnergyKind() == "energy"; }

void EnergyPanel::Show() {
  const Phone& phone = level_.engine.phone;
  if (phone.EnergyKind() == "none") return;
  scene_.Set(Root(), {.alp = 1, .visible = true, .active = true});
  ShowBalance();
  if (HasTimer()) {
    scene_.Set(COUNTDOWN, {.x = COUNTDOWN_SHOWN});
    SetTimerVisible(phone.Energy() < Phone::MAX_ENERGY);
  }
  scene_.Animate(Root(), Track::Y, {{0, ABOVE}, {SLIDE, SHOWN}}, [this] {
    is_shown_ = true;
    CountDown();
    scene_.Set(Root(), {.input = true});
  });
}

void EnergyPanel::Hide() {
  if (level_.engine.phone.EnergyKind() == "none") return;
  is_shown_ = false;
  scene_.Set(Root(), {.input = false});
  scene_.Animate(Root(), Track::Y, {{0, SHOWN}, {SLIDE, ABOVE}}, [this] {
    scene_.RunTimer(TICK, false);
    scene_.Set(Root(), {.visible = false, .active = false});
  });
}

// --- The balance

void EnergyPanel::ShowBalance() {
  scene_.Set(HasTimer() ? "txt_energy_panel" : "txt_coins_panel",
             {.literal = std::to_string(level_.engine.phone.Energy())});
  SetGridFiller();
}

void EnergyPanel::SetGridFiller() {
  if (!HasTimer()) return;
  const double filled = std::min(1.0, double(level_.engine.phone.Energy()) / Phone::MAX_ENERGY) * BAR;
  scene_.Set("spr_energy_panel_fill", {.crop = Rect{0, -BAR_HEIGHT / 2, filled, BAR_HEIGHT}});
  scene_.Set("spr_energy_panel_shine", {.x = filled});
}

void EnergyPanel::Update() {
  if (!is_shown_) return;
  const auto update = [this] {
    ShowBalance();
    level_.engine.phone.LogEvent("currentBalance");
    CountDown();
  };
  level_.delays.DelayInBackground(UPDATE_DELAY, update, Port::ROOT);
}

// Energy may have come back, or the day may have changed, while nobody looked.
void EnergyPanel::OnPauseShow() {
  for (const char* message : RESUMED) subscriptions_.On(message, [this](const Value&) { OnPauseResume(); });
}

void EnergyPanel::OnPauseResume() {
  for (const char* message : RESUMED) subscriptions_.End(message);
  SetGridFiller();
  HasTimer() && level_.engine.phone.Energy() >= Phone::MAX_ENERGY ? SetTimerVisible(false) : Update();
}

// --- The countdown to the next unit

void EnergyPanel::SetTimerVisible(bool on) {
  is_timer_shown_ = on;
  scene_.Set(COUNTDOWN, {.alp = on ? 1 : 0, .visible = on, .active = on});
  if (!on) scene_.RunTimer(TICK, false);
}

void EnergyPanel::CountDown() {
  if (!is_shown_ || !is_timer_shown_ || !HasTimer()) return;
  const int seconds = std::max(0, int(level_.engine.phone.SecondsToEnergy()));
  scene_.Set("txt_timer_autoincriment", {.literal = Clock(seconds)});
  scene_.StartBackgroundTimer(TICK, 1, [this] { CountDown(); });
}

void EnergyPanel::ShowTimer() {
  if (!HasTimer() || is_timer_shown_) return;
  scene_.Set(COUNTDOWN, {.alp = 1, .visible = true, .active = true});
  scene_.Animate(COUNTDOWN, Track::X, {{0, COUNTDOWN_ASIDE}, {SLIDE, COUNTDOWN_SHOWN}}, [this] {
    is_timer_shown_ = true;
    CountDown();
  });
}

void EnergyPanel::HideTimer() {
  if (!HasTimer() || !is_timer_shown_) return;
  scene_.Animate(COUNTDOWN, Track::X, {{0, COUNTDOWN_SHOWN}, {SLIDE, COUNTDOWN_ASIDE}},
                 [this] { SetTimerVisible(false); });
}

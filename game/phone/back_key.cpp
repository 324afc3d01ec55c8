#include "game/phone/back_key.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/replay.h"

namespace {

constexpr const char* JUST_SHUT = "tmr_back_key";

}  // namespace

BackKey::BackKey(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  if (level.engine.device.platform != "android") return;
  subscriptions_.On("Event_Android_BackPressed", [this](const Value&) { AndroidBackPressed(); });
}

void BackKey::ForgiveLatePress() {
  if (!level_.scene.Exists(JUST_SHUT)) level_.scene.Create(JUST_SHUT, Kind::TIMER, Scene::LEVEL);
  level_.scene.StartBackgroundTimer(JUST_SHUT, 1.5, [this] { level_.scene.Delete(JUST_SHUT); });
}

void BackKey::AndroidBackPressed() {
  auto* windows = level_.interface.Find<WindowStack>();
  // Somebody has to play: the question for a name stays.
  if (level_.engine.store.Status() == ProfileStatus::NONE) {
    if (windows) windows->GetIntShown(true);
    return;
  }
  if (level_.overlays.StepBack()) return;
  if (level_.navigation.IsInSubRoom()) return level_.navigation.CloseSubRoom();
  if (level_.scene.Exists(JUST_SHUT)) return;

  if (IsRevisit(level_) && level_.room.GetCurrent() == ReplayedModule(level_)) return LeaveReplay(level_);

  Module* module = level_.FindModule(level_.room.GetCurrent());
  if (!module || module->GoBack() || level_.IsMenu()) return;
  level_.engine.messages.Send("Event_ButtonMenu_Click");
}

#include "game/phone/back_key.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/views/dialog_video.h"
#include "game/level.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/telling/conversations.h"
#include "game/telling/timed_choice.h"

BackKey::BackKey(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  if (level.engine.device.platform != "android") return;
  subscriptions_.On("Event_Android_BackPressed", [this](const Value&) { AndroidBackPressed(); });
}

void BackKey::AndroidBackPressed() {
  auto* windows = level_.interface.Find<WindowStack>();
  // Somebody has to play: the question for a name stays.
  if (level_.engine.store.Status() == ProfileStatus::NONE) {
    if (windows) windows->GetIntShown(true);
    return;
  }
  if (!is_enabled) return;
  level_.input_lock.Lock(false);
  if (windows && windows->GetIntShown()) return;
  if (auto* video = level_.interface.Find<DialogVideo>(); video && !video->GetDialogVideoActive().empty()) {
    return video->SkipClick();
  }
  // Nobody walks away from a question.
  if (level_.conversations.IsRunning() || level_.timed_choice.IsOpen()) {
    return level_.engine.messages.Send("Event_ButtonMenu_Click");
  }
  if (level_.navigation.IsInSubRoom()) return level_.navigation.CloseSubRoom();

  Module* module = level_.FindModule(level_.room.GetCurrent());
  if (module && !module->GoBack() && !level_.IsMenu()) level_.engine.messages.Send("Event_ButtonMenu_Click");
}

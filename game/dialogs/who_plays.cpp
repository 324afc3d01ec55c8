#include "game/dialogs/who_plays.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/screen_notice.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/player/profiles.h"

namespace {

void ProfileCheck(Level& level) {
  const ProfileStatus status = level.engine.store.Status();
  constexpr const char* STATUSES[] = {"[ profile ] none", "[ profile ] named", "[ profile ] damaged"};
  level.engine.Trace(STATUSES[int(status)]);
  if (status == ProfileStatus::NONE) return level.dialogs.DialogWindowShow("addprofile", "new");
  if (status == ProfileStatus::DAMAGED || !level.profiles.Load()) {
    level.profiles.ProfileInit();
    return level.dialogs.DialogWindowShow("common", "corrupt");
  }
  level.modes.UpdateGameMode();
  level.modes.UpdatePerformanceMode();
}

}  // namespace

void ProfileSet(Level& level, const std::string& name, bool is_new) {
  level.engine.Trace(is_new ? "[ profile ] new" : "[ profile ] chosen");
  level.engine.store.Choose(name);
  level.profiles.ProfileInit();
  if (!is_new) ProfileCheck(level);
  level.engine.store.SaveAll();
  level.engine.messages.Send("Event_Profile_Set");
}

void CheckForceFullScreen(Level& level) {
  const bool is_forced = level.engine.device.full_screen_forced;
  level.engine.Trace(is_forced ? "[ screen ] forced to the full size" : "[ screen ] as it was left");
  level.dialogs.is_enabled_show_window = true;
  if (is_forced) return level.dialogs.DialogWindowShow("togglescreen", ScreenNoticeDialog::AT_LAUNCH);
  SoundDeviceCheck(level);
}

void SoundDeviceCheck(Level& level) {
  level.engine.Trace(std::string("[ sound ] ") + (level.engine.sound.HasDevice() ? "a device" : "no device"));
  if (level.engine.sound.HasDevice()) return ProfileSet(level, level.engine.store.Current());
  level.dialogs.is_enabled_show_window = false;
  level.dialogs.DialogWindowShow("common", "noaudio");
  level.profiles.ProfileInit();
}

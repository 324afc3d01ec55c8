/*
 * Gives the bonus rooms their common course, with free helpers for their buttons, pictures and
 * animations. Init binds the exit button; PreOpen has the subclass draw the room and then starts
 * its music and ambience; Close stops the ambience and leaves the room, and outside the menu also
 * trades the room's music for that of the level. The helpers hand the scene and the events
 * handlers that keep a reference to the level, so the level must outlive them.
 */
#include "levels/menu/bonus_room.h"

#include <filesystem>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/message.h"
#include "game/interface/controls/controls.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/bonus_rooms.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/telling/audio.h"

BonusRoom::BonusRoom(Level& level, const std::string& name, std::string music, std::string ambience,
                     double fade)
    : Module(level, name),
      scene(level.scene),
      music_(std::move(music)),
      ambience_(std::move(ambience)),
      fade_(fade) {}

void BonusRoom::Init() {
  const std::string bare_name = GetObjectName(name);
  BindButton(level, "obj_" + bare_name + "_btn_exit", [this] { GoBack(); });
  RestOnSlowMachines(level, name, "obj_" + bare_name + "_anims");
}

void BonusRoom::PreOpen() {
  Draw();
  level.audio.PlayAudio("mus", "common/audio/" + music_, true);
  level.audio.EnvPlay({"common/audio/menu/" + ambience_}, fade_);
}

void BonusRoom::Close() {
  level.audio.StopAllEnv();
  level.bonus_rooms.ExitBonusRm();
  // The menu's own theme goes on in the menu.
  if (level.IsMenu()) return;
  level.audio.StopAudio("mus", "common/audio/" + music_, 1);
  // A place with music of its own starts that as it opens.
  level.audio.PlayMusEnv();
}

void BonusRoom::LoadNames(const std::string& card) {
  level.engine.strings.Load("assets/interface/" + card + "/texts");
}

bool BonusRoom::GoBack() {
  const std::string& room = level.navigation.GetCurrentRoom();
  // Choosing between a string and a literal makes a new string, so GotoRoom gets a copy and not a
  // reference to navigation's own current room. Without a current room the way leads to the
  // extras.
  level.navigation.GotoRoom(room.empty() ? "rm_extra" : room);
  return true;
}

void BindButton(Level& level, const std::string& button, Action press) {
  level.scene.Bind(button, On::PRESS, [&level, press = std::move(press)] {
    level.dialogs.button_click_sound();
    press();
  });
}

void SoundOnEnter(Level& level, const std::string& button) {
  // The name is captured by value because the caller's string may be gone when the pointer enters.
  level.scene.Bind(button, On::ENTER, [&level, button] {
    level.controls.DialogButtonMouseEnter(button);
    level.audio.PlayAudio("sfx", "common/audio/aud_guidance");
  });
}

void LightUp(Level& level, const std::string& button, bool on) {
  level.modes.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
  level.scene.Set("spr_" + button + "_focus", {.alp = on ? 1 : 0});
}

void RestOnSlowMachines(Level& level, const std::string& room, const std::string& object) {
  const Action update = [&level, object] {
    level.scene.Set(object, {.active = level.engine.device.performance_mode == 0});
  };
  level.events.AddSubscriber("update_performance_mode_" + GetObjectName(room), update);
  // The subscription only tells of later changes, so this first call applies the mode in force
  // now.
  update();
}

void OfferPicture(Level& level, const std::string& kind, const std::string& picture, bool as_wallpaper) {
  MessageDialog& message = level.dialogs.Get<MessageDialog>();
  // Each offer replaces the answer stored for this kind, so yes always concerns the picture
  // offered last.
  message.buttons[kind] = message.YesNo([&level, picture, as_wallpaper] {
    Device& device = level.engine.device;
    const std::string copy = device.CopyToDocuments(level.engine.setup.data + "/" + picture + ".png");
    // An empty path means that the copy failed, and then SetWallpaper is not tried.
    const bool is_copied = !copy.empty(), is_done = is_copied && (!as_wallpaper || device.SetWallpaper(copy));
    if (is_done) return level.dialogs.DialogWindowHide("common");
    const std::filesystem::path place(copy);
    // The failure message can name the file and its folder; after a failed copy both are empty.
    level.scene.Set("txt_dialog_common",
                    {.param0 = place.filename().string(), .param1 = place.parent_path().string()});
    level.dialogs.DialogWindowShow("common", is_copied ? "wallpaperfailed" : "picturefailed");
  });
  level.dialogs.DialogWindowShow("common", kind);
}

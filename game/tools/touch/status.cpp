#include "game/tools/touch/status.h"

#include <string>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/player/progress.h"
#include "game/tools/stepping.h"

namespace {

constexpr const char *PANEL = "wnd_dialog_cheater", *BUTTONS = "wnd_dialog_cheater_button";
constexpr const char* SHOW_OR_HIDE = "txt_dialog_cheater_fps";
constexpr const char *FPS = "obj_cheater_fps_object", *FPS_BACK = "spr_dialog_cheater_back_check_fps",
                     *FPS_TEXT = "txt_dialog_cheater_fps_check", *TICK = "tmr_dialog_cheater_fps";
constexpr double AMONG_BUTTONS_Y = 275, ALONE_Y = 30;

}  // namespace

TouchStatus::TouchStatus(Level& level, const Stepping& stepping)
    : level_(level), scene_(level.scene), stepping_(stepping) {
  level.operations.Define("CheIOS_fpsChange", [this](const auto&) { CheIOS_fpsChange(); });
}

void TouchStatus::CheIOS_fps() {
  const auto write = [this](const std::string& line, const std::string& what) {
    scene_.Set("txt_dialog_cheater_" + line, {.visible = !what.empty(), .literal = what});
  };
  // From a bonus room the player returns to the story's.
  const std::string room = level_.navigation.GetCurrentRoom(), zone = level_.navigation.GetCurrentSubRoom();
  write("room", room.empty() ? level_.room.GetCurrent() : room);
  write("sub", zone.empty() ? level_.interface.GetCurrentInv() : zone);
  if (!level_.IsMenu()) {
    const std::string* next = stepping_.EventAt(stepping_.ProgressFind());
    write("info_prog", next && !stepping_.IsAllDone() ? *next : "");
    write("info_level", level_.progress.Chapter());
  }
  CheIOS_checkFps();
  scene_.RepeatTimer(TICK, 0.1, [this] { CheIOS_checkFps(); });
}

// Two digits have room. What is no longer shown goes meanwhile, as it does on a phone that is short of memory.
void TouchStatus::CheIOS_checkFps() {
  const std::string rate = std::to_string(int(frame_rate_.Count(level_.engine)));
  scene_.Set(FPS_TEXT, {.literal = rate.substr(0, 2)});
  level_.engine.pictures.Trim();
}

void TouchStatus::FollowButtons(bool shown) {
  if (show_fps_) PutFps(shown);
  if (shown) return scene_.Set(SHOW_OR_HIDE, {.literal = "Hide"});
  if (!show_fps_) StopFps();
}

void TouchStatus::CheIOS_fpsChange() {
  show_fps_ = !show_fps_;
  if (show_fps_ || scene_.Get(BUTTONS).alp > 0) return;
  StopFps();
  PutFps(true);
}

void TouchStatus::StopFps() {
  scene_.RunTimer(TICK, false);
  scene_.Set(SHOW_OR_HIDE, {.literal = "Show"});
}

void TouchStatus::PutFps(bool in_buttons) {
  scene_.Attach(FPS, in_buttons ? BUTTONS : PANEL);
  for (const char* part : {FPS_BACK, FPS_TEXT})
    scene_.Set(part, {.y = in_buttons ? AMONG_BUTTONS_Y : ALONE_Y});
}

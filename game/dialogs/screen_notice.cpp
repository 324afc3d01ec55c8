#include "game/dialogs/screen_notice.h"

#include "game/dialogs/who_plays.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"

namespace {

constexpr const char* TEXT = "txt_dialog_togglescreen";
constexpr FrameLook LOOK{
    .corner = {259, 109}, .mid = {1, 1}, .min = {0, 218}, .max = {0, 500}, .fixed = {518, 0}};

}  // namespace

void ScreenNoticeDialog::Open(const std::string& kind) {
  if (kind == AT_LAUNCH) holds_launch_ = true;
  scene.Set(TEXT, {.text = kind == "wide" ? "str_dialog_widescreen" : "str_dialog_fullscreen"});
  FrameGridSet(scene, "dialog_togglescreen", GetParamsForGrid(LOOK, scene.Size(TEXT)), LOOK);
}

void ScreenNoticeDialog::Close() {
  Dialog::Close();
  if (std::exchange(holds_launch_, false)) SoundDeviceCheck(level);
}

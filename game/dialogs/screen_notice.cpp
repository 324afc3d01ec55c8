#include "game/dialogs/screen_notice.h"

#include "game/dialogs/who_plays.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"

namespace {

constexpr const char* NOTICE = "txt_dialog_togglescreen";
constexpr FrameLook NOTICE_LOOK{
    .corner = {259, 109}, .mid = {1, 1}, .min = {0, 218}, .max = {0, 500}, .fixed = {518, 0}};

}  // namespace

void ScreenNoticeDialog::Open(const std::string& kind) {
  if (kind == AT_LAUNCH) holds_launch_ = true;
  scene.Set(NOTICE, {.text = kind == "wide" ? "str_dialog_widescreen" : "str_dialog_fullscreen"});
  FrameGridSet(scene, "dialog_togglescreen", GetParamsForGrid(NOTICE_LOOK, scene.Size(NOTICE)), NOTICE_LOOK);
}

void ScreenNoticeDialog::Close() {
  Dialog::Close();
  if (std::exchange(holds_launch_, false)) SoundDeviceCheck(level);
}

#include "game/interface/cards/message_box.h"

#include "game/interface/controls/frames.h"
#include "game/interface/controls/texts.h"

namespace {

constexpr const char* TEXT = "txt_int_dialog";
constexpr double TEXT_WIDTH = 430;
constexpr FrameLook LOOK{.corner = {259, 109}, .mid = {1, 1}, .min = {518, 218}, .max = {518, 500}};

}  // namespace

void MessageBox::Init(double z) {
  Widget::Init(z);
  scene.Bind("obj_dialog_transpanent", On::PRESS, [this] { Hide(); });
}

void MessageBox::Show(const std::string& text, Vec place) {
  scene.Set(TEXT, {.text = text});
  WrapText(scene, TEXT, {TEXT_WIDTH, LOOK.max.y});
  FrameGridSet(scene, NAME, GetParamsForGrid(LOOK, scene.Size(TEXT)), LOOK);
  scene.Set(NAME, {.x = place.x, .y = place.y});
  Open();
}

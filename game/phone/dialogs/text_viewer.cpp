#include "game/phone/dialogs/text_viewer.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/lines.h"
#include "game/dialogs/dialogs.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/phone/port.h"

namespace {

constexpr const char *PAGE = "obj_dialog_privacy", *TEXT = "txt_dialog_privacy",
                     *AREA = "obj_dialog_privacy_drag", *THUMB = "obj_dialog_privacy_scroll_button";
constexpr double HEIGHT = 530, BELOW_TEXT = 100;
constexpr double THUMB_TOP = 22, THUMB_BOTTOM = 520;

// A line "= What it keeps" is a heading.
std::string ReadText(Engine& engine, const std::string& file) {
  std::string text;
  ReadLines(
      engine.setup.data + "/" + file, [&engine](const std::string& fault) { engine.Complain(fault); },
      [&text](const std::string& line) {
        const bool is_heading = line.starts_with("= ");
        if (!text.empty()) text += "\n";
        text += is_heading ? UpperCase(line.substr(2)) : line;
      });
  return text;
}

}  // namespace

TextViewer::TextViewer(Level& level) : Dialog(level, NAME) {
  level.operations.Define("TermsDown", [this](const auto&) { Show("terms"); });
  level.operations.Define("PolicyDown", [this](const auto&) { Show("policy"); });
}

void TextViewer::Show(const std::string& type) {
  level.dialogs.button_click_sound();
  type_ = type;
  level.port.Show("dialog", NAME);
}

void TextViewer::Open(const std::string&) {
  Engine& engine = level.engine;
  engine.phone.drag_mode = false;
  scene.Set("txt_dialog_privacy_title",
            {.literal = UpperCase(engine.strings.Get("str_" + type_ + "_title"))});
  scene.Set(TEXT, {.literal = ReadText(engine, "assets/dialogs/privacy/" + type_ + "_en.txt")});
  hidden_ = std::max(0.0, scene.Size(TEXT).y + BELOW_TEXT - HEIGHT);
  scene.Set(PAGE, {.y = 0});
  scene.Set(THUMB, {.y = THUMB_TOP});
  DragBy(AREA, 1);
  DragBy(THUMB, -hidden_ / HEIGHT);
}

void TextViewer::Close() {
  level.engine.phone.drag_mode = true;
  Dialog::Close();
}

void TextViewer::DragBy(const std::string& object, double pace) {
  Input& input = level.engine.input;
  scene.Bind(object, On::PRESS, [&input, object] { input.StartDrag(object); });
  scene.Bind(object, On::DRAG_START, [this, &input] { cursor_y_ = input.Cursor().y; });
  scene.Bind(object, On::DRAG, [this, pace] { Scroll(pace); });
}

void TextViewer::Scroll(double pace) {
  const double cursor = level.engine.input.Cursor().y, step = cursor - std::exchange(cursor_y_, cursor);
  const double y = std::clamp(scene.Get(PAGE).y + step * pace, -hidden_, 0.0);
  scene.Set(PAGE, {.y = y});
  const double part = hidden_ > 0 ? -y / hidden_ : 0;
  scene.Set(THUMB, {.y = THUMB_TOP + part * (THUMB_BOTTOM - THUMB_TOP)});
}

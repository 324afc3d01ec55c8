#include "game/phone/dialogs/text_viewer.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/lines.h"
#include "engine/scene/carry.h"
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
      engine.setup.data + "/" + file, [&engine](const std::string& fault) { engine.Trace(fault); },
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
  ShowThumb();
  Carry(scene, engine.input, AREA,
        {.moves = PAGE,
         .axis = Axis::Y,
         .bounds = Rect{0, -hidden_, 0, hidden_},
         .slips = true,
         .lifted = false,
         .on_move = [this] { ShowThumb(); }});
  Carry(scene, engine.input, THUMB,
        {.axis = Axis::Y,
         .bounds = Rect{0, THUMB_TOP, 0, hidden_ > 0 ? THUMB_BOTTOM - THUMB_TOP : 0},
         .on_move = [this] { FollowThumb(); }});
}

void TextViewer::Close() {
  level.engine.phone.drag_mode = true;
  Dialog::Close();
}

void TextViewer::ShowThumb() {
  const double part = hidden_ > 0 ? -scene.Get(PAGE).y / hidden_ : 0;
  scene.Set(THUMB, {.y = THUMB_TOP + part * (THUMB_BOTTOM - THUMB_TOP)});
}

void TextViewer::FollowThumb() {
  const double part = (scene.Get(THUMB).y - THUMB_TOP) / (THUMB_BOTTOM - THUMB_TOP);
  scene.Set(PAGE, {.y = -part * hidden_});
}

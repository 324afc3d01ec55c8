#include "game/interface/controls/cursors.h"

#include <algorithm>

#include "engine/engine.h"

namespace {

struct Cursor {
  const char *name, *picture;
  Pointer shape;
};

// Their places are their numbers; 0 hides the pointer.
constexpr Cursor CURSORS[] = {{"CURSOR_NULL", "", Pointer::NONE},
                              {"CURSOR_DEFAULT", "cursor", Pointer::ARROW},
                              {"CURSOR_LOUPE", "cursor_loupe", Pointer::MOVE},
                              {"CURSOR_GET", "cursor_get", Pointer::HAND},
                              {"CURSOR_HAND", "cursor_hand", Pointer::HAND},
                              {"CURSOR_USE", "cursor_use", Pointer::HAND},
                              {"CURSOR_DOWN", "cursor_down", Pointer::UP},
                              {"CURSOR_UP", "cursor_up", Pointer::UP},
                              {"CURSOR_LEFT", "cursor_left", Pointer::UP},
                              {"CURSOR_RIGHT", "cursor_right", Pointer::UP},
                              {"CURSOR_QUESTION", "cursor_question", Pointer::WAIT},
                              {"CURSOR_BRUSH_CLEAR", "clear_brush", Pointer::ARROW},
                              {"CURSOR_BRUSH_RED", "red_brush", Pointer::ARROW},
                              {"CURSOR_BRUSH_GREEN", "green_brush", Pointer::ARROW},
                              {"CURSOR_BRUSH_BLUE", "blue_brush", Pointer::ARROW},
                              {"CURSOR_AIM", "aim", Pointer::CROSS},
                              {"CURSOR_DIALOG_CHARACTER", "cursor_dialog_character", Pointer::MOVE}};

}  // namespace

void LoadStandardCursors(Engine& engine) {
  for (int number = 0; const auto& [name, picture, shape] : CURSORS) {
    engine.LoadCursor(number++, *picture ? std::string("assets/interface/cursors/") + picture : "", shape);
  }
}

int CursorNumber(const std::string& name) {
  return int(std::ranges::find(CURSORS, name, &Cursor::name) - std::begin(CURSORS));
}

bool IsCursor(const std::string& name) { return CursorNumber(name) < int(std::size(CURSORS)); }

void CheckCursor(Engine& engine, const std::string& name) {
  if (!IsCursor(name)) engine.Complain("There is no cursor called " + name);
}

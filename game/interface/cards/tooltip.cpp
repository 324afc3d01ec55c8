#include "game/interface/cards/tooltip.h"

#include "engine/engine.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"

namespace {

constexpr const char* BOX = "obj_int_popup_impl";
constexpr const char* TEXT = "txt_int_popup";
constexpr const char* SHOW_TIMER = "tmr_int_popup_show";
constexpr const char* HIDE_TIMER = "tmr_int_popup_hide";

constexpr double SHOW_TIME = 0.35;    // from the request to the box
constexpr double SHOWN_TIME = 2;      // of the names of places and items
constexpr double MOVE_TIME = 0.2;     // growing and shrinking
constexpr Vec NAMES_PLACE{512, 645};  // names always show there, above the inventory
constexpr Vec GAP{20, 40};            // to the edge of the screen, and to the anchor
constexpr double CURSOR_WIDTH = 32;
constexpr FrameLook LOOK{.corner = {32, 10}, .mid = {8, 2}, .border = {32, 6}};

bool IsName(const std::string& text) {
  return text.find("inv_") != text.npos || text.find("pop_") != text.npos;
}

}  // namespace

void Tooltip::Show(const std::string& text, const std::array<std::string, 5>& params) {
  scene.StartTimer(SHOW_TIMER, SHOW_TIME, [this, text, params] { Appear(text, params); });
}

void Tooltip::Appear(const std::string& text, const std::array<std::string, 5>& params) {
  shown_ = true;
  scene.Set(TEXT, {.text = text,
                   .param0 = params[0],
                   .param1 = params[1],
                   .param2 = params[2],
                   .param3 = params[3],
                   .param4 = params[4]});
  Vec anchor = level.engine.input.Cursor();
  if (IsName(text)) {
    anchor = NAMES_PLACE;
    // It counts from the first of several that follow each other.
    if (!scene.TimerRuns(HIDE_TIMER)) scene.StartTimer(HIDE_TIMER, SHOWN_TIME, [this] { Hide(); });
  }

  const Vec size = GetParamsForGrid(LOOK, scene.Size(TEXT));
  FrameGridSet(scene, NAME, size, LOOK);
  scene.Set(BOX, {.visible = true, .active = true});
  scene.Animate(BOX, Track::ALPHA, {{0, 0}, {MOVE_TIME, 1, Curve::EASE_IN}});
  scene.Animate(BOX, Track::SCALE, {{0, 0}, {MOVE_TIME, 1, Curve::EASE_IN}});
  scene.Animate(BOX, Track::XY, {{0, anchor}, {MOVE_TIME, PlaceFor(anchor, size), Curve::EASE_IN}});
}

Vec Tooltip::PlaceFor(Vec anchor, Vec size) const {
  const double margin = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  const double left = -margin, right = 1024 + margin;
  if (anchor.y < size.y) {
    // No room above it: below and beside the pointer.
    const bool at_left = anchor.x < left + size.x;
    const double x = at_left ? anchor.x + size.x / 2 + GAP.x + CURSOR_WIDTH : anchor.x - size.x / 2 - GAP.x;
    return {x, anchor.y + size.y / 2 + GAP.y};
  }
  double x = anchor.x;
  if (x < left + size.x / 2) x = left + size.x / 2 + GAP.x;
  if (x > right - size.x / 2) x = right - size.x / 2 - GAP.x;
  return {x, anchor.y - size.y / 2 - GAP.y};
}

void Tooltip::Drop() {
  scene.RunTimer(HIDE_TIMER, false);
  Hide();
}

void Tooltip::Hide() {
  scene.RunTimer(SHOW_TIMER, false);
  if (!std::exchange(shown_, false)) return;
  scene.Animate(BOX, Track::ALPHA, {{MOVE_TIME, 0, Curve::EASE_OUT}});
  scene.Animate(BOX, Track::SCALE, {{MOVE_TIME, 0, Curve::EASE_OUT}},
                [this] { scene.Set(BOX, {.visible = false, .active = false}); });
}

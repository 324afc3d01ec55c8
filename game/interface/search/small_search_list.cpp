#include "game/interface/search/small_search_list.h"

#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"

namespace {

constexpr const char* SMALL_PANEL = "obj_int_taskminipanel";
constexpr double SHOW_SECONDS = 0.2, HIDE_SECONDS = 0.1;

constexpr FrameLook FRAME{.corner = {70, 70},
                          .mid = {1, 1},
                          .border = {0, 35},
                          .min = {0, 400},
                          .max = {0, 600},
                          .fixed = {141, 0}};
constexpr double ROW_HEIGHT = 20, WORDS_WIDTH = 118;

double Height(std::size_t lines) { return GetParamsForGrid(FRAME, {0, ROW_HEIGHT * double(lines)}).y; }

}  // namespace

SmallSearchList::SmallSearchList(Level& level)
    : TaskLines(level, NAME, {.normal = {1, 1, 1}, .completed = {0.89, 0.612, 0.49}, .frame = SMALL_PANEL}) {}

TaskLines::Place SmallSearchList::PlaceOf(std::size_t line, std::size_t lines) const {
  const double height = (Height(lines) - FRAME.border.y) / double(lines);
  return {{0, (double(line) - double(lines - 1) / 2) * height}, {WORDS_WIDTH, height}};
}

void SmallSearchList::SlideIn(std::size_t lines) {
  FrameGridSet(scene, NAME, {FRAME.fixed.x, Height(lines)}, FRAME);
  scene.Set(SMALL_PANEL, {.visible = true, .active = true});
  FadeTo(scene, NAME, 1, {SHOW_SECONDS, Curve::LINEAR}, [this] { scene.Set(SMALL_PANEL, {.input = true}); });
}

void SmallSearchList::SlideOut() {
  scene.Set(SMALL_PANEL, {.input = false});
  FadeTo(scene, NAME, 0, {HIDE_SECONDS, Curve::LINEAR},
         [this] { scene.Set(SMALL_PANEL, {.visible = false, .active = false}); });
}

#include "game/interface/buttons/hud_button.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"

namespace {

struct Place {
  double x, y, scale = 1;
};

constexpr double LINE = 712;  // the middle of the strip
// A narrow screen leaves little room beside the bar: there the small buttons stand in two rows.
constexpr double UPPER = 684, LOWER = 740, SMALL = 0.68;

// The hint, or in a mini-game the skip. The collector's edition has one more button, for which it makes room
// on a narrow screen.
constexpr Place CORNER{1133, LINE}, NARROW_CORNER{964, LINE}, BESIDE_GUIDE{945, 698, 0.78};

constexpr struct {
  const char* button;
  Place wide, narrow, narrow_with_guide = narrow;
} PLACES[] = {
    {"int_button_menu", {-124, LINE}, {32, LOWER, SMALL}},
    {"int_button_task", {-34, LINE}, {88, LOWER, SMALL}},
    {"int_button_charinf", {56, LINE}, {88, UPPER, SMALL}},
    {"int_button_guide", {944, LINE}, {997, 741, SMALL}},
    {"int_button_map", {1034, LINE}, {32, UPPER, SMALL}},
    {"int_button_hint", CORNER, NARROW_CORNER, BESIDE_GUIDE},
    {"int_button_skip", CORNER, NARROW_CORNER, BESIDE_GUIDE},
};

}  // namespace

void HudButton::WideScreenUpdate() {
  const auto row = std::ranges::find(PLACES, name, [](const auto& places) { return places.button; });
  if (row == std::end(PLACES)) return;
  const bool has_guide = scene.Exists("int_button_guide");
  Place place = row->wide;
  if (!level.engine.IsFullyWide()) {
    // Between 4:3 and 16:9 the narrow groups keep to the middle of the room that there is beside the bar.
    place = has_guide ? row->narrow_with_guide : row->narrow;
    place.x += (place.x < 512 ? -1 : 1) * level.engine.Margin() / 2;
  }
  scene.Set(name + "_impl", {.x = place.x, .y = place.y, .scale = place.scale});
}

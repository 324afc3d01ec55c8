#include "game/interface/search/search_list.h"

#include "game/level.h"

namespace {

constexpr const char* SLIDE = "int_taskpanel_impl";
constexpr const char* PANEL = "obj_int_taskpanel_impl";
constexpr const char *TITLE = "txt_int_taskpanel_title", *TITLE_PLATE = "obj_int_taskpanel_title";
constexpr const char* EMBLEM = "spr_int_taskpanel_title";  // where there is no title

constexpr double MOVE_ANIM_TIME = 0.45;
constexpr double MOVE_ANIM_POS_Y_TOP = 612, MOVE_ANIM_POS_Y_BOT = 888;

constexpr std::size_t COLUMNS = 4, FEW = 8;
// From one line to the next, and how wide its words may be in the outer columns; wide apart where there are few.
struct Spread {
  Vec step;
  double words;
};
constexpr Spread NARROW{{162, 25}, 148}, WIDE{{200, 36}, 126};

}  // namespace

SearchList::SearchList(Level& level)
    : TaskLines(
          level, NAME,
          {.normal = {0.757, 0.714, 0.549}, .completed = {0.42, 0.45, 0.52}, .frame = "spr_int_taskpanel"}) {}

void SearchList::Init(double z) {
  TaskLines::Init(z);
  const auto move = [this](double by) {
    return [this, by](const Value&) { scene.Set(NAME, {.z = scene.Get(NAME).z + by}); };
  };
  subscriptions.On("Command_TaskPanel_IncreaseZ", move(1));
  subscriptions.On("Command_TaskPanel_DecreaseZ", move(-1));
}

TaskLines::Place SearchList::PlaceOf(std::size_t line, std::size_t lines) const {
  const auto& [step, words] = lines > FEW ? NARROW : WIDE;
  const std::size_t rows = (lines + COLUMNS - 1) / COLUMNS;
  const double column = double(line % COLUMNS) - double(COLUMNS - 1) / 2;
  const double row = double(line / COLUMNS) - double(rows - 1) / 2;
  return {{column * step.x, row * step.y}, {words, step.y}};
}

void SearchList::ShowTitle(const std::string& text) {
  scene.Set(TITLE, {.text = text});
  scene.Set(TITLE_PLATE, {.visible = true});
  scene.Set(EMBLEM, {.visible = false});
}

void SearchList::SlideIn(std::size_t) {
  scene.Set(TITLE_PLATE, {.visible = false});
  scene.Set(EMBLEM, {.visible = true});
  scene.Set(PANEL, {.visible = true, .active = true, .input = false});
  scene.Animate(SLIDE, Track::Y,
                {{0, MOVE_ANIM_POS_Y_BOT}, {MOVE_ANIM_TIME, MOVE_ANIM_POS_Y_TOP, Curve::EASE_OUT}},
                [this] { scene.Set(PANEL, {.input = true}); });
}

void SearchList::SlideOut() {
  scene.Set(PANEL, {.input = false});
  scene.Animate(SLIDE, Track::Y, {{MOVE_ANIM_TIME, MOVE_ANIM_POS_Y_BOT, Curve::EASE_IN}},
                [this] { scene.Set(PANEL, {.visible = false, .active = false}); });
}

#include "game/interface/search/panel_search_list.h"

#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"
#include "game/play/input_lock.h"

namespace {

constexpr const char* PANEL = "obj_int_deploy_mini_ho";
constexpr const char* WORDS = "obj_int_deploy_mini_ho_tasks";
constexpr double FADE_SECONDS = 0.5, PICKUP_SECONDS = 1;
constexpr double WIDTH = 140, ROW_HEIGHT = 40, BORDER = 28;
constexpr FrameLook FRAME{.corner = {52, 52}, .mid = {2, 2}};

std::string PictureList(const std::string& scene_name) { return "obj_" + scene_name + "_deploy_mini_ho"; }

}  // namespace

PanelSearchList::PanelSearchList(Level& level)
    : TaskLines(level, NAME,
                {.normal = {1, 1, 1}, .completed = {0.42, 0.45, 0.52}, .pickup_seconds = PICKUP_SECONDS}) {}

void PanelSearchList::Init(double z) {
  TaskLines::Init(z);
  scene.Attach(name, "obj_int_deploy_inv");
}

void PanelSearchList::FindObject(const std::string& object, const std::string& task) {
  if (!search() || !search()->Find(task)) return;
  if (search()->Left() == 0) level.input_lock.Lock(true);
  CompleteTask(task, object, false);
}

TaskLines::Place PanelSearchList::PlaceOf(std::size_t line, std::size_t lines) const {
  return {{0, (double(line) - double(lines - 1) / 2) * ROW_HEIGHT}, {WIDTH - 24, ROW_HEIGHT}};
}

void PanelSearchList::SlideIn(std::size_t lines) {
  FrameGridSet(scene, NAME, {WIDTH, ROW_HEIGHT * double(lines) + BORDER}, FRAME);
  scene.Set(PANEL, {.visible = true, .active = true});
  Fade(1, [this] { started_ = true; });
}

void PanelSearchList::SlideOut() {
  Fade(0, [this] {
    started_ = false;
    scene.Set(PANEL, {.visible = false, .active = false});
  });
}

void PanelSearchList::Fade(double alp, Action end) {
  level.input_lock.Lock(true);
  FadeTo(scene, NAME, alp, FADE_SECONDS, [this, end = std::move(end)] {
    level.input_lock.Lock(false);
    end();
  });
}

void PanelSearchList::HideTextPanel(const std::string& scene_name) {
  scene.Set(WORDS, {.visible = false});
  scene.Attach(PictureList(scene_name), PANEL);
}

void PanelSearchList::ShowTextPanel(const std::string& scene_name) {
  scene.Set(WORDS, {.visible = true});
  scene.Detach(PictureList(scene_name));
}

#include "game/interface/unused/panel_search_list.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/inventory/pickup.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* PANEL = "obj_int_deploy_mini_ho";
constexpr double FADE_SECONDS = 0.5, PICKUP_SECONDS = 1;
constexpr double WIDTH = 140, ROW_HEIGHT = 40;
constexpr FrameLook FRAME{.corner = {52, 52}, .mid = {2, 2}};

}  // namespace

PanelSearchList::PanelSearchList(Level& level)
    : TaskLines(level, NAME, {.normal = {1, 1, 1}, .completed = {0.42, 0.45, 0.52}, .frame = PANEL}) {}

void PanelSearchList::Init(double z) {
  TaskLines::Init(z);
  scene.Attach(name, "obj_int_deploy_inv");
}

void PanelSearchList::FindObject(const std::string& object, const std::string& task) {
  if (!search()) return;
  Search left = *search();
  if (!left.Find(task)) return;
  const bool is_last = left.Left() == 0;
  Revise(left, left.tasks().size());
  Flash(task);
  const std::string tap = std::to_string(level.engine.device.Random(1, 3));
  level.audio.PlayAudio("sfx", "common/audio/aud_hoclk" + tap + "_sfx");
  level.audio.PlayAudio("sfx", "common/audio/aud_hide_sfx");
  if (is_last) level.input_lock.Lock(true);
  PickUp(level, object, PICKUP_SECONDS, [this, is_last, place = left.place] {
    if (!is_last) return;
    level.input_lock.Lock(false);
    level.engine.messages.Send("Event_DialogHo_Show", {{"ho_name", place}});
  });
}

TaskLines::Place PanelSearchList::PlaceOf(std::size_t line, std::size_t lines) const {
  return {{0, (double(line) - double(lines - 1) / 2) * ROW_HEIGHT}, {WIDTH - 24, ROW_HEIGHT}};
}

void PanelSearchList::SlideIn(std::size_t lines) {
  FrameGridSet(scene, NAME, {WIDTH, ROW_HEIGHT * double(lines)}, FRAME);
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

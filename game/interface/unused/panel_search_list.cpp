/*
 * Keeps the list of a small search and counts its finds without outside help. FindObject takes a
 * find off the search at once, but the line changes only when the object has faded away. Once
 * nothing is left and no object is still fading, it locks the input and sends the message that
 * ends the search.
 */
#include "game/interface/unused/panel_search_list.h"

#include <algorithm>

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
  if (!search() || std::ranges::count(search()->tasks(), task, &HoTask::name) == 0) return;
  // search() gives read access only, so a copy is changed and handed back through Revise.
  Search left = *search();
  left.Find(task);
  Revise(left, left.tasks().size());
  const std::string tap = std::to_string(level.engine.device.Random(1, 3));
  if (sound_clk_play) level.audio.PlayAudio("sfx", "common/audio/aud_hoclk" + tap + "_sfx");
  if (sound_play) level.audio.PlayAudio("sfx", "common/audio/aud_hide_sfx");
  ++fading_;
  PickUp(level, object, PICKUP_SECONDS, [this, task] {
    Count(task);
    // If the last two objects are clicked in quick succession, fading_ is 2 and Left() is already
    // 0 when the first has gone. The count, now 1, holds the message back until the second has
    // gone too, so it is sent once.
    if (--fading_ > 0 || !search() || search()->Left() > 0) return;
    level.input_lock.Lock(true);
    level.engine.messages.Send("Event_DialogHo_Show");
  });
}

TaskLines::Place PanelSearchList::PlaceOf(std::size_t line, std::size_t lines) const {
  // Centres the rows on the panel: three lines lie at -40, 0 and 40, two at -20 and 20.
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

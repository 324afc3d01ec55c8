/*
 * Runs replays in the story line "scr", apart from the story's own records. StartReplay hands the
 * module's name to the new level in its parameter, and ReplayedModule reads it back there. Once
 * the save is loaded, PrepareReplay brings the record to the right point, for a room or for a
 * game. LeaveReplay clears a won game and returns to the menu.
 */
#include "game/replay.h"

#include <algorithm>

#include "engine/scene/scenefile.h"
#include "game/content/director.h"
#include "game/dialogs/dialogs.h"
#include "game/game.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"
#include "game/player/progress.h"

namespace {

constexpr std::string_view PARAM = "replay:";
// Marks an entry that counts as done for one replay only, so that it keeps a game which was left half-way.
constexpr const char* ASSUMED = "assumed";

void Assume(Progress& progress, const std::string& event) {
  // A step that was really done gets no mark, or the next replay would take it back.
  if (!progress.IsEventDone(event)) progress.Entry(event).update({{"done", 1}, {ASSUMED, true}});
}

void ForgetAssumptions(Progress& progress) {
  for (Value& entry : progress.Record()) {
    if (entry.is_object() && entry.erase(ASSUMED)) entry["done"] = 0;
  }
}

// A step of the module that can be taken without an inventory.
bool IsPlayedAgain(const Level& level, const std::string& module, const std::string& event) {
  const Mentions& all = level.director.mentions;
  const auto is_own = [&](const Mention& one) {
    return one.kind == Mention::Kind::STEP && one.name == event && one.of == module;
  };
  const auto moves_item = [&](const Mention& one) {
    return (one.kind == Mention::Kind::ITEM_GIVEN || one.kind == Mention::Kind::ITEM_USED) && one.of == event;
  };
  return std::ranges::any_of(all, is_own) && std::ranges::none_of(all, moves_item);
}

void PrepareGame(Level& level, const std::string& module) {
  Progress& progress = level.progress;
  const std::string win = "win_" + GetObjectName(module);
  // Worked out before the loop below, which may erase the entry it is read from.
  const bool goes_on = progress.IsEventStart(win) && !progress.IsEventDone(win);
  bool is_past = true;
  for (const ProgressRow& row : level.plan.progress) {
    if (row.event == win) is_past = false;
    // Steps before the win that belong to other modules, or that move an item, count as done. The
    // module's own steps are erased for a fresh game and kept for one that goes on. After the win,
    // the steps of others are left alone.
    if (is_past && !IsPlayedAgain(level, module, row.event)) {
      Assume(progress, row.event);
    } else if (!goes_on && (row.event == win || IsPlayedAgain(level, module, row.event))) {
      progress.Record().erase(row.event);
    }
  }
  // Has to follow the loop: a fresh game has just lost its win entry, and Entry makes it again.
  progress.Entry(win)["skiptimer"] = 1;
  progress.Common()["gamestart"] = true;
}

void PrepareRoom(Level& level, const std::string& room) {
  for (const ProgressRow& row : level.plan.progress) {
    // The collectibles are left out, so that those not yet taken can still be found.
    if (!row.event.starts_with("get_collect")) Assume(level.progress, row.event);
  }
  level.scene_file.Load("assets/levels/common/revisit.xml", room);
  level.interface.ButtonSkipShow();
  for (const char* exit : {"grm_revisit_extra", "grm_revisit_back"}) {
    level.scene.Bind(exit, On::PRESS, [&level] {
      level.dialogs.button_click_sound();
      LeaveReplay(level);
    });
  }
}

}  // namespace

void StartReplay(Level& level, const std::string& chapter, const std::string& module) {
  level.SetCursor("CURSOR_DEFAULT");
  // The names are captured as copies, so the switch does not depend on the caller's strings still
  // being there.
  level.room.SwitchLevel([=, &level] { level.game.LevelSwitch(chapter, std::string(PARAM) + module); });
}

void LeaveReplay(Level& level) {
  level.interface.HudSetVisible(false, "replay", Room::FADE_TIME);
  level.room.SwitchLevel([&level] {
    // What was won begins anew the next time.
    const std::string win = "win_" + GetObjectName(ReplayedModule(level));
    // Start is cleared too, so the next PrepareGame sees nothing to go on with and erases the
    // module's steps. A game left before its win keeps its entry.
    if (level.progress.IsEventDone(win)) level.progress.Record()[win] = {{"done", 0}, {"start", 0}};
    level.progress.Common()["currentroom"] = "rm_extra";
    level.game.LevelSwitch("menu", "mysteryroom");
  });
}

std::string ReplayedModule(const Level& level) {
  // "replay:ho_belongings" gives "ho_belongings".
  return level.param.starts_with(PARAM) ? level.param.substr(PARAM.size()) : "";
}

bool IsRevisit(const Level& level) { return ReplayedModule(level).starts_with("rm_"); }

void PrepareReplay(Level& level) {
  const std::string module = ReplayedModule(level);
  // Set first, because Common and Record below work on the current line.
  level.progress.current = "scr";
  level.progress.Common().update({{"chapter", level.plan.name}, {"currentroom", module}});
  // Before the preparation, which reads the done flags. If game A was left half-way and a replay
  // of B then assumed its win, this makes the win undone again, and A goes on.
  ForgetAssumptions(level.progress);
  IsRevisit(level) ? PrepareRoom(level, module) : PrepareGame(level, module);
}

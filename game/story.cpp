#include "game/story.h"

#include <algorithm>
#include <optional>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/game.h"
#include "game/help/guide.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/bonus_rooms.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/play/autosave.h"
#include "game/play/collecting.h"
#include "game/player/achievements.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/replay.h"
#include "game/telling/audio.h"

namespace {

// --- The interface

// Where a widget is there. The chapters show what was collected in every edition, the frame story only where
// there are rooms to see it in.
enum class In { ALL, WITH_GUIDE, MAIN_STORY, CHAPTERS, BONUS, CHAPTERS_OR_BONUS };

bool IsWanted(const Level& level, In in) {
  const bool bonus = level.game.HasBonusRooms();
  const bool chapter = level.plan.progress_type != "bar";
  switch (in) {
    case In::ALL: return true;
    case In::WITH_GUIDE: return Guide::IsIn(level.engine.device.edition);
    case In::MAIN_STORY: return level.plan.progress_type == "std";
    case In::CHAPTERS: return chapter;
    case In::BONUS: return bonus;
    case In::CHAPTERS_OR_BONUS: return chapter || bonus;
  }
  return true;
}

// In the order in which they are added. Without a depth a widget takes the count of those before it.
const struct {
  const char* type;
  std::optional<double> z;
  In in = In::ALL;
} WIDGETS[] = {
    {"InterfaceWidget_Pause", 10000000},
    {"InterfaceWidget_BtnMenu", 12},
    {"InterfaceWidget_BtnGuide", 13, In::WITH_GUIDE},
    {"InterfaceWidget_BtnHint", 12},
    {"InterfaceWidget_BtnSkip", 13},
    {"InterfaceWidget_BtnInfo", 10},
    {"InterfaceWidget_BtnReset", 13},
    {"InterfaceWidget_Inventory", 10},
    {"InterfaceWidget_TaskPanel", 10},
    {"InterfaceWidget_Effects", 11},
    {"InterfaceWidget_BtnMap", 11, In::CHAPTERS},
    {"InterfaceWidget_BtnCharinf", 11, In::MAIN_STORY},
    {"InterfaceWidget_DialogHo", 16},
    {"InterfaceWidget_BtnLock", 0},
    {"InterfaceWidget_Lock", 1490},
    {"InterfaceWidget_FrameSubroom", 8},
    {"InterfaceWidget_Popup", {}},
    {"InterfaceWidget_BlackBarText", 1500},
    {"InterfaceWidget_Dialog", {}},
    {"InterfaceWidget_DialogVideo", 29},
    {"InterfaceWidget_DialogCharacter", 30},
    {"InterfaceWidget_StrategyGuide", {}},
    {"InterfaceWidget_Window", {}},
    {"InterfaceWidget_Tutorial", 1000},
    {"InterfaceWidget_Map", 26, In::CHAPTERS},
    {"InterfaceWidget_TimedChoice", 30},
    {"InterfaceWidget_Change_Difficult", 0},
    {"InterfaceWidget_PanelNotification", 0},
    {"InterfaceWidget_Dialog_Hint", 0},
    {"InterfaceWidget_Character_New", 0},
    {"InterfaceWidget_Character_Inf", 9.75},  // above an item's panel and below the bar
    {"InterfaceWidget_Button_Task", 11},
    {"InterfaceWidget_Dialog_Task", 28},
    {"InterfaceWidget_Deploy_Inv", 10},
    {"InterfaceWidget_TaskMiniPanel", 10},
    {"InterfaceWidget_collectibles2", 25, In::CHAPTERS_OR_BONUS},
    {"InterfaceWidget_collectibles", 25, In::CHAPTERS_OR_BONUS},
    {"InterfaceWidget_achievements", 25, In::CHAPTERS_OR_BONUS},
    {"InterfaceWidget_morph", 25, In::BONUS},
};

// What belongs to a story in progress.
constexpr std::string_view NOT_IN_REPLAYS[] = {
    "InterfaceWidget_BtnMenu",    "InterfaceWidget_BtnGuide",    "InterfaceWidget_Inventory",
    "InterfaceWidget_BtnLock",    "InterfaceWidget_BtnMap",      "InterfaceWidget_Map",
    "InterfaceWidget_BtnCharinf", "InterfaceWidget_Button_Task", "InterfaceWidget_Tutorial"};

void AddWidgets(Level& level) {
  const bool replay = !ReplayedModule(level).empty();
  for (const auto& widget : WIDGETS) {
    if (replay && std::ranges::count(NOT_IN_REPLAYS, widget.type) > 0) continue;
    if (IsRevisit(level) && widget.type == std::string_view("InterfaceWidget_BtnHint")) continue;
    // In a replay no press reaches a thought past a lock.
    const bool is_below_locks = replay && widget.type == std::string_view("InterfaceWidget_BlackBarText");
    if (IsWanted(level, widget.in)) level.interface.WidgetAdd(widget.type, is_below_locks ? 1480 : widget.z);
  }
}

// --- The modules

// Rooms of the menu that can also be entered from within a story.
constexpr const char* MENU_ROOMS[] = {"rm_credits", "rm_collectibles2", "rm_collectibles", "rm_achievements"};

void LoadModules(Level& level) {
  const LevelPlan& plan = level.plan;
  // First, so that its handlers come before those of the rooms.
  if (plan.combination) level.LoadModule(plan.name, *plan.combination);
  level.LoadModules(plan.name, plan.modules);

  const LevelPlan* menu = level.game.FindPlan("menu");
  if (!menu) return;
  for (const char* name : MENU_ROOMS) {
    for (const ModulePlan& room : menu->modules) {
      if (room.name == name) level.LoadModules(menu->name, {room});
    }
  }
}

// --- The progress

// Puts the progress to the point that a developer's key stands for.
void JumpTo(Level& level, const CheatKey& key) {
  Progress& progress = level.progress;
  progress.Common()["currentroom"] = key.startroom.empty() ? level.plan.start_room : key.startroom;
  int mark = key.prg_elem.empty() ? 0 : 1;
  for (const ProgressRow& row : level.plan.progress) {
    if (row.event == key.prg_elem) mark = 0;
    progress.Record()[row.event] = {{"done", mark}, {"start", mark}};
  }
}

bool LoadProgress(Level& level) {
  if (!level.profiles.Load()) {
    level.engine.Complain("FATAL ERROR!!! Save doesn't exist!");
    return false;
  }
  if (!ReplayedModule(level).empty()) {
    PrepareReplay(level);
    return true;
  }
  const LevelPlan& plan = level.plan;
  level.progress.current = plan.progress_type;
  PutInPlay(level, plan.progress_type);
  Value& common = level.progress.Common();
  common["chapter"] = plan.name;
  common["gamestart"] = true;
  const CheatKey* key = level.game.FindCheatKey(level.param);
  if (key) JumpTo(level, *key);
  const bool begins = key || !level.progress.IsEventDone("opn_" + GetObjectName(plan.start_room));
  if (plan.progress_type == "std") begins ? level.traits.ChoiceReset() : level.traits.Resume();
  return true;
}

// What past steps have changed is changed again by their handlers, in the order of the story.
void QueuePastEvents(Level& level) {
  for (const ProgressRow& row : level.plan.progress) {
    level.progress.Entry(row.event);
    const bool past = level.progress.IsEventDone(row.event) || level.progress.IsEventStart(row.event);
    if (past) level.events.AddSubscribersToQueue(row.event);
  }
}

}  // namespace

void StartStory(Level& level) {
  AddWidgets(level);
  LoadModules(level);
  // The menu tells the player what is wrong with the saved game.
  if (!LoadProgress(level)) return level.game.LevelSwitch("menu", Game::DAMAGED);

  OfferCollectibles(level);
  level.interface.Load();
  QueuePastEvents(level);
  // This also runs the handlers that belong to no place: the inventory is filled.
  level.modes.UpdateGameMode();
  level.director.Load();
  for (const auto& module : level.modules()) module->Load();
  level.SetCursor("CURSOR_DEFAULT");
  StartAutosave(level);
  // Before the first room, which may be a scene with music of its own. In a revisited room the menu's goes on.
  IsRevisit(level) ? level.audio.PlayMainTheme() : level.audio.PlayMusEnv();
  level.navigation.GotoStartRoom(level.plan.start_room);
  level.modes.UpdatePerformanceMode();
}

void EndStory(Level& level) {
  level.progress.SetTask("");
  level.progress.Common().update({{"gamewin", true}, {"gamestart", false}});
  level.bonus_rooms.EnterBonusRm("rm_credits");
}

// --- The line in play

constexpr const char *IN_PLAY = "currentprogress", *MAIN_STORY = "main_story";

void PutInPlay(Level& level, const std::string& type) {
  if (type == "ext") level.kx_global[MAIN_STORY] = MainStory(level);
  level.kx_global[IN_PLAY] = type;
}

bool HasStoryEnded(const Level& level) {
  const std::string in_play = Read(level.kx_global, IN_PLAY, "");
  return ReplayedModule(level).empty() && level.progress.IsWon(in_play) &&
         !level.progress.IsUnderWay(in_play);
}

std::string MainStory(const Level& level) {
  const std::string in_play = Read(level.kx_global, IN_PLAY, "");
  return in_play == "bar" || in_play == "std" ? in_play : Read(level.kx_global, MAIN_STORY, "bar");
}

// --- Between the frame story and the chapters

namespace {

// "level2" is 2.
int NumberOf(const std::string& chapter) { return chapter.back() - '0'; }

std::string EndOf(int chapter) { return FinalStory("level" + std::to_string(chapter)); }

}  // namespace

bool LaunchChapter(Level& level, const std::string& chapter) {
  const LevelPlan* plan = level.game.FindPlan(chapter);
  if (!plan) return false;
  PutInPlay(level, "std");
  // From now on the menu resumes the chapters in place of the frame story.
  level.progress.Common("bar")["gamewin"] = true;
  level.progress.Common("std").update({{"gamestart", true}, {"currentroom", plan->start_room}});
  level.progress.Entry("see_transtostory")["selected_level"] = NumberOf(chapter);
  level.SetCursor("CURSOR_DEFAULT");
  level.game.LevelSwitch(chapter);
  return true;
}

bool RelaunchChapter(Level& level, const std::string& chapter) {
  const LevelPlan* plan = level.game.FindPlan(chapter);
  if (!plan) return false;
  level.profiles.ProgressRewind("std");
  level.progress.Common("std").update({{"chapter", chapter}, {"currentroom", plan->start_room}});
  level.progress.SetTaskIn("std", "told");
  level.engine.store.SaveAll();
  level.game.LevelSwitch(chapter);
  return true;
}

bool ReturnToBar(Level& level) {
  if (!level.game.FindPlan("bar")) return false;
  level.progress.SetTask("");
  PutInPlay(level, "bar");
  level.progress.Common("bar")["gamestart"] = true;
  level.game.LevelSwitch("bar");
  return true;
}

std::string FinalStory(const std::string& chapter) {
  return "see_finalstory" + std::to_string(NumberOf(chapter));
}

void ExpectTheWorst(Level& level) {
  level.progress.Entry(FinalStory(level.plan.name))["state"]["ending"] = 1;
}

void KeepEnding(Level& level, int ending) {
  level.progress.Entry(FinalStory(level.plan.name))["state"]["ending"] = ending;
  constexpr const char* TOKENS[] = {"black", "blue", "red"};
  level.achievements.PassingBestEnd(TOKENS[ending - 1], NumberOf(level.plan.name));
}

bool IsChapterFinished(const Level& level, int chapter) {
  return level.progress.IsDoneIn("std", EndOf(chapter));
}

int ChapterEnding(const Level& level, int chapter, int otherwise) {
  const Value* entry = level.progress.Find("std", EndOf(chapter));
  if (!entry || !entry->contains("state")) return otherwise;
  return std::clamp(Read(entry->at("state"), "ending", otherwise), 1, 3);
}

void ReportEndGame(Level& level) {
  Phone& phone = level.engine.phone;
  phone.LogEvent("EndGame",
                 {{"skip_count", Read(level.kx_global, "skip_count", 0)}, {"energy_count", phone.Energy()}});
}

/*
 * Keeps the state of searches and mini-games in progress entries named "win_" and the place, and
 * leads the player out of them. A find goes through Find, which records it, ticks it off the list
 * and, when nothing is left, locks the input and tells the module or zone. Event_DialogHo_Show
 * leads to DialogHo_Show, which unlocks and picks the ending, and Event_DialogHo_Hide to
 * DialogHo_Hide, which calls the win handlers and leaves. Mini-games share current_mg_ between
 * showing and hiding.
 */
#include "game/play/scenes.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/interface.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/search_tabs.h"
#include "game/interface/search/small_search_list.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/places/zones.h"
#include "game/play/input_lock.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/telling/audio.h"

namespace {

constexpr int REPORTED_ENTRY_COST = 20;

std::string WinEvent(const std::string& place) { return "win_" + GetObjectName(place); }

}  // namespace

void Scenes::Init() {
  // A record without ho_name means the room on the screen. The subscriptions hold copies of this
  // lambda, as it ends with Init.
  const auto place = [this](const Value& record) {
    return Read(record, "ho_name", level_.room.GetCurrent());
  };
  subscriptions_.On("Event_DialogHo_Show", [=, this](const Value& record) { DialogHo_Show(place(record)); });
  subscriptions_.On("Event_DialogHo_Hide", [=, this](const Value& record) { DialogHo_Hide(place(record)); });
}

// --- The saved state

void Scenes::InitHo(const std::string& scene) {
  // Drops earlier finds and marks; a "done" in the entry stays.
  Value& entry = level_.progress.Entry("win_" + scene);
  entry["start"] = 1;
  entry["unmark"] = Value::object();
  entry["found"] = Value::array();
}

void Scenes::SetMarkedTask(const std::string& scene, const std::string& task) {
  level_.progress.Entry("win_" + scene)["unmark"][task] = {{"done", 0}};
}

void Scenes::UnmarkTask(const std::string& scene, const std::string& task) {
  Value& entry = level_.progress.Entry("win_" + scene);
  // Here 1 says that the mark is gone; SetMarkedTask writes 0. This is saved even when no list is
  // on the screen.
  entry["unmark"][task] = {{"done", 1}};
  entry["start"] = 1;
  if (auto* list = level_.interface.Find<SearchList>()) list->SetTaskMark(task, false);
}

const Value& Scenes::Found(const std::string& scene) const {
  // Only asking must not count as a change of the progress.
  static const Value NOTHING = Value::array();
  // The result refers into the progress itself, so it must not be held while a find is added.
  const Value* entry = level_.progress.Find(level_.progress.current, "win_" + scene);
  return entry && entry->contains("found") ? entry->at("found") : NOTHING;
}

void Scenes::ProcessHoStart(const std::string& scene) {
  for (const Value& find : Found(scene)) {
    const std::string object = Read(find, "object", "");
    if (!level_.scene.Exists(object)) continue;
    if (level_.progress.IsReplay()) {
      level_.scene.Detach(object);  // the next replay wants it back
    } else {
      level_.scene.Delete(object);
    }
  }
}

bool Scenes::HoTaskIsFound(const std::string& scene, const std::string& object) const {
  return std::ranges::any_of(Found(scene),
                             [&](const Value& find) { return Read(find, "object", "") == object; });
}

// A task may cover several objects, each with a record of its own: two coins found for the task
// "coin" give 2.
int Scenes::CountTaskFound(const std::string& scene, const std::string& task) const {
  return int(
      std::ranges::count_if(Found(scene), [&](const Value& find) { return Read(find, "task", "") == task; }));
}

// --- Finds

void Scenes::HoTaskFind(const std::string& object, const std::string& task, bool silently) {
  const std::string place = level_.room.GetCurrent();
  if (auto* tabs = level_.interface.Find<SearchTabs>()) tabs->Choose(SearchTabs::Tab::TASKPANEL);
  Find(level_.interface.Find<SearchList>(), place, object, task, silently, [this, place] {
    if (Module* module = level_.FindModule(place)) module->HoComplete();
  });
}

void Scenes::MiniHoTaskFind(const std::string& object, const std::string& task, const std::string& zone,
                            bool silently) {
  Find(level_.interface.Find<SmallSearchList>(), zone, object, task, silently, [this, zone] {
    // A module of the zone's name goes first; only without one is the callback of the zone called.
    if (Module* module = level_.FindModule("ho_" + GetObjectName(zone))) return module->MiniHoComplete();
    const ZoneCallbacks* callbacks = level_.zones.Find(zone);
    if (callbacks && callbacks->MiniHoComplete) callbacks->MiniHoComplete();
  });
}

void Scenes::Find(TaskLines* list, const std::string& place, const std::string& object,
                  const std::string& task, bool silently, const Action& complete) {
  // An object counts once, however often it is reported.
  if (HoTaskIsFound(GetObjectName(place), object)) return;
  Value& entry = level_.progress.Entry(WinEvent(place));
  entry["start"] = 1;
  entry["found"].push_back({{"task", task}, {"object", object}});
  // Before the scene is won, which stops its watch.
  level_.achievements.PassingHoCheck(place);

  Search* search = list ? list->search() : nullptr;
  // The find is already recorded, but without a list nothing can be completed.
  if (!search) return;
  // Find must come before Left, so that this find is no longer counted as left.
  if (search->Find(task) && search->Left() == 0) {
    // Places with their own ending are not marked as won here.
    if (!own_endings_.contains(place)) SetWon(place);
    // Stays on until DialogHo_Show or LeaveWon takes it off.
    level_.input_lock.Lock(true);
    complete();
  }
  // Also for the last find, after the completion was announced.
  list->CompleteTask(task, object, silently);
}

void Scenes::SetWon(const std::string& place) {
  level_.progress.Entry(WinEvent(place))["done"] = 1;
  // A game that is saved from now on goes on in the room.
  const Module* scene = level_.FindModule("ho_" + GetObjectName(place));
  if (scene && !scene->exitroom.empty()) level_.progress.Common()["currentroom"] = scene->exitroom;
}

// --- The end of a search

void Scenes::DialogHo_Show(const std::string& place) {
  // This comes first, because several of the ways out below return early and would leave the input
  // shut.
  level_.input_lock.Lock(false);
  // False for a search in a zone, for which hiding the panel, the replay exit and the report are
  // left out.
  const bool in_scene = !level_.navigation.IsInSubRoom();
  if (in_scene) level_.interface.TaskPanelHide();
  // The list goes, now that its last find has stopped glittering.
  if (own_endings_.contains(place)) return level_.progress.SaveSoon();
  if (in_scene && level_.progress.IsReplay()) return Leave(place);
  if (PlayOwnEnding(place)) return;
  level_.interface.DialogHoShow(place);
  if (in_scene && level_.engine.device.IsPhone()) ReportToPhone(place);
  SetWon(place);
}

// With a module its answer decides; a zone's callback counts as an ending merely by being there.
bool Scenes::PlayOwnEnding(const std::string& place) const {
  if (Module* module = level_.FindModule(place)) return module->PlayHoVideo();
  const ZoneCallbacks* zone = level_.zones.Find(place);
  if (!zone || !zone->PlayHoVideo) return false;
  zone->PlayHoVideo();
  return true;
}

void Scenes::DialogHo_Hide(const std::string& place) {
  // The handlers run before the room changes. Both a scene and a zone then lead to the module
  // named "ho_" and the bare name.
  level_.events.CallEventHandler(WinEvent(place), place);
  Leave("ho_" + GetObjectName(place));
}

void Scenes::Leave(const std::string& place) {
  if (level_.progress.IsReplay()) {
    level_.achievements.PassingSecretWin();
    return LeaveReplay(level_);
  }
  const Module* module = level_.FindModule(place);
  if (module && !module->exitroom.empty()) level_.navigation.GotoRoom(module->exitroom);
}

// Goes to no room itself; what follows is up to the handlers of the win event.
void Scenes::LeaveWon(const std::string& place) {
  level_.input_lock.Lock(false);
  level_.events.CallEventHandler(WinEvent(place));
}

void Scenes::ReportToPhone(const std::string& place) {
  Phone& phone = level_.engine.phone;
  Value& global = level_.kx_global;
  const int hints = Read(global, "ho_hint_use", 0);
  phone.LogEvent("CompleteHO", {{"ho_name", GetObjectName(place)},
                                {"use_hint", hints > 0 ? "true" : "false"},
                                {"count_use_hint", std::to_string(hints)}});
  global["level"] = Read(global, "level", 0) + 1;
  phone.LogEvent("levelUp", {{"level", global["level"]}});

  // Energy that came back meanwhile hides some of what the hints have cost.
  const int cost = hints * phone.EnergyCost("hint");
  // Without a stored count this is 0. With three hints at 5 each, cost is 15; if energy fell from
  // 100 to 90, less is 10, so spent is 15 + 20 = 35 and earned is 5.
  const int less = Read(global, "energy_count", phone.Energy()) - phone.Energy();
  phone.LogEvent("finishProgressionEvent",
                 {{"eventName", place},
                  {"duration", level_.scene.TimePassed("tmr_enter_subgame_" + place)},
                  {"spent", std::max(less, cost) + REPORTED_ENTRY_COST},
                  {"earned", std::max(cost - less, 0)}});
  global["ho_hint_use"] = 0;
}

// --- Mini-games

bool Scenes::MiniGameShow(const std::string& name) {
  if (!name.empty()) level_.audio.PlayAudio("sfx", "common/audio/aud_start_mmg");
  current_mg_ = name.empty() ? GetObjectName(level_.room.GetCurrent()) : name;
  const std::string event = "win_" + current_mg_;
  level_.achievements.PassingMgStart(current_mg_);
  // Asked before the start is set, as the answer is returned at the end.
  const bool first = !level_.progress.IsEventStart(event);
  if (first) {
    level_.progress.SetEventStart(event);
    level_.progress.Entry(event)["skiptimer"] = 1;
  }
  level_.interface.ButtonHintHide();
  level_.interface.ButtonInfoShow(GetRules());
  level_.audio.PlayAudio("sfx", "common/audio/aud_info_mg");
  level_.interface.ButtonResetShow();
  level_.interface.ButtonSkipShow();
  // What MiniGameHide stored at the last visit; a first showing and an entry without the value
  // both give 1.
  level_.interface.ButtonSkipReload(Read(level_.progress.Entry(event), "skiptimer", 1.0));
  return first;
}

bool Scenes::MiniGameHide(const std::string& name) {
  const std::string game = name.empty() ? GetObjectName(level_.room.GetCurrent()) : name;
  const std::string event = "win_" + game;
  level_.achievements.PassingMgStop(game);
  const bool goes_on = level_.progress.IsEventStart(event) && !level_.progress.IsEventDone(event);
  // Hiding a won game returns false, but its buttons still go if it is the one on the screen.
  if (!goes_on && current_mg_ != game) return false;
  level_.progress.Entry(event)["skiptimer"] = level_.interface.ButtonSkipGetTime();
  level_.interface.ButtonInfoHide();
  level_.interface.ButtonResetHide();
  level_.interface.ButtonSkipHide();
  level_.interface.ButtonHintShow();
  current_mg_.clear();
  return goes_on;
}

std::string Scenes::GetMiniGameEvent() const {
  return "win_" + (current_mg_.empty() ? GetObjectName(level_.room.GetCurrent()) : current_mg_);
}

std::string Scenes::GetRules() const {
  const std::string room = level_.room.GetCurrent(), zone = level_.navigation.GetCurrentSubRoom();
  // In a close-up the zone gives the name, except in a room with the prefix mg, where the room
  // does.
  const bool in_zone = !zone.empty() && GetObjectPrefix(room) != "mg";
  const std::string game = !current_mg_.empty() ? current_mg_ : GetObjectName(in_zone ? zone : room);
  Module* module = level_.FindModule("mg_" + game);
  const std::string stage = module ? module->GetInfo() : "";
  return "ifo_" + game + (stage.empty() ? "" : "_" + stage);
}

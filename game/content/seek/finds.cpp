// Seeker: what is found, and how the search ends.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows/shared.h"
#include "game/content/seek/seeker.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/pickup.h"
#include "game/interface/search/task_lines.h"
#include "game/interface/search/won_search_card.h"
#include "game/interface/unused/search_tabs.h"
#include "game/level.h"
#include "game/phone/analytics.h"
#include "game/places/events.h"
#include "game/places/module.h"
#include "game/play/input_lock.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"

namespace {

constexpr double GLITTER_IN_CLOSE_UP = 1;
constexpr const char* LOCK = "search";  // from the last find until it has stopped glittering

}  // namespace

int CountFinds(Level& level, const std::string& search, const std::string& field, const std::string& value) {
  const Value* finds = level.progress.Saved("win_" + search, "found");
  if (!finds) return 0;
  return int(
      std::ranges::count_if(*finds, [&](const Value& find) { return Read(find, field, "") == value; }));
}

// --- Finds

std::vector<Names> Seeker::FindsOf(const Task& task) const {
  if (task.object == NONE) return {};
  const std::string object = Or(task.object, "spr_" + name_ + "_" + task.name);
  if (task.is_pair) return {{object + "_1", object + "_2"}};
  if (task.count == 1) return {{object}};
  std::vector<Names> finds;
  for (int i = 1; i <= task.count; ++i) finds.push_back({object + std::to_string(i)});
  return finds;
}

void Seeker::Find(const Task& task, const Names& objects) {
  const std::string object = objects.empty() ? task.name : objects[0];
  if (IsAllFound() || CountFinds(level, name_, "object", object) > 0) return;
  Value& entry = level.progress.Entry(event_);
  entry["start"] = 1;
  entry["found"].push_back({{"task", task.name}, {"object", object}});
  // The award for a won scene comes before one for quick finds.
  if (!is_scene_) level.achievements.PassingHoCheck(place.name);
  ++celebrations_;
  glittering_.insert(objects.begin(), objects.end());
  if (IsAllFound()) Win();
  if (is_scene_) level.achievements.PassingHoCheck(place.name);
  level.director.Refresh();
  Celebrate(task, objects);
  if (seek_.list.at_once > 0 && !IsAllFound()) HoldWhileListMoves(task);
}

void Seeker::FindAll() {
  for (const Task& task : seek_.tasks) {
    const std::vector<Names> finds = FindsOf(task);
    if (finds.empty()) Find(task, {});
    for (const Names& objects : finds) Find(task, objects);
  }
}

// A picture must not be caught while it moves up.
void Seeker::HoldWhileListMoves(const Task& found) {
  if (!seek_.list.picks_on) return level.stage.Play({Wait(seek_.list.shrinks + seek_.list.moves_up)});
  const auto comes_later = [&](const Task& task) {
    return &task > &found && !links_.at(task.name).done(level);
  };
  if (std::ranges::none_of(seek_.tasks, comes_later)) return;
  level.stage.PlayBeside({Wait(seek_.list.shrinks)},
                         [this] { level.stage.Play({Wait(seek_.list.moves_up)}); });
}

void Seeker::Choose(const std::string& half, const Task* task) {
  const Halves& halves = seek_.halves;
  const Names pair = task ? FindsOf(*task)[0] : Names();
  const std::string before = chosen_;
  const bool is_first = before.empty() || before == half;
  const bool joins = !is_first && std::ranges::count(pair, before) > 0;
  const bool waits = before.empty() || (!is_first && !joins && !halves.refuse);
  chosen_ = waits ? half : "";
  Refresh();  // the hint goes by it

  const Step sound = PlaySound(halves.sound);
  if (is_first) return level.stage.Play({sound, InOrder(halves.choose(half, waits))});
  if (joins && halves.join) {
    return level.stage.Play(halves.join(before, half), [=, this] { Find(*task, pair); });
  }
  if (joins) {
    level.stage.PlayBeside({sound, InOrder(halves.choose(half, true))});
    return Find(*task, pair);
  }
  if (halves.refuse) return level.stage.Play(halves.refuse(before, half));
  level.stage.Play(
      {sound, Together({InOrder(halves.choose(before, false)), InOrder(halves.choose(half, true))})});
}

void Seeker::Celebrate(const Task& task, const Names& objects) {
  auto* tabs = level.interface.Find<SearchTabs>();
  if (tabs && is_scene_) tabs->Choose(SearchTabs::Tab::TASKPANEL);
  if (TaskLines* list = List()) list->Flash(task.name);
  const Action vanish = [=, this] {
    for (const std::string& object : objects) glittering_.erase(object);
    TakeOut(objects);
  };
  const Action count = [=, this, visit = visit_] {
    if (visit != visit_) return;
    if (TaskLines* list = List()) list->Count(task.name);
    EndCelebration();
  };
  const Action end = [=] { vanish(), count(); };
  if (objects.empty()) return end();
  if (!task.play.empty()) return level.stage.PlayBeside(task.play, end);
  level.stage.PlayBeside({PlaySound(seek_.sound)});
  const double seconds = is_scene_ || seek_.glitters_on ? GLITTER_SECONDS : GLITTER_IN_CLOSE_UP;
  for (std::size_t i = 1; i < objects.size(); ++i) PickUp(level, objects[i], seconds);
  PickUp(level, objects[0], seconds, [=, this] {
    if (seconds < GLITTER_SECONDS) level.stage.PlayBeside({PlaySound("aud_holist_sfx")});
    seek_.glitters_on ? vanish() : end();
  });
  if (seek_.glitters_on) count();
}

// Those that still glitter go by themselves.
void Seeker::TakeOut(const Names& objects) {
  for (const std::string& object : objects) {
    level.stage.Blend({Delete(object + "_shadow")});
    if (!glittering_.contains(object) && scene.Exists(object)) scene.Delete(object);
  }
}

bool Seeker::IsAllFound() const {
  return std::ranges::all_of(seek_.tasks,
                             [this](const Task& task) { return links_.at(task.name).done(level); });
}

// --- The end

void Seeker::AddEnding() {
  place.Mention(seek_.play);
  place.Mention(seek_.after);
  if (seek_.reward.empty()) {
    const Condition is_all_found([this](Level&) { return IsAllFound(); });
    const Condition glitters([this](Level&) { return celebrations_ > 0; });
    const Condition rested = Any({InReplay(), IsPauseOver(seek_.pause, is_all_found)});
    place.WhenDue({begun_, is_all_found, Not(glitters), rested},
                  Performance(place, event_, seek_.play, seek_.after));
    // It counts from the last find on: whoever leaves the game during the ending has won.
    level.events.AddSubscriber(event_, [=, this] {
      if (is_all_found(level) && !level.progress.IsEventDone(event_)) level.director.Finish(event_);
    });
    return;
  }
  const std::string item = "inv_" + seek_.reward, picture = "spr_" + name_ + "_win";
  place.Mention(Mention::Kind::ITEM_GIVEN, seek_.reward, event_);
  place.Mention(Mention::Kind::OBJECT, item);
  place.Mention(Mention::Kind::OBJECT, picture);
  // What lies in the scene itself flies from there, and all else out of the card.
  const std::string thing = "spr_" + name_ + "_" + seek_.reward;
  const std::string source = scene.Exists(thing) ? thing : picture;
  level.events.AddSubscriber(event_, [=, this] {
    if (level.progress.IsEventDone(event_)) level.interface.InventoryItemAdd(item, source);
  });
}

void Seeker::Win() {
  if (seek_.pause == 0) level.input_lock.CustomLock(true, LOCK);
  if (is_scene_) {
    level.achievements.PassingHoWin(place.name);
    // Whoever leaves the game now goes on in the room.
    level.progress.Common()["currentroom"] = level.FindModule(place.name)->exitroom;
  }
  if (seek_.ends_after > 0) {
    level.stage.PlayBeside({Wait(seek_.ends_after)}, [this, visit = visit_] {
      if (visit == visit_) celebrations_ = 1, EndCelebration();
    });
  }
  // Before the card, too, the search is won. It is reported with the card, and not as a step of the story.
  if (!seek_.reward.empty()) level.progress.Entry(event_)["done"] = 1;
}

void Seeker::EndCelebration() {
  if (--celebrations_ > 0 || !IsAllFound()) return;
  level.input_lock.CustomLock(false, LOCK);
  // A close view that the last find lay in would be seen behind the card.
  for (const Lid& lid : seek_.lids) {
    if (lid.covers && IsOpen(name_, lid.name)(level)) SetFlag(lid.name, false);
  }
  level.director.Refresh();
  if (!seek_.reward.empty()) level.stage.Play(seek_.play, [this] { ShowCard(); });
}

void Seeker::ShowCard() {
  if (is_scene_ && level.progress.IsReplay()) return;  // which is left by itself
  level.interface.Find<WonSearchCard>()->Show(place.name, [this] {
    HandOver();
    level.stage.Play(seek_.after);
  });
  if (is_scene_) level.analytics.SceneWon(place.name);
}

void Seeker::HandOver() {
  if (!seek_.reward.empty()) level.events.CallEventHandler(event_);
  level.director.Refresh();
}

void Seeker::PreOpen() {
  // The list of a scene slides in with it; that of a close-up waits until the zoom has ended.
  open_ = is_scene_;
}

// The last finds may still glitter.
void Seeker::PreClose() {
  open_ = false;
  ++visit_;
  for (const std::string& object : std::exchange(glittering_, {})) LeaveBehind(scene, object);
  if (std::exchange(celebrations_, 0) == 0 || !IsAllFound()) return;
  level.input_lock.CustomLock(false, LOCK);
  HandOver();
}

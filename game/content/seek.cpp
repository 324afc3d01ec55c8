#include "game/content/seek.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/puzzle.h"
#include "game/content/rows/shared.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/pickup.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/small_search_list.h"
#include "game/level.h"
#include "game/places/events.h"
#include "game/play/items.h"
#include "game/play/scenes.h"
#include "game/player/progress.h"

namespace {

using Named = Mention::Kind;

constexpr const char* SMALL_LIST = "obj_int_taskminipanel_slide";
constexpr double MOVE_UP_SECONDS = 0.6, PICK_UP_SECONDS = 1;

// The finds whose field, "task" or "object", is that; without a field, all.
int CountFinds(Level& level, const std::string& search, const std::string& field = "",
               const std::string& value = "") {
  const Value* entry = level.progress.Find(level.progress.current, "win_" + search);
  if (!entry || !entry->contains("found")) return 0;
  return int(std::ranges::count_if(entry->at("found"),
                                   [&](const Value& find) { return Read(find, field, "") == value; }));
}

// What a row asks about a search, for the content check.
Mentions Asked(const std::string& search, const std::string& what) {
  return {{Named::SOUGHT_BY_ROW, what, {}, search}};
}

Condition OrWon(const std::string& search, const Condition& condition) {
  return Any({condition, "win_" + search});
}

Condition Flag(const std::string& search, const std::string& flag, const std::string& what) {
  const Condition is_set = StateIs(search, [flag](const Value& state) { return Read(state, flag, false); });
  return Condition([is_set](Level& level) { return is_set(level); }, Asked(search, what));
}

// A Seek row in play.
class Seeker : public Actor {
 public:
  Seeker(Place& place, const Seek& seek);

 private:
  // A task, a handling or a lid.
  struct Link {
    Names behind;
    Condition done;
    Condition free;      // nothing lies in its way
    Condition possible;  // the player can do it now
    std::vector<HintStep> hint;
  };
  const Link& AddLink(const std::string& name, const Names& behind, const Condition& done,
                      const Condition& needs, const std::vector<Names>& hint);
  bool IsFree(const std::string& name) const;
  void CheckLinks() const;

  void Add(const Task& task);
  void Add(const Handling& handling);
  void Add(const Lid& lid);
  void LetFind(const Handling& handling, const Condition& possible, const Action& perform);
  void LetDrag(const Handling& handling, const Condition& possible, const Action& perform);
  void AddEnding();

  Names ObjectsOf(const Task& task) const;
  void Find(const std::string& object, const std::string& task);
  void SetFlag(const std::string& flag, bool on);
  void ApplyWhen(const Condition& condition, const Steps& steps);
  bool IsAllFound() const;

  void PreOpen() override;
  void Open() override { open_ = true; }
  void PreClose() override { open_ = false; }
  void Refresh() override;

  TaskLines* List() const;
  void ShowList();
  void HideList();
  bool ShowsPictures() const { return seek_.pictures && !seek_.words_while(level); }
  bool IsListed(const Task& task) const;
  bool IsMarked(const Task& task) const;
  std::vector<HoTask> Lines() const;
  std::vector<HintStep> NextSteps(const std::string& name) const;
  std::vector<HintStep> WaysOut() const;
  HintStep StepOf(const Names& objects) const { return {objects, place.outer ? place.name : ""}; }
  std::string PictureOf(const std::string& task) const { return "spr_" + name_ + "_taskpanel_" + task; }
  void DrawPictures();

  const Seek& seek_;
  const std::string name_, event_;
  const bool is_scene_;
  const Condition begun_, rests_;
  std::map<std::string, Link> links_;
  std::vector<Vec> slots_;                      // of the pictures
  std::map<std::string, std::size_t> slot_of_;  // where each lies, or is on its way to
  bool open_ = false, list_shown_ = false, pictured_ = false;
};

Seeker::Seeker(Place& place, const Seek& seek)
    : Actor(place),
      seek_(seek),
      name_(place.prefix),
      event_("win_" + name_),
      is_scene_(place.name.starts_with("ho_")),
      begun_(place.Add({event_, seek.needs, seek.lasting, HintRecord{.type = HintRecord::Type::WIN}})),
      rests_(seek.rests.IsGiven() ? seek.rests : Never()) {
  place.Mention(rests_);
  for (const Handling& handling : seek.handlings) Add(handling);
  for (const Lid& lid : seek.lids) Add(lid);
  for (const Task& task : seek.tasks) Add(task);
  for (const Seek::Clue& clue : seek.clues) place.Mention(Named::OBJECT, clue.object);
  if (seek.pictures) place.Mention(Named::OBJECT, "obj_" + name_ + "_taskpanel");
  CheckLinks();
  AddEnding();
}

// --- What lies behind what

const Seeker::Link& Seeker::AddLink(const std::string& name, const Names& behind, const Condition& done,
                                    const Condition& needs, const std::vector<Names>& hint) {
  place.Mention(needs);
  Link& link = links_[name];
  link.behind = behind;
  link.done = done;
  link.free = {needs, Condition([this, name](Level&) { return IsFree(name); })};
  link.possible = {begun_, Not(rests_), Not(done), link.free};
  for (const Names& objects : hint) link.hint.push_back(StepOf(objects));
  return link;
}

bool Seeker::IsFree(const std::string& name) const {
  const Names& behind = links_.at(name).behind;
  const auto is_done = [this](const std::string& other) {
    return links_.contains(other) && links_.at(other).done(level);
  };
  const auto covers_it = [&](const Lid& lid) {
    return lid.covers && is_done(lid.name) && std::ranges::count(behind, lid.name) == 0;
  };
  return std::ranges::all_of(behind, is_done) && std::ranges::none_of(seek_.lids, covers_it);
}

void Seeker::CheckLinks() const {
  for (const auto& [name, link] : links_) {
    for (const std::string& other : link.behind) {
      if (!links_.contains(other))
        level.engine.Trace(event_ + " has no " + other + " for " + name + " to lie behind");
    }
  }
}

// --- Tasks, handlings and lids

Names Seeker::ObjectsOf(const Task& task) const {
  if (task.object == NONE) return {};
  const std::string object = Or(task.object, "spr_" + name_ + "_" + task.name);
  if (task.count == 1) return {object};
  Names objects;
  for (int i = 1; i <= task.count; ++i) objects.push_back(object + std::to_string(i));
  return objects;
}

void Seeker::Add(const Task& task) {
  std::vector<Names> hint;
  for (const std::string& object : ObjectsOf(task)) hint.push_back({object});
  if (!task.hint.empty()) hint = {task.hint};
  const Link& link = AddLink(task.name, task.behind, Found(name_, task.name, task.count), task.needs, hint);
  const Condition possible = {link.possible, Condition([this, &task](Level&) { return IsListed(task); })};
  place.Mention(Named::SOUGHT, "task " + task.name, name_);
  place.Mention(task.listed);
  if (!seek_.pictures) place.Mention(Named::TEXT, "tsk_" + name_ + "_" + task.name);
  ApplyWhen(link.done, task.lasting);

  for (const std::string& object : ObjectsOf(task)) {
    const Condition found([this, object](Level&) { return CountFinds(level, name_, "object", object) > 0; });
    place.Claim(
        object, {possible, Not(found)}, [this, object, &task] { Find(object, task.name); }, "");
    place.Watch(found, [this, object](bool gone) {
      if (gone) level.stage.Blend({Delete(object + "_shadow")});
    });
  }
  if (task.object == NONE && !task.behind.empty()) {
    place.WhenDue(possible, [this, &task] {
      Find(task.name, task.name);
      // A picture that is to be dragged must not be caught while it moves up.
      if (seek_.at_once > 0 && !IsAllFound()) level.stage.Play({Wait(MOVE_UP_SECONDS)});
    });
  }
}

void Seeker::Add(const Handling& handling) {
  Names objects = {handling.object, handling.onto};
  std::erase(objects, "");
  const Link& link =
      AddLink(handling.name, handling.behind, Handled(name_, handling.name), handling.needs, {objects});
  place.Mention(Named::SOUGHT, "handling " + handling.name, name_);
  ApplyWhen(link.done, handling.lasting);
  place.Mention(handling.play);
  place.Mention(handling.after);
  const Action perform = [this, &handling] {
    level.stage.Play(WithSound(place, handling.name, handling.play), [this, &handling] {
      SetFlag(handling.name, true);
      level.stage.Play(handling.after);
    });
  };
  if (handling.object.empty()) return place.WhenDue(link.possible, perform);
  if (handling.hidden) return LetFind(handling, link.possible, perform);
  if (handling.onto.empty()) return place.Claim(handling.object, link.possible, perform, "CURSOR_HAND");
  LetDrag(handling, link.possible, perform);
}

void Seeker::LetFind(const Handling& handling, const Condition& possible, const Action& perform) {
  const auto find = [this, &handling, perform] {
    level.stage.PlayBeside({PlaySound("aud_hide_sfx")});
    PickUp(level, handling.object, PICK_UP_SECONDS);
    perform();
  };
  place.Claim(handling.object, possible, find, "");
  place.At(Place::Moment::PRE_OPEN, [this, &handling] {
    if (Handled(name_, handling.name)(level)) level.stage.Apply({Delete(handling.object)});
  });
}

void Seeker::LetDrag(const Handling& handling, const Condition& possible, const Action& perform) {
  const std::string &object = handling.object, shadow = object + "_shadow";
  const auto drop = [=, this, &handling] {
    if (level.engine.input.IsCancelled()) return false;
    const bool fits = Overlap(object, handling.onto);
    if (fits) perform();
    if (!fits && handling.remarks_miss) level.items.WrongApply();
    return fits;
  };
  Carry(object, {.on_take =
                     [=, this] {
                       level.stage.PlayBeside({Hide(shadow), PlaySound("aud_inv_next_stuff")});
                     },
                 .on_drop = drop,
                 .on_back = [=, this] { level.stage.Blend({Show(shadow)}); }});
  place.Mention(Named::TARGET, object);
  place.Watch(possible, [=, this](bool on) { level.stage.Apply({Put(object, {.input = on})}); });
  place.Watch(Handled(name_, handling.name), [=, this](bool used) {
    if (used) level.stage.Blend({Delete(object), Delete(shadow)});
  });
  place.Mention(handling.wrong);
  const Action wrong = [this, &handling] {
    level.stage.Play(WithSound(place, "hh_" + handling.name, handling.wrong));
  };
  place.Claim(handling.onto, possible, wrong, "CURSOR_USE");
}

void Seeker::Add(const Lid& lid) {
  const Condition open = IsOpen(name_, lid.name);
  const Link& link = AddLink(lid.name, lid.behind, open, lid.needs, {{lid.object}});
  const auto turn = [this, &lid](bool opens) {
    return [this, &lid, opens] {
      level.stage.Play(opens ? lid.opens : lid.shuts, [this, &lid, opens] { SetFlag(lid.name, opens); });
    };
  };
  place.Mention(Named::SOUGHT, "lid " + lid.name, name_);
  place.Mention(lid.opens);
  place.Mention(lid.shuts);
  place.Claim(lid.object, link.possible, turn(true), lid.covers ? "CURSOR_LOUPE" : "CURSOR_HAND");
  for (const std::string& object : lid.shut_by) {
    place.Claim(object, {open, Not(rests_), lid.covers ? Condition() : link.free}, turn(false),
                lid.covers ? "CURSOR_DOWN" : "CURSOR_HAND");
  }
  place.Watch(open, [this, &lid](bool is_open) { level.stage.Blend(is_open ? lid.opens : lid.shuts); });
  if (!lid.covers) return;
  place.WhenDue({open, Any({rests_, event_})}, turn(false));
  place.At(Place::Moment::PRE_OPEN, [this, &lid, open] {
    if (open(level)) SetFlag(lid.name, false);
  });
}

void Seeker::Find(const std::string& object, const std::string& task) {
  is_scene_ ? level.scenes.HoTaskFind(object, task) : level.scenes.MiniHoTaskFind(object, task, place.name);
  level.director.Refresh();
}

void Seeker::SetFlag(const std::string& flag, bool on) {
  level.progress.Entry(event_)["state"][flag] = on;
  level.director.Refresh();
}

void Seeker::ApplyWhen(const Condition& condition, const Steps& steps) {
  if (steps.empty()) return;
  place.Mention(steps);
  place.Watch(condition, [this, &steps](bool holds) {
    if (holds) level.stage.Blend(steps);
  });
}

// --- The end

bool Seeker::IsAllFound() const {
  return std::ranges::all_of(seek_.tasks,
                             [this](const Task& task) { return links_.at(task.name).done(level); });
}

void Seeker::AddEnding() {
  if (seek_.reward.empty()) {
    level.scenes.EndsByItself(place.name);
    place.WhenDue({begun_, Condition([this](Level&) { return IsAllFound(); })},
                  Performance(place, event_, seek_.play, seek_.after));
    return;
  }
  if (!(seek_.play.empty() && seek_.after.empty()))
    place.Mention(Named::FAULT, "a Seek row with a `reward` has no `play` and no `after`");
  const std::string item = "inv_" + seek_.reward, picture = "spr_" + name_ + "_win";
  place.Mention(Named::ITEM_GIVEN, seek_.reward, event_);
  place.Mention(Named::OBJECT, item);
  place.Mention(Named::OBJECT, picture);
  level.events.AddSubscriber(event_, [=, this] {
    if (level.progress.IsEventDone(event_)) level.interface.InventoryItemAdd(item, picture);
  });
}

// --- The list

void Seeker::PreOpen() {
  // The list of a scene slides in with it; that of a close-up waits until the zoom has ended.
  open_ = is_scene_;
  if (CountFinds(level, name_) > 0) level.scenes.ProcessHoStart(name_);
}

void Seeker::Refresh() {
  // The last find keeps it up for as long as that glitters.
  const bool is_ending = list_shown_ && List()->IsEnding();
  const bool wanted = open_ && List() && (is_ending || (begun_(level) && !IsAllFound()));
  if (std::exchange(list_shown_, wanted) != wanted) wanted ? ShowList() : HideList();
  if (seek_.pictures) DrawPictures();
  const bool pictured = list_shown_ && is_scene_ && ShowsPictures();
  if (!std::exchange(pictured_, pictured) && pictured) level.interface.TaskPanelHideTextPanel(name_);
  if (!list_shown_) return;
  const auto listed = std::ranges::count_if(seek_.tasks, [this](const Task& task) { return IsListed(task); });
  const Value& entry = *level.progress.Find(level.progress.current, event_);
  List()->Revise({place.name, Lines(), entry}, ShowsPictures() ? 0 : listed);
}

TaskLines* Seeker::List() const {
  if (is_scene_) return level.interface.Find<SearchList>();
  return level.interface.Find<SmallSearchList>();
}

void Seeker::ShowList() {
  if (!level.progress.IsEventStart(event_)) level.scenes.InitHo(name_);
  if (!is_scene_) {
    scene.Set(SMALL_LIST, {.visible = !seek_.pictures, .input = !seek_.pictures});
    return level.interface.TaskMiniPanelShow(Lines(), place.name, seek_.list_at);
  }
  level.interface.TaskPanelShow(Lines());
}

void Seeker::HideList() {
  if (!is_scene_) return level.interface.TaskMiniPanelHide();
  level.interface.TaskPanelHide();
  if (seek_.pictures) level.interface.TaskPanelShowTextPanel(name_);
}

bool Seeker::IsListed(const Task& task) const {
  if (seek_.at_once == 0) return task.listed(level);
  const auto is_left = [this](const Task& one) {
    return one.listed(level) && !links_.at(one.name).done(level);
  };
  return is_left(task) && std::count_if(seek_.tasks.data(), &task, is_left) < seek_.at_once;
}

bool Seeker::IsMarked(const Task& task) const {
  const Link& link = links_.at(task.name);
  return !link.done(level) && !link.free(level);
}

// Those that are listed come first.
std::vector<HoTask> Seeker::Lines() const {
  std::vector<HoTask> lines, rest;
  for (const Task& task : seek_.tasks) {
    if (IsListed(task)) {
      lines.push_back({task.name, task.count, IsMarked(task), NextSteps(task.name)});
    } else {
      rest.push_back({task.name, task.count});
    }
  }
  if (std::ranges::all_of(lines, [](const HoTask& line) { return line.hint.empty(); })) {
    for (HoTask& line : lines) line.hint = WaysOut();
  }
  lines.insert(lines.end(), rest.begin(), rest.end());
  return lines;
}

std::vector<HintStep> Seeker::NextSteps(const std::string& name) const {
  if (!links_.contains(name) || links_.at(name).done(level)) return {};
  const Link& link = links_.at(name);
  if (link.possible(level)) return link.hint;
  for (const std::string& other : link.behind) {
    if (auto steps = NextSteps(other); !steps.empty()) return steps;
  }
  return {};
}

std::vector<HintStep> Seeker::WaysOut() const {
  std::vector<HintStep> steps;
  for (const Lid& lid : seek_.lids) {
    if (lid.covers && !lid.shut_by.empty()) steps.push_back(StepOf({lid.shut_by.front()}));
  }
  for (const Seek::Clue& clue : seek_.clues) {
    if (clue.when(level)) steps.push_back(StepOf({clue.object}));
  }
  return steps;
}

void Seeker::DrawPictures() {
  for (std::size_t i = slots_.size(); i < std::min<std::size_t>(seek_.at_once, seek_.tasks.size()); ++i) {
    const Object& picture = scene.Get(PictureOf(seek_.tasks[i].name));
    slots_.push_back({picture.x, picture.y});
  }
  std::size_t slot = 0;
  for (const Task& task : seek_.tasks) {
    const std::string picture = PictureOf(task.name);
    if (!scene.Exists(picture)) continue;
    const bool shown = IsListed(task) && !links_.at(task.name).done(level);
    const std::size_t now = shown ? ++slot : 0;
    level.stage.Apply({Put(PictureOf("block_" + task.name), {.alp = shown && IsMarked(task) ? 1 : 0})});
    const auto [known, is_new] = slot_of_.try_emplace(task.name, now);
    const std::size_t before = std::exchange(known->second, now);
    if (!is_new && before == now) continue;
    level.stage.Blend({shown ? Show(picture) : Hide(picture)});
    if (!shown || slots_.empty()) continue;
    const Step move_up = Move(picture, slots_[now - 1], MOVE_UP_SECONDS);
    is_new || before == 0 ? level.stage.Apply({move_up}) : level.stage.PlayBeside({move_up});
  }
}

}  // namespace

void Seek::Install(Place& place) const { place.Keep(std::make_shared<Seeker>(place, *this)); }

void FirmCursor::Install(Place& place) const { BindHover(place.level, object, "", cursor); }

Condition Found(const std::string& search, const std::string& task, int count) {
  return OrWon(search,
               Condition([=](Level& level) { return CountFinds(level, search, "task", task) >= count; },
                         Asked(search, "task " + task)));
}

Condition FoundAtLeast(const std::string& search, int objects) {
  return OrWon(search, Condition([=](Level& level) { return CountFinds(level, search) >= objects; }));
}

Condition Handled(const std::string& search, const std::string& handling) {
  return OrWon(search, Flag(search, handling, "handling " + handling));
}

Condition IsOpen(const std::string& search, const std::string& lid) {
  return Flag(search, lid, "lid " + lid);
}

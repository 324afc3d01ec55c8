// Seeker: what the list shows, and what the hint points at.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/seek/seeker.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/small_search_list.h"
#include "game/level.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"

namespace {

constexpr const char* SMALL_LIST = "obj_int_taskminipanel_slide";

}  // namespace

void Seeker::Refresh() {
  // The last find keeps the list up for as long as that glitters.
  const bool goes_on = open_ && (celebrations_ > 0 || (begun_(level) && !IsAllFound()));
  if (std::exchange(goes_on_, goes_on) != goes_on) goes_on ? Begin() : Rest();
  if (seek_.list.pictures) DrawPictures();
  if (!seek_.list.counter.empty()) DrawCounter();
  TaskLines* list = List();
  if (!list) return;
  const bool pictured = goes_on_ && is_scene_ && ShowsPictures();
  if (!std::exchange(pictured_, pictured) && pictured) level.interface.TaskPanelHideTextPanel(name_);
  if (!goes_on_) return;
  const auto listed = std::ranges::count_if(seek_.tasks, [this](const Task& task) { return IsListed(task); });
  list->Revise({place.name, Lines(), EmptyRecord()}, ShowsPictures() ? 0 : listed);
}

// Null where the scene data has a counter instead.
TaskLines* Seeker::List() const {
  if (!seek_.list.counter.empty()) return nullptr;
  if (is_scene_) return level.interface.Find<SearchList>();
  return level.interface.Find<SmallSearchList>();
}

// The awards for quick finds count only the time in between.
void Seeker::Begin() {
  if (!level.progress.IsEventStart(event_))
    level.progress.Entry(event_).update({{"start", 1}, {"unmark", EmptyRecord()}, {"found", Value::array()}});
  level.achievements.PassingHoStart(place.name);
  if (!List()) return;
  if (is_scene_) {
    level.interface.TaskPanelShow(Lines());
    if (!seek_.list.title.empty()) level.interface.Find<SearchList>()->ShowTitle(seek_.list.title);
  } else {
    scene.Set(SMALL_LIST, {.visible = !seek_.list.pictures, .input = !seek_.list.pictures});
    level.interface.TaskMiniPanelShow(Lines(), place.name);
  }
}

void Seeker::Rest() {
  level.achievements.PassingHoStop(place.name);
  if (!List()) return;
  is_scene_ ? level.interface.TaskPanelHide() : level.interface.TaskMiniPanelHide();
  if (is_scene_ && seek_.list.pictures) level.interface.TaskPanelShowTextPanel(name_);
}

bool Seeker::IsListed(const Task& task) const {
  if (seek_.list.at_once == 0) return task.listed(level);
  const auto is_left = [this](const Task& one) {
    return one.listed(level) && !links_.at(one.name).done(level);
  };
  return is_left(task) && std::count_if(seek_.tasks.data(), &task, is_left) < seek_.list.at_once;
}

// Out of sight. What counts once it has been read is in sight as soon as its note can be opened.
bool Seeker::IsMarked(const Task& task) const {
  const Link& link = links_.at(task.name);
  const auto is_read = [&](const Lid& lid) {
    const Link& note = links_.at(lid.name);
    const bool holds_it = lid.object == task.object || std::ranges::count(task.behind, lid.name) > 0;
    const bool is_near = seek_.marks_covered ? note.free(level) || note.done(level) : IsUnlocked(lid.name);
    return task.by_itself && holds_it && is_near;
  };
  const bool is_in_sight = seek_.marks_covered ? link.free(level) : IsUnlocked(task.name);
  return !link.done(level) && !is_in_sight && std::ranges::none_of(seek_.lids, is_read);
}

// Those that are listed come first.
std::vector<HoTask> Seeker::Lines() const {
  std::vector<HoTask> lines, rest;
  for (const Task& task : seek_.tasks) {
    const int left = task.count - CountFinds(level, name_, "task", task.name);
    if (IsListed(task)) {
      lines.push_back({task.name, left, IsMarked(task), NextSteps(task.name)});
    } else {
      rest.push_back({task.name, left});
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
  if (link.possible(level)) return IsPairBegun() ? OtherHalf(link) : link.hint;
  for (const std::string& other : link.behind) {
    if (auto steps = NextSteps(other); !steps.empty()) return steps;
  }
  return {};
}

// Where two that do not belong together are refused, a half that waits for its partner makes every other hint useless.
bool Seeker::IsPairBegun() const {
  return seek_.halves.refuse && !chosen_.empty() && std::ranges::count(seek_.halves.odd, chosen_) == 0;
}

std::vector<HintStep> Seeker::OtherHalf(const Link& link) const {
  for (HintStep step : link.hint) {
    if (std::erase(step.objects, chosen_) > 0) return {step};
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
  const auto picture_of = [this](const std::string& task) { return "spr_" + name_ + "_taskpanel_" + task; };
  for (std::size_t i = slots_.size(); i < std::min<std::size_t>(seek_.list.at_once, seek_.tasks.size());
       ++i) {
    const Object& picture = scene.Get(picture_of(seek_.tasks[i].name));
    slots_.push_back({picture.x, picture.y});
  }
  std::size_t slot = 0;
  for (const Task& task : seek_.tasks) {
    const std::string picture = picture_of(task.name);
    if (!scene.Exists(picture)) continue;
    const bool shown = IsListed(task) && !links_.at(task.name).done(level);
    // Where all are listed, each keeps its place.
    const std::size_t now = !shown ? 0 : slots_.empty() ? 1 : ++slot;
    level.stage.Apply({Put(picture_of("block_" + task.name), {.alp = shown && IsMarked(task) ? 1 : 0})});
    const auto [known, is_new] = slot_of_.try_emplace(task.name, now);
    const std::size_t before = std::exchange(known->second, now);
    if (!is_new && before == now) continue;
    const double all = seek_.list.shrinks + seek_.list.moves_up;
    // In a close-up what was found is gone at once.
    if (is_new || (shown ? !slots_.empty() : !is_scene_)) {
      level.stage.Apply({shown ? Show(picture) : Hide(picture)});
    } else if (shown) {
      level.stage.PlayBeside({Animate(picture, Track::ALPHA, {{0, 0}, {all / 2, 1}})});
    } else {
      level.stage.PlayBeside({Scale(picture, 0, seek_.list.shrinks, Curve::LINEAR)});
    }
    if (!shown || slots_.empty()) continue;
    const Vec place = slots_[now - 1];
    if (is_new) {
      level.stage.Apply({Put(picture, {.x = place.x, .y = place.y})});
    } else {
      // The next one comes from behind the edge.
      const Object& moving = scene.Get(picture);
      const Vec from = before > 0 ? Vec{moving.x, moving.y} : place + (slots_[1] - slots_[0]);
      level.stage.PlayBeside(
          {Animate(picture, Track::XY, {{0, from}, {seek_.list.shrinks, from}, {all, place}})});
    }
  }
}

// Without a list the hint of the room points at what is next.
void Seeker::DrawCounter() {
  int left = 0;
  std::vector<HintStep> next;
  for (const Task& task : seek_.tasks) {
    if (links_.at(task.name).done(level)) continue;
    ++left;
    if (const auto steps = NextSteps(task.name); !steps.empty()) next.push_back(steps.front());
  }
  scene.Set(seek_.list.counter, {.literal = std::to_string(left)});
  HintRecord* hint = level.hints.Find(event_);
  if (!hint || next.empty()) return;
  // Any of them, until that is found.
  if (std::ranges::none_of(next, [&](const HintStep& step) { return step.objects == hinted_; }))
    hinted_ = next[level.engine.device.Random(0, int(next.size()) - 1)].objects;
  Names objects = hinted_;
  objects.resize(2);
  hint->type = HintRecord::Type::CLICK;
  hint->use_place = objects[0];
  hint->inv_obj = objects[1];
}

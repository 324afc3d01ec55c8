/*
 * Keeps how many finds each task of a search still needs, and works out what a hint can point at
 * now. The constructor runs the saved finds through the full task list, so that afterwards the
 * counts stand for what is still open. A hint takes from each open task the first step within
 * reach in the current zone, then picks one of these steps at random.
 */
#include "game/play/search.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"

namespace {

// Only what a click would reach: an object behind a closed lid is no help.
std::vector<HintTarget> InReach(const Input& input, const std::vector<std::string>& objects) {
  std::vector<HintTarget> targets;
  for (const std::string& object : objects) {
    const auto point = input.PointOn(object);
    if (point && input.ObjectAt(*point) == object) targets.push_back({object, *point});
  }
  return targets;
}

std::vector<HintTarget> NextStep(const Input& input, const HoTask& task, const std::string& zone) {
  for (const HintStep& step : task.hint) {
    if (step.zone != zone) continue;
    // One object in reach is enough: of a pair whose other half is covered, the hint shows only
    // the half that can be clicked.
    if (auto targets = InReach(input, step.objects); !targets.empty()) return targets;
  }
  return {};
}

}  // namespace

Search::Search(std::string place, std::vector<HoTask> tasks, const Value& entry)
    : place(std::move(place)), tasks_(std::move(tasks)) {
  const Value none = EmptyRecord();
  const auto unmark = entry.find("unmark");
  for (HoTask& task : tasks_) {
    // This can only take a mark away; a task that began without one stays so, whatever was saved.
    if (unmark != entry.end()) task.marked &= !Read(unmark->value(task.name, none), "done", false);
  }
  // Going through Find keeps the counts from falling below 0, and passes over saved names that the
  // task list does not have.
  for (const Value& find : entry.value("found", Value::array())) Find(Read(find, "task", ""));
}

std::string Search::TextKey(const HoTask& task) const {
  return "tsk_" + GetObjectName(place) + "_" + task.name;
}

int Search::Left() const {
  int left = 0;
  for (const HoTask& task : tasks_) left += task.count;
  return left;
}

HoTask* Search::FindTask(const std::string& task) {
  const auto found = std::ranges::find(tasks_, task, &HoTask::name);
  return found == tasks_.end() ? nullptr : &*found;
}

bool Search::Find(const std::string& name) {
  HoTask* task = FindTask(name);
  if (!task || task->count == 0) return false;
  --task->count;
  return true;
}

void Search::Mark(const std::string& name, bool marked) {
  if (HoTask* task = FindTask(name)) task->marked = marked;
}

std::vector<HintTarget> Search::GetHoHint(Level& level) const {
  const Input& input = level.engine.input;
  const std::string zone = level.navigation.GetCurrentSubRoom();
  // Grouped by task, so that the objects of a pair are shown together.
  std::vector<std::vector<HintTarget>> steps;
  for (const HoTask& task : tasks_) {
    if (task.count == 0) continue;
    if (auto step = NextStep(input, task, zone); !step.empty()) steps.push_back(std::move(step));
  }
  if (steps.empty())
    return zone.empty() ? std::vector<HintTarget>{}
                        : InReach(input, {"obj_int_frame_subroom_button_" + zone});
  return steps[level.engine.device.Random(0, int(steps.size()) - 1)];
}

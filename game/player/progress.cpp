/*
 * Reads and writes the progress records inside the saved state. Questions go through Find, which
 * adds nothing to the state, while Record, Common and Entry create what is missing. Entry and
 * SetTask announce the change through SaveSoon; whoever writes through Record, Common or SetTaskIn
 * has to call it separately.
 */
#include "game/player/progress.h"

#include <algorithm>

#include "game/level.h"

namespace {

constexpr const char* TASK = "task_current";

}  // namespace

Value& Progress::Record(const std::string& type) { return level_.kx_global["progress"][type]; }

const Value* Progress::Find(const std::string& type, const std::string& event) const {
  const Value* record = &level_.kx_global;
  for (const std::string_view name : {std::string_view("progress"), std::string_view(type)}) {
    const auto found = record->find(name);
    if (found == record->end() || !found->is_object()) return nullptr;
    record = &*found;
  }
  // A record is a list of hundreds, and every condition of every row asks after each step.
  const auto& entries = record->get_ref<const Value::object_t&>();
  // The guess is shared by all lines, so the name at that position is checked before it is used.
  // An event that was not found keeps the old size as its position and is searched for again once
  // the record has grown past it.
  std::size_t& position = positions_[event];
  if (position >= entries.size() || entries.data()[position].first != event)
    position = entries.find(event) - entries.begin();
  return position < entries.size() ? &entries.data()[position].second : nullptr;
}

Value& Progress::Entry(const std::string& event) {
  Value& entry = Record()[event];
  if (!entry.is_object()) entry = {{"done", 0}, {"start", 0}};
  // Runs before the caller writes through the returned reference, so an on_change that saved at
  // once would miss that write.
  SaveSoon();
  return entry;
}

const Value* Progress::Saved(const std::string& event, const std::string& field) const {
  const Value* entry = Find(current, event);
  return entry && entry->contains(field) ? &entry->at(field) : nullptr;
}

void Progress::SetEventDone(const std::string& event) {
  Entry(event)["done"] = 1;
  // Called after the flag is set, so that a listener which asks IsEventDone gets true. A repeated
  // call reports the event again.
  if (on_done) on_done(event);
}

bool Progress::AllDone(const std::vector<std::string>& events) const {
  return std::ranges::all_of(events, [this](const std::string& event) { return IsEventDone(event); });
}

void Progress::SetEventStart(const std::string& event) { Entry(event)["start"] = 1; }

bool Progress::IsEventStart(const std::string& event) const { return Saved(event, "start", false); }

std::string Progress::Chapter() const { return Saved("common", "chapter", level_.plan.name); }

std::string Progress::Task() const { return Saved("common", TASK, ""); }

void Progress::SetTask(const std::string& task) {
  SetTaskIn(current, task);
  SaveSoon();
}

void Progress::SaveSoon() {
  ++version_;
  if (on_change) on_change();
}

// --- Any line

bool Progress::IsDoneIn(const std::string& type, const std::string& event) const {
  const Value* entry = Find(type, event);
  return entry && Read(*entry, "done", false);
}

void Progress::SetTaskIn(const std::string& type, const std::string& task) { Common(type)[TASK] = task; }

bool Progress::CommonFlag(const std::string& type, const char* flag) const {
  const Value* common = Find(type, "common");
  return common && Read(*common, flag, false);
}

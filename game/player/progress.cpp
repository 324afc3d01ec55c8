#include "game/player/progress.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/phone/analytics.h"
#include "game/play/input_lock.h"
#include "game/player/profiles.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* SAVE_TIMER = "tmr_save";
constexpr double SAVE_DELAY = 0.1;  // gathers the changes of one step

}  // namespace

Value& Progress::Record() { return level_.kx_global["progress"][current]; }

const Value* Progress::Find(const std::string& type, const std::string& event) const {
  const Value* record = &level_.kx_global;
  for (const std::string_view name : {std::string_view("progress"), std::string_view(type)}) {
    const auto found = record->find(name);
    if (found == record->end() || !found->is_object()) return nullptr;
    record = &*found;
  }
  // A record is a list of hundreds, and every condition of every row asks after each step.
  const auto& entries = record->get_ref<const Value::object_t&>();
  std::size_t& position = positions_[event];
  if (position >= entries.size() || entries.data()[position].first != event)
    position = entries.find(event) - entries.begin();
  return position < entries.size() ? &entries.data()[position].second : nullptr;
}

Value& Progress::Entry(const std::string& event) {
  Value& entry = Record()[event];
  if (!entry.is_object()) entry = {{"done", 0}, {"start", 0}};
  SaveSoon();
  return entry;
}

void Progress::SetEventDone(const std::string& event) {
  Entry(event)["done"] = 1;
  level_.analytics.EventDone(event);
}

bool Progress::IsEventDone(const std::string& event) const {
  const Value* entry = Find(current, event);
  return entry && Read(*entry, "done", false);
}

bool Progress::AllDone(const std::vector<std::string>& events) const {
  return std::ranges::all_of(events, [this](const std::string& event) { return IsEventDone(event); });
}

void Progress::SetEventStart(const std::string& event) { Entry(event)["start"] = 1; }

bool Progress::IsEventStart(const std::string& event) const {
  const Value* entry = Find(current, event);
  return entry && Read(*entry, "start", false);
}

void Progress::Save() {
  if (!autosave_) return;
  level_.profiles.SaveInterfaceTimers();
  level_.engine.store.SaveAll();
  if (level_.scene.Exists(SAVE_TIMER)) level_.scene.Delete(SAVE_TIMER);
}

void Progress::SaveSoon() {
  ++version_;
  SaveWhenFree();
}

void Progress::SaveWhenFree() {
  if (!autosave_ || level_.scene.Exists(SAVE_TIMER)) return;
  const auto save = [this] { level_.input_lock.IsLocked() ? SaveWhenFree() : Save(); };
  level_.delays.DelayFunc(SAVE_DELAY, save, "", SAVE_TIMER);
}

std::string Progress::Chapter() const {
  const Value* common = Find(current, "common");
  return common ? Read(*common, "chapter", level_.plan.name) : level_.plan.name;
}

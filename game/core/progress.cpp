/*
 * Keeps two flags for each event, "start" and "done", in kx_global below "progress" and the
 * current record; setting creates what is absent, while asking goes through FindEntry and creates
 * nothing.
 */
#include "game/core/progress.h"

#include "game/framework/level.h"

namespace {

// Null as soon as one level is absent.
const Value* FindEntry(const Value& global, const std::string& type, const std::string& event) {
  const auto progress = global.find("progress");
  if (progress == global.end()) return nullptr;
  const auto record = progress->find(type);
  if (record == progress->end()) return nullptr;
  const auto entry = record->find(event);
  return entry == record->end() ? nullptr : &*entry;
}

}  // namespace

Value& Progress::Record() { return level_.kx_global["progress"][current]; }

Value& Progress::Entry(const std::string& event) {
  Value& entry = Record()[event];
  // Covers the new, still null entry as well. An existing object is kept, so setting "done" leaves
  // "start" as it was.
  if (!entry.is_object()) entry = {{"done", 0}, {"start", 0}};
  return entry;
}

void Progress::SetEventDone(const std::string& event) { Entry(event)["done"] = 1; }

bool Progress::IsEventDone(const std::string& event) const {
  const Value* entry = FindEntry(level_.kx_global, current, event);
  return entry && Read(*entry, "done", false);
}

void Progress::SetEventStart(const std::string& event) { Entry(event)["start"] = 1; }

bool Progress::IsEventStart(const std::string& event) const {
  const Value* entry = FindEntry(level_.kx_global, current, event);
  return entry && Read(*entry, "start", false);
}

#include "game/content/planned_module.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"

PlannedModule::PlannedModule(Level& level, const std::string& name, Rows (*rows)())
    : Module(level, name), rows_(rows), place_(level.director.AddPlace(name, name)) {}

ModulePlan Plan(const std::string& name, Rows (*rows)()) {
  return {name, [rows](Level& level, const std::string& module) {
            return std::make_unique<PlannedModule>(level, module, rows);
          }};
}

void PlannedModule::Init() {
  place_.Install(rows_());
  if (GetObjectPrefix(name) != "rm") return;
  if (std::ranges::count(level.director.ambiences, &place_, &Director::Noise::place) == 0) {
    place_.Install({Ambience{"aud_" + place_.prefix + "_env"}});
  }
  // Unless a row has it: an arrival that counts only once it has played.
  const std::string event = "opn_" + place_.prefix;
  if (std::ranges::count(place_.events(), event) > 0) return;
  first_visit_ = event;
  place_.Mention(Mention::Kind::STEP, event);
}

void PlannedModule::PreOpen() {
  if (!first_visit_.empty() && !level.progress.IsEventDone(first_visit_)) level.director.Finish(first_visit_);
  place_.Tell(Place::Moment::PRE_OPEN);
}

bool PlannedModule::UseItem(const std::string& item) {
  const Place* front = level.director.Front();
  return front && front->module == name && front->UseItem(item);
}

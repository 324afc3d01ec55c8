#include "game/tools/choices.h"

#include "game/level.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"
#include "game/tools/stepping.h"

Choices RoomsToEnter(Level& level) {
  Choices rooms;
  for (const ModulePlan& module : level.plan.modules) {
    if (!level.FindModule(module.name)) continue;  // only in another edition
    rooms.push_back({module.name, [&level, name = module.name] { level.navigation.GotoRoom(name); }});
  }
  return rooms;
}

Choices StepsToReach(Level& level, Stepping& stepping) {
  Choices steps;
  for (std::size_t i = 0; const std::string* event = stepping.EventAt(i); ++i)
    steps.push_back({*event, [&stepping, i] { stepping.GoTo(i); }, level.progress.IsEventDone(*event)});
  return steps;
}

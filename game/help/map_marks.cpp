#include "game/help/map_marks.h"

#include "game/help/hints.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/player/progress.h"

std::map<std::string, RoomMarks> FindMapMarks(const Level& level) {
  // Only the custom mode can do without.
  const bool tasks = level.modes.GetGameMode() != Modes::CUSTOM || level.modes.Has("tasks");

  std::map<std::string, RoomMarks> rooms;
  for (const ProgressRow& row : level.plan.progress) {
    if (level.progress.IsEventDone(row.event)) continue;
    if (row.event.starts_with("get_collect2_obj_")) rooms[GetObjectName(row.room)].collect = true;
    const HintRecord* step = level.hints.Find(row.event);
    const bool is_search = step && step->zz.starts_with("ho_");
    // That is a task of the room beyond, which nobody has seen yet.
    const bool leads_on = row.event.starts_with("opn_") && level.FindModule("rm_" + GetObjectName(row.event));
    if (tasks && step && !is_search && !leads_on && step->room.starts_with("rm_") && step->IsPossible())
      rooms[GetObjectName(step->room)].task = true;
  }
  return rooms;
}

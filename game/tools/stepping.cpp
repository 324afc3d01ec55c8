#include "game/tools/stepping.h"

#include <algorithm>
#include <ranges>

#include "game/content/director.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/player/collectibles.h"
#include "game/player/progress.h"

std::size_t Stepping::ProgressFind() const {
  const auto& events = level_.plan.progress;
  const auto next = std::ranges::find_if(
      events, [this](const ProgressRow& row) { return !level_.progress.IsEventDone(row.event); });
  return next == events.end() && !events.empty() ? events.size() - 1 : next - events.begin();
}

const std::string* Stepping::EventAt(std::size_t position) const {
  return position < level_.plan.progress.size() ? &level_.plan.progress[position].event : nullptr;
}

bool Stepping::IsAllDone() const {
  return std::ranges::all_of(level_.plan.progress, [this](const ProgressRow& row) {
    return level_.progress.IsEventDone(row.event);
  });
}

void Stepping::Complete(const std::string& event) { Complete(std::vector{event}); }

void Stepping::Complete(const std::vector<std::string>& events) {
  executing_ = true;
  for (const std::string& event : events) {
    if (!level_.progress.IsEventDone(event)) level_.director.Finish(event);
  }
  executing_ = false;
  if (const std::string room = RoomToGoTo(); !room.empty()) level_.navigation.GotoRoom(room);
}

void Stepping::Step() {
  if (const std::string* event = EventAt(ProgressFind()); event && !IsAllDone()) Complete(*event);
}

void Stepping::ProgressExecute(std::size_t first, std::size_t last) {
  if (first > last + 1) return Undo(last + 1, first);
  std::vector<std::string> events;
  for (std::size_t i = first; i <= last && EventAt(i); ++i) events.push_back(*EventAt(i));
  Complete(events);
}

// That of the next step. A step that lies nowhere, or in a room that is still to be opened, begins where the one before
// it was taken.
std::string Stepping::RoomOfNextStep() const {
  // What was left out on the way is no reason to turn back.
  std::size_t next = ProgressFind();
  while (EventAt(next + 1) &&
         (level_.progress.IsEventDone(*EventAt(next)) || !level_.hints.Find(*EventAt(next))))
    ++next;
  for (std::size_t i = next + 1; i-- > 0;) {
    const HintRecord* step = level_.hints.Find(*EventAt(i));
    const bool is_room = step && GetObjectPrefix(step->room) == "rm";
    if (is_room && level_.progress.IsEventDone("opn_" + GetObjectName(step->room))) return step->room;
  }
  return level_.plan.start_room;
}

// A story that is over ends once more for whoever comes to where it did.
std::string Stepping::PlaceOfEnding() const {
  for (const ProgressRow& row : std::views::reverse(level_.plan.progress)) {
    const HintRecord* step = level_.hints.Find(row.event);
    if (!step && Collectible::Of(row.event)) continue;
    if (!step || !level_.progress.IsEventDone(row.event)) return "";
    return level_.FindModule(step->zz) ? step->zz : step->room;
  }
  return "";
}

std::string Stepping::RoomToGoTo() const {
  const std::string ending = PlaceOfEnding();
  if (!ending.empty()) return ending == level_.room.GetCurrent() ? "" : ending;
  const std::string room = RoomOfNextStep();
  return level_.director.CanTravelTo(room) ? "" : room;
}

void Stepping::InsertFastExecuterFunc(const std::string& event) {
  InsertFastExecuter = false;
  const auto& events = level_.plan.progress;
  const auto found = std::ranges::find(events, event, &ProgressRow::event);
  if (found == events.end() || IsAllDone()) return;
  const std::size_t position = found - events.begin(), next = ProgressFind();
  // The first event has none before it that could be the last one done.
  position == 0 ? Undo(0, next) : ProgressExecute(next, position - 1);
}

// --- Backwards

// What a place keeps of itself in the entry, such as the finds of a search, begins anew, too.
void Stepping::Undo(std::size_t first, std::size_t last) {
  for (std::size_t i = first; i <= last && EventAt(i); ++i)
    level_.progress.Entry(*EventAt(i)) = {{"done", 0}, {"start", 0}};
  StartAgain();
}

void Stepping::StartAgain() {
  const std::string& type = level_.plan.progress_type;
  level_.director.Refresh();
  const std::string here = level_.room.GetCurrent();
  // Whoever had not been here by then could not get out.
  const bool was_here =
      GetObjectPrefix(here) == "rm" && level_.progress.IsEventDone("opn_" + GetObjectName(here));
  if (!was_here || !RoomToGoTo().empty()) level_.progress.Common()["currentroom"] = RoomOfNextStep();
  if (type != "std" && type != "ext") return;
  // Nothing may go on in the places that are about to vanish: it would count for the new ones.
  level_.scene.PauseLevel(true);
  level_.game.LevelSwitch(level_.plan.name);
}

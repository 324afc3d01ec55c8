#include "game/tools/stepping.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/game.h"
#include "game/level.h"
#include "game/names.h"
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

void Stepping::Complete(const std::string& event) {
  const bool outer = std::exchange(executing_, true);
  level_.director.Finish(event);
  executing_ = outer;
  if (on_complete) on_complete(event);
}

void Stepping::Step() {
  if (const std::string* event = EventAt(ProgressFind()); event && !IsAllDone()) Complete(*event);
}

void Stepping::ProgressExecute(std::size_t first, std::size_t last) {
  if (first > last + 1) return Undo(last + 1, first);
  for (std::size_t i = first; i <= last && EventAt(i); ++i) {
    if (!level_.progress.IsEventDone(*EventAt(i))) Complete(*EventAt(i));
  }
}

void Stepping::InsertFastExecuterFunc(const std::string& event) {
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
  if (type != "std" && type != "ext") return;
  // Whoever has not been in a room by then could not get out of it.
  Value& room = level_.progress.Common()["currentroom"];
  if (!room.is_string() || !level_.progress.IsEventDone("opn_" + GetObjectName(room.get<std::string>())))
    room = level_.plan.start_room;
  // Nothing may go on in the places that are about to vanish: it would count for the new ones.
  level_.scene.PauseLevel(true);
  level_.game.LevelSwitch(level_.plan.name);
}

#include "game/tools/stepping.h"

#include <algorithm>
#include <ranges>

#include "game/content/director.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/analytics.h"
#include "game/places/afar.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/collecting.h"
#include "game/player/collectibles.h"
#include "game/player/progress.h"
#include "game/tools/looks.h"
#include "game/tools/panel.h"

namespace {

constexpr const char* OFFER = "txt_cheater_restart";

}  // namespace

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
  // A film may lose its picture with the step that it tells, and would never end.
  level_.interface.HideInt(FilmScreen::NAME);
  executing_ = true;
  level_.analytics.rests = !reports_;
  for (const std::string& event : events) {
    if (level_.progress.IsEventDone(event)) continue;
    Collectible::Of(event) ? TakeCollectible(level_, event) : level_.director.Finish(event);
  }
  level_.analytics.rests = false;
  executing_ = false;
  ShowZonesFromAfar(level_, level_.room.GetCurrent());
  const std::string place = PlaceToGoTo();
  // A talk that has begun, or is about to, would go on over all that has changed.
  if (RestartsAtOnce() && level_.stage.IsBusy() && (events.size() > 1 || !place.empty())) {
    if (!place.empty()) level_.progress.Common()["currentroom"] = place;
    Restart();
  } else if (!place.empty()) {
    level_.navigation.GotoRoom(place);
  }
}

void Stepping::Step() {
  if (const std::string* event = EventAt(ProgressFind()); event && !IsAllDone()) Complete(*event);
}

void Stepping::GoTo(std::size_t last) { GoOnFrom(last + 1); }

void Stepping::GoOnFrom(std::size_t next) {
  const std::size_t now = ProgressFind();
  if (next < now) return Undo(next, now);
  std::vector<std::string> events;
  for (std::size_t i = 0; i < next; ++i) events.push_back(*EventAt(i));
  Complete(events);
}

// Where the next step is taken. One that lies nowhere, or in a room that is still to be opened, begins where the one
// before it was taken.
std::string Stepping::PlaceOfNextStep() const {
  // What was left out on the way is no reason to turn back.
  std::size_t next = ProgressFind();
  while (EventAt(next + 1) &&
         (level_.progress.IsEventDone(*EventAt(next)) || !level_.hints.Find(*EventAt(next))))
    ++next;
  // The story itself brings the player to some places: there is no way, or it closes behind him.
  const auto is_shut = [this](const std::string& module) {
    return level_.FindModule(module) &&
           std::ranges::none_of(level_.director.ways, [&](const Director::Way& way) {
             return way.to == module && way.open(level_);
           });
  };
  if (const HintRecord* step = level_.hints.Find(*EventAt(next))) {
    if (is_shut(step->zz)) return step->zz;
    const bool was_there = level_.progress.IsEventDone("opn_" + GetObjectName(step->room));
    // The only open way into a new room may lead back, from one that lies beyond it.
    const std::string opened = "rm_" + GetObjectName(*EventAt(next));
    if (!was_there && EventAt(next)->starts_with("opn_") && level_.FindModule(opened)) return opened;
    if (!was_there && is_shut(step->room)) return step->room;
  }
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

std::string Stepping::PlaceToGoTo() const {
  const std::string ending = PlaceOfEnding(), place = ending.empty() ? PlaceOfNextStep() : ending;
  const bool finds_it = ending.empty() && level_.director.CanTravelTo(place);
  return finds_it || place == level_.room.GetCurrent() ? "" : place;
}

void Stepping::InsertFastExecuterFunc(const std::string& event) {
  InsertFastExecuter = false;
  const auto& events = level_.plan.progress;
  const auto found = std::ranges::find(events, event, &ProgressRow::event);
  if (found == events.end() || IsAllDone()) return;
  GoOnFrom(found - events.begin());
}

// --- Backwards

// What a place keeps of itself in the entry, such as the finds of a search, begins anew, too.
void Stepping::Undo(std::size_t first, std::size_t last) {
  for (std::size_t i = first; i <= last; ++i) {
    if (level_.progress.IsEventDone(*EventAt(i)))
      level_.progress.Entry(*EventAt(i)) = {{"done", 0}, {"start", 0}};
  }
  StartAgain();
}

void Stepping::StartAgain() {
  level_.director.Refresh();
  const std::string here = level_.room.GetCurrent();
  // Whoever had not been here by then could not get out.
  const bool was_here =
      GetObjectPrefix(here) == "rm" && level_.progress.IsEventDone("opn_" + GetObjectName(here));
  if (!was_here || !PlaceToGoTo().empty()) level_.progress.Common()["currentroom"] = PlaceOfNextStep();
  Restart();
}

bool Stepping::RestartsAtOnce() const {
  return level_.plan.progress_type == "std" || level_.plan.progress_type == "ext";
}

void Stepping::Restart() {
  // Nothing may go on in the places that are about to vanish: it would count for the new ones.
  level_.scene.PauseLevel(true);
  RestartsAtOnce() ? level_.game.LevelSwitch(level_.plan.name) : OfferStart();
}

void Stepping::OfferStart() {
  Scene& scene = level_.scene;
  Looks::Write(scene, OFFER, Scene::INTERFACE, "The story went back. Click to start it again from there.",
               {.x = 512,
                .y = 240,  // above the sound helper
                .z = DevPanel::ABOVE_WINDOWS - 1,
                .input = true,
                .area = Rect{-1500, -1000, 3000, 2000},
                .size = 30,
                .outline = 4});
  scene.Bind(OFFER, On::PRESS, [this] { level_.game.LevelSwitch(level_.plan.name); });
}

#include "game/content/director.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/files.h"
#include "game/content/place.h"
#include "game/content/steps.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/module.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/telling/audio.h"
#include "game/tools/hooks.h"

namespace {

constexpr const char* CLOCK = "obj_director";

bool IsRoom(const std::string& place) { return GetObjectPrefix(place) == "rm"; }

}  // namespace

Director::Director(Level& level) : level_(level) {}
Director::~Director() = default;

// --- Places

Place& Director::AddPlace(const std::string& module, const std::string& name, Place* outer) {
  return *places_.emplace_back(std::make_unique<Place>(level_, module, name, outer));
}

Place* Director::Find(const std::string& name) const {
  const auto found = std::ranges::find_if(places_, [&](const auto& place) { return place->name == name; });
  return found == places_.end() ? nullptr : found->get();
}

Place* Director::Front() const { return Find(level_.navigation.PlaceInFront()); }

void Director::OpenZone(const std::string& zone) {
  const Place* place = Find(zone);
  level_.navigation.GotoSubRoom(zone, place ? place->zoom : Zoom());
}

void Director::Load() {
  // A scene or a mini-game belongs to the room that has its gate.
  for (const Way& way : ways) {
    Place* to = Find(way.to);
    if (!to || IsRoom(way.to) || to->from) continue;
    to->from = way.from;
    to->gate = way.gate;
    to->open = way.open;
    std::string& exitroom = level_.FindModule(way.to)->exitroom;
    if (exitroom.empty()) exitroom = way.from->module;
  }
  for (const auto& place : places_) place->Load();
  loaded_ = true;
  Refresh();
  if (IsRevisit(level_)) return;
  level_.scene.Create(CLOCK, Kind::GROUP, Scene::LEVEL);
  level_.scene.EveryFrame(CLOCK, [this](double) { EveryFrame(); });
}

// --- The story

void Director::Finish(const std::string& event) {
  level_.progress.SetEventDone(event);
  level_.events.CallEventHandler(event);
  Refresh();
  CheaterEventDone(level_, event);
}

void Director::CloseWhatIsOver() {
  const Place* front = Front();
  if (front && front->over(level_) && !level_.notes.IsReading()) level_.stage.Play({CloseZone()});
}

bool Director::HasAllPieces(const std::string& item) const {
  const auto found = items.find(item);
  return found == items.end() || level_.progress.AllDone(found->second.pieces);
}

void Director::Take(const std::string& event) {
  const auto taking = takings.find(event);
  if (taking != takings.end() && !level_.progress.IsEventDone(event)) taking->second.take();
}

void Director::TakeAtCost(const std::string& event) {
  const auto taking = takings.find(event);
  if (taking != takings.end() && !level_.progress.IsEventDone(event) && taking->second.pay())
    taking->second.take();
}

std::vector<Director::Finale> Director::FinalesOf(const std::string& event) const {
  std::vector<Finale> due;
  const auto is_done = [&](const std::string& one) {
    return one == event || level_.progress.IsEventDone(one);
  };
  std::ranges::copy_if(finales, std::back_inserter(due), [&](const Finale& finale) {
    return std::ranges::count(finale.events, event) > 0 && std::ranges::all_of(finale.events, is_done);
  });
  return due;
}

void Director::Refresh() {
  if (!loaded_ || std::exchange(refreshing_, true)) return;
  FindRoomsInReach();
  for (const auto& place : places_) place->Refresh();
  PlayAmbiences();
  seen_version_ = level_.progress.Version();
  may_be_due_ = true;
  refreshing_ = false;
}

void Director::EveryFrame() {
  if (seen_version_ != level_.progress.Version()) Refresh();
  if (!may_be_due_ || level_.stage.IsBusy() || !level_.overlays.IsClear()) return;
  Place* front = Front();
  may_be_due_ = front && front->BeginWhatIsDue();
}

// --- What follows from it

bool Director::CanTravelTo(const std::string& room) const {
  return in_reach_.contains(room) && level_.progress.IsEventDone("opn_" + GetObjectName(room));
}

void Director::FindRoomsInReach() {
  // A room of the menu that is visited from the story, such as the awards, changes nothing.
  const Place* here = Find(level_.room.GetCurrent());
  if (!here) return;
  std::vector<std::string> reached = {here->name};
  for (std::size_t i = 0; i < reached.size(); ++i) {
    for (const Way& way : ways) {
      const bool leads_on = way.from->module == reached[i] && std::ranges::count(reached, way.to) == 0;
      if (leads_on && way.open(level_)) reached.push_back(way.to);
    }
  }
  in_reach_ = {reached.begin(), reached.end()};
  for (const auto& place : places_) {
    if (!IsRoom(place->name)) continue;
    const bool locked = !in_reach_.contains(place->name) || (place.get() != here && place->map_lock(level_));
    level_.interface.LockMapRoom(place->prefix, locked);
  }
}

// Where no row says what is heard, and on the way there, the last ambience goes on.
void Director::PlayAmbiences() {
  std::optional<std::vector<std::string>> paths;
  for (const Noise& noise : ambiences) {
    if (!noise.place->IsShown()) continue;
    if (!paths) paths.emplace();
    if (noise.when(level_)) paths->push_back(SoundPath(level_, noise.sound));
  }
  if (std::exchange(heard_, paths) != paths && paths) level_.audio.EnvPlay(*paths);
}

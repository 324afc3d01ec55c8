#include "game/content/room_plan.h"

#include "game/core/audio.h"
#include "game/core/notes.h"
#include "game/core/progress.h"
#include "game/framework/events.h"
#include "game/framework/level.h"
#include "game/framework/room.h"

PlannedRoom::PlannedRoom(Level& level, const RoomPlan& plan)
    : PlannedModule(level, "rm_" + plan.name), plan_(plan) {}

ModulePlan MakeRoom(const RoomPlan& plan) {
  return {"rm_" + plan.name,
          [&plan](Level& level, const std::string&) { return std::make_unique<PlannedRoom>(level, plan); }};
}

PlannedModule::Place PlannedRoom::PlaceOf(const Zone& zone) const {
  return {zone.name, "zz_" + zone.name, "gzz_" + plan_.name + "_" + zone.name, !zone.stays};
}

void PlannedRoom::Init() {
  const Place here{.prefix = plan_.name};
  for (const Get& get : plan_.gets) InitGet(get, here);
  for (const Use& use : plan_.uses) InitUse(use, here);
  for (const Click& click : plan_.clicks) InitClick(click, here);
  for (const Zone& zone : plan_.zones) InitZone(zone);
}

void PlannedRoom::InitZone(const Zone& zone) {
  const Place place = PlaceOf(zone);
  level.room.Define(place.view);
  ZoneCallbacks& callbacks = level.subroom.Define(place.view);
  callbacks.Open = [this, &zone] { level.stage.Run(zone.open); };
  callbacks.PreClose = [this, &zone] { level.stage.Run(zone.close); };

  auto& events = room_events[place.view];
  for (const Get& get : zone.gets) InitGet(get, place), events.push_back(EventOf(get));
  for (const Use& use : zone.uses) InitUse(use, place), events.push_back(EventOf(use));
  for (const Click& click : zone.clicks) InitClick(click, place), events.push_back(click.event);

  std::vector<std::string> notes;
  for (const std::string& note : zone.notes) {
    const std::string small = "spr_" + zone.name + "_" + note;
    level.scene.Bind(small, On::PRESS, [this, small] { level.notes.NoteScale(true, small); });
    level.scene.Bind(small + "_big", On::PRESS, [this, small] { level.notes.NoteScale(false, small); });
    notes.push_back(small);
  }
  callbacks.Close = [this, notes] {
    for (const std::string& note : notes) level.notes.NoteScaleClose(note);
  };
}

void PlannedRoom::PreOpen() {
  const std::string event = "opn_" + plan_.name;
  if (!level.progress.IsEventDone(event)) level.progress.SetEventDone(event);
  level.events.CallEventHandler(event);
}

void PlannedRoom::Open() {
  if (!plan_.ambience.empty()) level.audio.PlayAudio("env", "common/audio/" + plan_.ambience, true);
  const std::string event = "opn_" + plan_.name;
  if (!level.progress.IsEventStart(event)) {
    level.progress.SetEventStart(event);
    level.stage.Run(plan_.first);
  }
  level.stage.Run(plan_.open);
}

void PlannedRoom::PreClose() {
  if (!plan_.ambience.empty()) level.audio.StopAudio("env", "common/audio/" + plan_.ambience, 0.3);
}

void PlannedRoom::VisitSteps(const std::function<void(const Steps&)>& visit) const {
  PlannedModule::VisitSteps(visit);
  visit(plan_.first);
  visit(plan_.open);
  for (const Zone& zone : plan_.zones) {
    visit(zone.open);
    visit(zone.close);
  }
}

#include "game/content/room_plan.h"

#include "game/help/hints.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/telling/conversations.h"
#include "game/telling/cut_scenes.h"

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
  for (const Film& film : plan_.films) {
    level.hints.Add(film.event, {.type = HintRecord::Type::SEE, .room = name});
    Subscribe(film.event, here, {}, film.room, film.room);
  }
  for (const Meeting& meeting : plan_.meetings) InitMeeting(meeting);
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

void PlannedRoom::InitMeeting(const Meeting& meeting) {
  const std::string event = EventOf(meeting);
  const Place here{.prefix = plan_.name};
  Subscribe(event, here, {}, meeting.room, meeting.room);
  const auto type = meeting.object.empty() ? HintRecord::Type::SEE : HintRecord::Type::CLICK;
  level.hints.Add(event, {.type = type, .room = name, .use_place = meeting.object});
  if (meeting.object.empty()) return;
  level.scene.Bind(meeting.object, On::PRESS, [this, &meeting, event] {
    if (IsDue(event, meeting.needs)) Meet(meeting);
  });
  level.events.AddSubscriber(
      event, [this, &meeting] { level.scene.Delete(meeting.object); }, name);
}

// --- Films and conversations

std::string PlannedRoom::EventOf(const Meeting& meeting) {
  return meeting.event.empty() ? "dlg_" + meeting.name : meeting.event;
}

bool PlannedRoom::IsDue(const std::string& event, const std::vector<std::string>& needs) const {
  return !is_telling_ && !level.progress.IsEventDone(event) && level.progress.AllDone(needs);
}

void PlannedRoom::StepDone(const Place&) { PlayWhatIsDue(); }

// One at a time: the end of each asks again. What was interrupted by leaving the game begins anew.
void PlannedRoom::PlayWhatIsDue() {
  if (level.room.GetCurrent() != name) return;
  for (const Film& film : plan_.films) {
    if (IsDue(film.event, film.needs)) return Play(film);
  }
  for (const Meeting& meeting : plan_.meetings) {
    if (meeting.object.empty() && IsDue(EventOf(meeting), meeting.needs)) return Meet(meeting);
  }
}

void PlannedRoom::Play(const Film& film) {
  const std::string own = "vid_" + plan_.name + "_" + GetObjectName(film.event);
  level.cut_scenes.Play(film.video.empty() ? own : film.video, {{film.sound}}, Tell(film.event, film.after));
}

void PlannedRoom::Meet(const Meeting& meeting) {
  const std::string event = EventOf(meeting);
  Conversation conversation{.name = meeting.name,
                            .event = event,
                            .figure = meeting.figure.empty() ? meeting.object : meeting.figure};
  for (const auto& [act, steps] : meeting.acts) {
    conversation.acts[act] = [this, &steps = steps](Action done) { level.stage.RunLocked(steps, done); };
  }
  conversation.end = Tell(event, meeting.after);
  level.conversations.DialogCharacterStart(std::move(conversation));
}

Action PlannedRoom::Tell(const std::string& event, const Steps& after) {
  is_telling_ = true;
  return [this, event, &after] {
    is_telling_ = false;
    Finish(event, after, {.prefix = plan_.name});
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
  PlayWhatIsDue();
}

void PlannedRoom::PreClose() {
  if (!plan_.ambience.empty()) level.audio.StopAudio("env", "common/audio/" + plan_.ambience, 0.3);
}

void PlannedRoom::VisitSteps(const std::function<void(const Steps&)>& visit) const {
  PlannedModule::VisitSteps(visit);
  visit(plan_.first);
  visit(plan_.open);
  for (const Film& film : plan_.films) visit(film.room), visit(film.after);
  for (const Meeting& meeting : plan_.meetings) {
    visit(meeting.room);
    visit(meeting.after);
    for (const auto& [act, steps] : meeting.acts) visit(steps);
  }
  for (const Zone& zone : plan_.zones) {
    visit(zone.open);
    visit(zone.close);
  }
}

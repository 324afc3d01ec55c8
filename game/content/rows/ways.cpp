// The rows for places and the ways between them.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows.h"
#include "game/content/rows/shared.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/phone/exit_lights.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/replay.h"

namespace {

constexpr ButtonPlace UNFRAMED_BUTTON{168, -243};

Condition Finished(const std::string& name) {
  return Condition([name](Level& level) {
    const Place* place = level.director.Find(name);
    return place && place->IsFinished();
  });
}

void OpenGate(Place& place, const std::string& gate, const Condition& open, const Condition& seen,
              Action enter) {
  place.Mention(open);
  place.Claim(gate, open, std::move(enter), "");
  // A shut gate loses its sparkles. One with a picture is transparent until the pointer lights it.
  place.Watch(seen, [&scene = place.level.scene, gate](bool is_seen) {
    if (scene.Exists(gate) && scene.Get(gate).picture.empty()) scene.Set(gate, {.alp = is_seen ? 1 : 0});
  });
}

// An item that is dropped on the gate of a close-up leads in when it is of use there, or has been.
void LetInWithItem(Place& outer, const std::string& inner, const std::string& gate, const Condition& open,
                   const Action& enter) {
  Level& level = outer.level;
  const auto uses = [=, &outer, &level](const std::string& item) {
    std::vector<std::string> inside;
    if (!level.director.items.contains(item) || !outer.IsDroppedOn(gate)) return inside;
    std::ranges::copy_if(level.director.items.at(item).uses, std::back_inserter(inside),
                         [&](const std::string& event) { return level.hints.Find(event)->zz == inner; });
    return inside;
  };
  outer.OnDrop([=, &level](const std::string& item) {
    const auto leads_in = [&](const std::string& event) {
      return level.progress.IsEventDone(event) || level.hints.Find(event)->IsPossible() ||
             level.director.items.at(item).entering.at(event)(level);
    };
    if (!open(level) || std::ranges::none_of(uses(item), leads_in)) return false;
    enter();
    return true;
  });
}

// The first visit of a room is a step of the story; the hint shows an open way that leads there. Of several that is one
// which the player can get to: the way back from what lies beyond the room is open long before.
void HintAtWay(Place& place, const std::string& room, const std::string& gate, const Condition& open) {
  const std::string event = "opn_" + GetObjectName(room);
  const auto leads_on = [open, &place] { return open(place.level) && place.CanBeReached(); };
  place.OnRefresh([=, &place, &level = place.level] {
    if (level.progress.IsEventDone(event) || !open(level)) return;
    const HintRecord* known = level.hints.Find(event);
    if (known && (known->IsPossible() || !leads_on())) return;
    level.hints.Add(event, {.room = place.from ? place.from->module : place.module,
                            .zz = place.from ? place.name : "",
                            .zz_gate = place.gate,
                            .use_place = gate,
                            .possible = leads_on});
  });
}

// A zone or a panel. It closes when nothing is left to do in it, and what was due has played.
Place& AddInner(Place& owner, const std::string& name, Place* outer) {
  Level& level = owner.level;
  Place& place = level.director.AddPlace(owner.module, name, outer);
  owner.Mention(Mention::Kind::OBJECT, place.Root());
  level.room.Define(place.Root());
  ZoneCallbacks& callbacks = level.zones.Define(name);
  callbacks.PreOpen = [&place] { place.Tell(Place::Moment::PRE_OPEN); };
  callbacks.Open = [&place] { place.Tell(Place::Moment::OPEN); };
  callbacks.PreClose = [&place] { place.Tell(Place::Moment::PRE_CLOSE); };
  callbacks.Close = [&place] { place.Tell(Place::Moment::CLOSE); };
  return place;
}

void CloseWhen(Place& place, const Condition& over) {
  place.over = over;
  place.WhenDue(over, [&place] { place.level.stage.Play({CloseZone()}); });
}

// As by a click, and only when the player closes it: while steps play, they are what does, and over an open note nothing
// can be taken.
void TakeWhatLiesReady(const Place& panel, const std::string& closing_energy) {
  Level& level = panel.level;
  if (level.stage.IsBusy() || !level.notes.NoteIsClose()) return;
  const auto lies_ready = [&level](const std::string& event) {
    const HintRecord* step = level.hints.Find(event);
    const auto taking = level.director.takings.find(event);
    return step && step->type == HintRecord::Type::GET && step->IsPossible() &&
           taking != level.director.takings.end() && taking->second.at_closing(level);
  };
  const auto first = std::ranges::find_if(panel.events(), lies_ready);
  if (first == panel.events().end()) return;
  if (!closing_energy.empty() && !level.energy.PayFor(*first, closing_energy)) return;
  for (const std::string& event : panel.events()) {
    if (lies_ready(event)) level.director.TakeAtCost(event);
  }
}

}  // namespace

void Exit::Install(Place& place) const {
  Level& level = place.level;
  const bool to_room = GetObjectPrefix(to) == "rm";
  const std::string way =
      Or(gate, "g" + GetObjectPrefix(to) + "_" + GetObjectName(place.module) + "_" + GetObjectName(to));
  const Condition over = until.IsGiven() ? until : to_room ? Never() : Finished(to);
  // A replayed game can always be left; a revisited room has a way out of its own.
  const std::string replayed = ReplayedModule(level);
  const bool open_in_replay = IsRevisit(level) ? revisited || to == replayed : to_room;
  const Condition in_replay = open_in_replay ? Always() : Never();
  const Condition open = replayed.empty() ? Condition{place.Needing(needs), Not(over)} : in_replay;
  place.Mention(Mention::Kind::OBJECT, to);
  level.director.ways.push_back({&place, to, way == NONE ? "" : way, open});
  if (way == NONE) return;

  const Action enter = [this, &level] { level.navigation.GotoRoom(to); };
  const Condition seen = always_lit && replayed.empty() ? place.Needing({}) : open;
  OpenGate(place, way, open, seen, enter);
  if (!to_room) return;
  HintAtWay(place, to, way, open);
  if (!glows || GetObjectPrefix(place.module) != "rm" || level.plan.progress_type == "bar") return;
  place.Watch(seen, [&level, way](bool on) {
    on ? level.exit_lights.GrmEventLightOn(way) : level.exit_lights.GrmEventLightOff(way);
  });
}

void MapLock::Install(Place& place) const {
  place.Mention(when);
  place.map_lock = Any({place.map_lock, when});
}

void Zone::Install(Place& outer) const {
  Place& zone = AddInner(outer, "zz_" + name, &outer);
  const Condition over = until.IsGiven() ? until : Finished(zone.name);
  zone.from = &outer;
  zone.gate = GateOf(outer.module, zone.name);
  zone.open = {outer.Needing(needs), Not(over)};
  zone.zoom.frame = frame;
  if (frame == FrameMode::NOT_FRAME) zone.zoom.button = UNFRAMED_BUTTON;
  const Action enter = [&zone] { zone.level.director.OpenZone(zone.name); };
  OpenGate(outer, zone.gate, zone.open, zone.open, enter);
  LetInWithItem(outer, zone.name, zone.gate, zone.open, enter);
  zone.Install(rows);
  const std::string thought = "bbt_" + name + "_over";
  if (outer.level.engine.strings.Has(thought)) {
    outer.Install({Row(Remark{.object = zone.gate, .when = over, .play = {Say(thought, Here())}}, Here())});
  }
  CloseWhen(zone, over);
}

void Panel::Install(Place& owner) const {
  Level& level = owner.level;
  Place& panel = AddInner(owner, "inv_" + item, nullptr);
  const Condition over = until.IsGiven() ? until : Finished(panel.name);
  owner.Mention(over);
  owner.Mention(Mention::Kind::ITEM_USED, item);
  panel.gate = panel.name;
  panel.open = Condition([&panel](Level& level) { return level.interface.InventoryHas(panel.name); });
  panel.Install(rows);
  level.events.AddSubscriber(Items::CLOSED + panel.name,
                             [this, &panel] { TakeWhatLiesReady(panel, closing_energy); });
  CloseWhen(panel, over);
  panel.OnRefresh([&panel, &level, over] {
    if (!panel.open(level)) return;
    over(level) ? level.interface.InventoryItemRemove(panel.name)
                : level.items.MarkPanel(panel.name, panel.HasTask() || panel.has_part(level));
  });
}

void While::Install(Place& place) const { place.Install(rows, needs); }

#include "game/places/afar.h"

#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/notes.h"

namespace {

constexpr std::string_view AFAR = "_afar";

// What can be taken there leads to the close-up, also where the gate ends before it. Nothing else of the copy answers.
// True when there is such a thing.
bool LeadToGate(Scene& scene, const std::string& object, const std::string& gate) {
  const std::string original = object.substr(0, object.size() - AFAR.size());
  const bool is_thing =
      scene.Exists("gfx_" + GetObjectName(original) + std::string(AFAR)) && scene.Get(object).alp > 0;
  bool leads = is_thing;
  for (const std::string& child : scene.Children(object)) leads |= LeadToGate(scene, child, gate);
  for (const On event : {On::PRESS, On::ENTER, On::LEAVE}) {
    const Action as_gate = [&scene, gate, event] {
      const Action action = scene.GetBinding(gate, event).action;
      if (action && scene.Get(gate).input) action();
    };
    scene.Bind(object, event, is_thing ? as_gate : Action());
  }
  scene.Set(object, {.input = leads, .candrag = false});
  return leads;
}

// Nothing of the copy can be taken, so it must not draw the eye. The glow of a hint would never fade in it.
void DeleteSparkles(Scene& scene, const std::string& object) {
  if (GetObjectPrefix(object) == "gfx" || object.starts_with("obj_hint_")) return scene.Delete(object);
  for (const std::string& child : scene.Children(object)) DeleteSparkles(scene, child);
}

}  // namespace

void ShowZoneFromAfar(Level& level, const std::string& zone) {
  const std::string stem = "obj_" + GetObjectName(zone), suffix(AFAR);
  const std::string things = stem + "_things", place = stem + suffix;
  // Of a room that is shown as a small picture only these copies are left, without the close-ups.
  if (!level.scene.Exists(place) || !level.scene.Exists(things)) return;
  // After a reload the zone still lies as on the first day.
  level.events.CallRoomEventHandlers(zone);
  level.scene.Clone(things, suffix, place);
  // Whoever closes the close-up over an open note leaves it lying there.
  for (const std::string part : {"", "_shadow"}) {
    const std::string note = level.notes.GetOpenNote() + part + suffix;
    if (level.scene.Exists(note)) level.scene.Set(note, {.alp = 1});
  }
  const std::string gate = GateOf(level.room.GetCurrent(), zone);
  const bool leads = level.scene.Exists(gate) && LeadToGate(level.scene, things + suffix, gate);
  level.scene.Set(place, {.input = leads});
  DeleteSparkles(level.scene, place);
}

void ShowZonesFromAfar(Level& level, const std::string& room) {
  for (const std::string& child : level.scene.Children(room)) {
    if (child.ends_with(AFAR)) {
      ShowZoneFromAfar(level, "zz_" + GetObjectName(child.substr(0, child.size() - AFAR.size())));
    } else {
      // The place of a copy may lie in a group that is tinted or hidden as a whole.
      ShowZonesFromAfar(level, child);
    }
  }
}

void TakeFromAfar(Level& level, const std::string& object) {
  const std::string copy = object + std::string(AFAR);
  if (level.scene.Exists(copy)) level.scene.Delete(copy);
}

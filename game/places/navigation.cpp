#include "game/places/navigation.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/interface/views/character_sheet.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/analytics.h"
#include "game/phone/energy_gate.h"
#include "game/phone/exit_lights.h"
#include "game/phone/port.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/tools/hooks.h"

namespace {

constexpr Vec ZONE_PLACE{512, 364};

}  // namespace

Navigation::Navigation(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_FrameSubroom_Click", [this](const Value&) {
    CloseSubRoom();
    CheaterUpdateSubroom(level_, "");
  });
}

bool Navigation::GotoRoom(const std::string& room, bool dontsave) {
  const std::string replayed = ReplayedModule(level_);
  const bool looks_on = IsRevisit(level_) && GetObjectPrefix(room) == "mg";
  if (!replayed.empty() && room != replayed && !looks_on && !dontsave) {
    LeaveReplay(level_);
    return true;
  }
  if (!level_.scene.Exists(room)) {
    level_.engine.Complain("There is no room called " + room);
    return false;
  }
  if (!level_.energy.OpenHo(room)) return false;
  if (!level_.IsMenu() && !dontsave) Record(room);
  level_.exit_lights.GrmLightOn(room);
  CheaterUpdateRoom(level_, room);
  level_.engine.messages.Send("Command_Level_ResetZoomHO");
  level_.port.Scale(true, room);
  level_.analytics.EnterRoom(level_.room.GetCurrent(), room);
  level_.hints.DeleteHintFx();
  level_.overlays.MakeWayForPlace();
  CloseSubRoomAll();
  level_.room.Switch(room);
  return true;
}

void Navigation::Record(const std::string& room) {
  previous_room_ = level_.room.GetCurrent();
  current_room_ = room;
  level_.progress.Common()["currentroom"] = room;
  level_.events.CallRoomEventHandlers(room);
}

void Navigation::GotoStartRoom(const std::string& room) {
  const std::string saved = Read(level_.progress.Common(), "currentroom", room);
  GotoRoom(level_.scene.Exists(saved) ? saved : room);
}

void Navigation::GotoSubRoom(const std::string& zone, const Zoom& zoom) {
  if (std::find(zones_.begin(), zones_.end(), zone) != zones_.end()) return;
  level_.hints.DeleteHintFx();
  zones_.push_back(zone);
  level_.overlays.MakeWayForPlace();
  level_.events.CallRoomEventHandlers(zone);
  CheaterUpdateSubroom(level_, zone);
  level_.zones.Open({.zone = zone,
                     .start = zoom.start.value_or(level_.engine.input.Cursor()),
                     .end = zoom.end.value_or(ZONE_PLACE),
                     .frame = zoom.frame,
                     .button = zoom.button});
  level_.port.Scale(false);
}

void Navigation::CloseSubRoom() {
  const std::string zone = GetCurrentSubRoom();
  level_.port.Scale(true);
  level_.interface.PopupDrop();
  if (level_.zones.Close(zone)) std::erase(zones_, zone);
}

void Navigation::CloseSubRoomAll() {
  if (zones_.empty()) return;
  zones_.clear();
  level_.zones.CloseAll();
}

void Navigation::SetZonesAside(bool aside) {
  std::swap(zones_, zones_aside_);
  level_.scene.Attach(Zones::HUB, aside ? level_.room.GetCurrent() : Scene::LEVEL);
}

std::string Navigation::PlaceInFront() const {
  const std::string panel = level_.interface.GetCurrentInv();
  if (!panel.empty()) return GetObjectName(panel);
  return IsInSubRoom() ? GetCurrentSubRoom() : level_.room.GetCurrent();
}

std::string Navigation::PlaceAround(std::string object) const {
  for (; !object.empty(); object = level_.scene.Parent(object)) {
    if (object.starts_with("deploy_inv_")) return GetObjectName(object);
    if (GetObjectPrefix(object) == "zz" || level_.FindModule(object)) return object;
  }
  return "";
}

bool Navigation::MayDrop() const {
  const bool is_in_panel = !level_.interface.GetCurrentInv().empty();
  const bool is_behind_sheet = std::ranges::count(level_.interface.overlays(), CharacterSheet::NAME) > 0;
  return !level_.zones.IsAnim() && !is_behind_sheet && (is_in_panel || level_.notes.NoteIsClose());
}

bool Navigation::ApplyObj(const std::string& target, Where where, const std::string& parent) const {
  if (!MayDrop()) return false;
  const bool is_room_covered = IsInSubRoom() || !level_.interface.GetCurrentInv().empty();
  if (where == Where::IN_ROOM && is_room_covered) return false;
  if (where == Where::IN_ZONE && !level_.scene.IsBelow(target, GetCurrentSubRoom())) return false;
  return level_.engine.input.IsDroppedOn(target, parent);
}

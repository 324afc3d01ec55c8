#include "game/help/hints.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/interface/controls/pin.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/item_panel.h"
#include "game/interface/search/search_list.h"
#include "game/interface/views/character_sheet.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/tools/hooks.h"

namespace {

constexpr const char* PANEL = "int_deploy_inv";  // the "room" of the steps inside composite items
const std::string ZONE_CLOSE = "obj_int_frame_subroom_button_";
constexpr const char* GLOW = "anm_int_effects_ho_hint";
constexpr double FADE_SECONDS = 0.4;

bool IsItem(const std::string& object) { return object.starts_with("inv_"); }
bool IsZone(const std::string& place) { return place.starts_with("zz_"); }

// An open note is to be put away, unless it has a mark on something in it that is to be clicked.
std::string TargetIn(const Scene& scene, const Notes& notes) {
  const std::string mark = "obj_" + GetObjectName(notes.GetOpenNote()) + "_hint";
  return scene.Exists(mark) ? mark : notes.GetLargeNote();
}

std::vector<std::string> ObjectsOf(const HintRecord& step) {
  using Type = HintRecord::Type;
  std::vector<std::string> objects;
  if (step.type == Type::GET) objects = {step.get_obj};
  if (step.type == Type::USE) objects = {step.inv_obj, step.use_place};
  if (step.type == Type::CLICK) objects = {step.use_place, step.inv_obj};
  if (step.type == Type::WIN) objects = {step.use_place};
  std::erase(objects, "");
  return objects;
}

}  // namespace

Hints::Hints(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_ButtonHint_Click",
                    [this](const Value& record) { ButtonHint_Click(Read(record, "hint_state", false)); });
}

// --- The button

void Hints::ButtonHint_Click(bool ready) {
  if (!level_.modes.Has("hint")) {
    const bool hardcore = level_.modes.GetGameMode() == Modes::HARDCORE;
    return level_.interface.DialogShow(hardcore ? "hnt_not_ready" : "hnt_hardcore");
  }
  if (!ready) return;
  // What would be marked lies behind the character sheet, and the marks go with it.
  if (level_.interface.HideInt(CharacterSheet::NAME)) return;
  const Phone& phone = level_.engine.phone;
  if (phone.Energy() < phone.EnergyCost("hint")) {
    level_.energy.CheckEnergy("hint");  // tells the player what is missing
    return;
  }
  const std::string room = level_.room.GetCurrent();
  CountUse(room);
  level_.audio.PlayAudio("sfx", "common/audio/aud_hint_circle");
  Module* module = level_.FindModule(room);
  if (module && module->AnmForHint([this] { ButtonHint_Click(true); })) return;

  const bool is_search = ShowSearchHint(room);
  if (!is_search && level_.notes.NoteIsClose()) {
    const auto step = std::ranges::find(records_, FindStep(), [](const auto& one) { return &one.second; });
    step == records_.end()
        ? LogTrace(level_, "[common_impl][ButtonHint_Click] : Last progress name or error.")
        : level_.engine.Trace("[ H ] Hint show for < " + step->first + " >. ");
  }
  const Pointer pointer = is_search ? Pointer{.is_step = true} : GetHint();
  const bool is_new = Show(pointer);
  if (pointer.is_step) level_.interface.ButtonHintReload(1);
  const bool helped = pointer.is_step || is_new;
  if (helped && level_.notes.NoteIsClose()) level_.energy.CheckEnergy("hint");
}

void Hints::CountUse(const std::string& room) {
  const auto count = [this](const char* counter) {
    level_.kx_global[counter] = Read(level_.kx_global, counter, 0) + 1;
  };
  count("hint_counter");
  if (GetObjectPrefix(room) == "ho") count("ho_hint_use");
  level_.engine.phone.LogEvent("ClickHint", {{"progress_name", Read(level_.kx_global, "currentprogress", "")},
                                             {"hint_count", level_.kx_global["hint_counter"]}});
  // Who wins a scene without help is honoured for it.
  const std::string event = "win_" + GetObjectName(room);
  if (level_.progress.Record().contains(event)) level_.progress.Entry(event)["hint_clk"] = true;
}

bool Hints::ShowSearchHint(const std::string& room) {
  // What it points at may lie outside the enlarged part.
  level_.engine.messages.Send("Command_Level_ResetZoomHO");
  auto* list = level_.interface.Find<SearchList>();
  if (GetObjectPrefix(room) == "ho" && list && list->search()) {
    level_.interface.TaskPanelHoHintShow();
    return true;
  }
  if (level_.interface.TaskMiniPanelGetHoHint().empty()) return false;
  level_.interface.TaskMiniPanelHoHintShow();
  return true;
}

// --- What to show

Hints::Pointer Hints::GetHint() const {
  if (!level_.notes.NoteIsClose())
    return {.objects = {TargetIn(level_.scene, level_.notes)}, .in_panel = true};
  const HintRecord* step = FindStep();
  if (!step) return {};
  const std::string room = level_.room.GetCurrent(), zone = level_.navigation.GetCurrentSubRoom();
  if (step->room == PANEL) {
    if (level_.interface.GetCurrentInv() != step->zz) return {{step->zz_gate}};
    return {.objects = ObjectsOf(*step), .is_step = true, .in_panel = true};
  }
  if (room != step->room && room != step->zz) return {.room = step->room};
  if (step->zz == zone || (room == step->zz && zone.empty()))
    return {.objects = ObjectsOf(*step), .is_step = true};
  return {{step->zz.empty() || room == step->zz ? ZONE_CLOSE + zone : WayTo(step->zz_gate)}};
}

// In a finished chapter that is entered again no step may be left. Its ending is the way back to the bar.
const HintRecord* Hints::FindStep() const {
  const HintRecord *nearest = nullptr, *ending = nullptr;
  for (const ProgressRow& row : level_.plan.progress) {
    const auto step = records_.find(row.event);
    if (step == records_.end()) continue;
    if (row.event.starts_with("see_finalstory") && level_.progress.IsEventDone(row.event))
      ending = &step->second;
    if (level_.progress.IsEventDone(row.event) || !step->second.IsPossible()) continue;
    if (!nearest || DistanceTo(step->second) < DistanceTo(*nearest)) nearest = &step->second;
  }
  return nearest || level_.progress.current != "std" ? nearest : ending;
}

int Hints::DistanceTo(const HintRecord& step) const {
  const std::string room = level_.room.GetCurrent(), zone = level_.navigation.GetCurrentSubRoom();
  const bool in_room = step.room == room;
  if (in_room && step.zz.empty() && zone.empty()) return 0;
  if (IsZone(step.zz) && step.zz == zone) return 1;
  if (!step.zz.empty() && step.zz == level_.interface.GetCurrentInv()) return 2;
  if (in_room) return IsZone(step.zz) ? 3 : 4;
  return 5;
}

// The gate itself, or what has to be clicked before: that of a zone around it, or the button that closes an
// open one.
std::string Hints::WayTo(const std::string& gate) const {
  const auto& zones = level_.navigation.GetListSubRoom();
  const std::string place = level_.navigation.PlaceAround(gate), room = level_.room.GetCurrent();
  if (place == (zones.empty() ? room : zones.back())) return gate;
  const bool is_closed_zone = IsZone(place) && std::ranges::find(zones, place) == zones.end();
  if (is_closed_zone) return WayTo(GateOf(room, place));
  return zones.empty() ? "" : ZONE_CLOSE + zones.back();
}

// --- On the screen

bool Hints::Show(const Pointer& pointer) {
  if (!pointer.room.empty()) return ShowRoom(pointer.room);
  if (pointer.objects.empty() && !pointer.is_step) return false;
  if (!pointer.in_panel) level_.interface.HideInt(ItemPanel::NAME);
  bool is_new = false;
  for (const std::string& object : pointer.objects) is_new = Mark(object);
  if (is_new && IsItem(pointer.objects.back())) level_.audio.PlayAudio("sfx", "common/audio/aud_teleport");
  return is_new;
}

bool Hints::ShowRoom(const std::string& room) {
  if (std::exchange(card_open_, true)) return false;
  level_.interface.HideInt(ItemPanel::NAME);
  level_.navigation.CloseSubRoomAll();
  level_.interface.DialogHintShow(room, [this] {
    card_open_ = false;
    DeleteHintFx();
  });
  return true;
}

bool Hints::Mark(const std::string& object) {
  const std::string glow = "obj_hint_" + object;
  Scene& scene = level_.scene;
  if (!scene.Exists(object) || scene.Exists(glow)) return false;
  const bool is_item = IsItem(object);
  if (is_item) {
    level_.interface.InventoryOpen();
    level_.interface.InventoryShowObject(object);
  }
  scene.Create(glow, Kind::GROUP);
  // The place for an item may reach further than the thing that the item is for.
  const std::string thing = object + "_thing";
  PinTo(level_, glow, scene.Exists(thing) ? thing : object);
  scene.Set(glow, {.input = false});
  scene.Clone(GLOW, "_" + object, glow);
  scene.PlayLooped(GLOW + ("_" + object));
  newest_glow_ = glow;
  // In a close-up it goes a little sooner, and in the bar it is there at once.
  const bool in_zone = level_.navigation.IsInSubRoom() && !is_item && !object.starts_with(ZONE_CLOSE);
  const double fades = in_zone ? 2.3 : 2.5, gone = fades + (is_item ? 0.3 : FADE_SECONDS);
  scene.Animate(glow, Track::ALPHA, {{0, is_item ? 1 : 0}, {FADE_SECONDS, 1}, {fades, 1}, {gone, 0}},
                [&scene, glow] { scene.Delete(glow); });
  return true;
}

void Hints::DeleteHintFx() {
  if (level_.scene.Exists(newest_glow_)) level_.scene.Delete(newest_glow_);
}

#include "game/content/planned_module.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/places/events.h"
#include "game/places/navigation.h"
#include "game/play/items.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

std::string Or(const std::string& given, const std::string& derived) {
  return given.empty() ? derived : given;
}

}  // namespace

std::string PlannedModule::EventOf(const Get& get) { return Or(get.event, "get_" + get.item); }
std::string PlannedModule::EventOf(const Use& use) { return Or(use.event, "use_" + use.item); }

std::string PlannedModule::ObjectOf(const Use& use, const Place& place) const {
  return Or(use.place, "obj_" + place.prefix + "_" + EventOf(use));
}

HintRecord PlannedModule::HintAt(const Place& place, HintRecord::Type type) const {
  const bool in_panel = GetObjectPrefix(place.view) == "inv";
  return {.type = type,
          .room = in_panel ? "int_deploy_inv" : name,
          .zz = in_panel ? "deploy_" + place.view : place.view,
          .zz_gate = place.gate};
}

// --- What the rows become at the start of the level

void PlannedModule::Subscribe(const std::string& event, const Place& place, Action inventory,
                              const Steps& room, const Steps& close_up) {
  level.events.AddSubscriber(event, std::move(inventory));
  level.events.AddSubscriber(
      event,
      [this, place, &room] {
        level.stage.Apply(room);
        if (place.ends) level.items.CheckZz(name, place.view);
      },
      name);
  if (!place.view.empty()) {
    level.events.AddSubscriber(
        event, [this, &close_up] { level.stage.Apply(close_up); }, place.view);
  }
}

void PlannedModule::InitGet(const Get& get, const Place& place) {
  gets_.push_back({&get, place});
  const std::string event = EventOf(get), thing = place.prefix + "_" + get.item, object = "spr_" + thing;
  const std::string item = "inv_" + Or(get.adds, get.item);

  HintRecord hint = HintAt(place, HintRecord::Type::GET);
  hint.get_obj = object;
  level.hints.Add(event, hint);
  level.scene.Bind(object, On::PRESS, [this, &get, place] { TakeItem(get, place); });

  Subscribe(
      event, place,
      [this, item, object, &get] {
        level.interface.InventoryItemAdd(item, object, get.flies);
        if (!get.adds.empty()) level.items.CountInv(get.adds);
      },
      get.room, get.zone);
  // What belongs to the thing goes with it, where the scene data has it.
  const auto remove = [this](const std::string& belonging) {
    if (level.scene.Exists(belonging)) level.scene.Delete(belonging);
  };
  level.events.AddSubscriber(
      event,
      [=] {
        remove("gfx_" + thing);
        remove(object + "_shadow");
      },
      Or(place.view, name));
  if (place.view.empty()) return;
  const std::string seen_from_afar = "spr_" + GetObjectName(name) + "_zz_" + thing;
  level.events.AddSubscriber(
      event, [=] { remove(seen_from_afar); }, name);
}

void PlannedModule::InitUse(const Use& use, const Place& place) {
  uses_.push_back({&use, place});
  const std::string event = EventOf(use), item = "inv_" + use.item, object = ObjectOf(use, place);

  HintRecord hint = HintAt(place, HintRecord::Type::USE);
  hint.inv_obj = item;
  hint.use_place = object;
  level.hints.Add(event, hint);
  level.scene.Bind(object, On::PRESS, [this, &use, place] { ClickWithoutItem(use, place); });

  Subscribe(
      event, place,
      [this, item, &use] {
        if (!use.keeps_item) level.interface.InventoryItemRemove(item);
      },
      use.room, use.zone);
  level.events.AddSubscriber(
      event, [this, object] { level.scene.Delete(object); }, Or(place.view, name));
}

void PlannedModule::InitClick(const Click& click, const Place& place) {
  clicks_.push_back(&click);
  HintRecord hint = HintAt(place, HintRecord::Type::CLICK);
  hint.use_place = click.object;
  level.hints.Add(click.event, hint);
  level.scene.Bind(click.object, On::PRESS, [this, &click, place] { DoClick(click, place); });
  Subscribe(click.event, place, {}, click.room, click.zone);
}

// --- Steps of play

void PlannedModule::Finish(const std::string& event, const Steps& after, const Place& place) {
  level.progress.SetEventDone(event);
  level.events.CallEventHandler(event);
  // A panel is no room and no zone; its handlers are asked for by its name.
  if (GetObjectPrefix(place.view) == "inv") level.events.CallEventHandler(event, place.view);
  level.stage.Run(after);
  StepDone(place);
}

void PlannedModule::TakeItem(const Get& get, const Place& place) {
  const std::string event = EventOf(get);
  const bool free = !get.free_after.empty() && level.progress.IsEventDone(get.free_after);
  if (level.progress.IsEventDone(event) || (!free && !level.energy.CheckEnergy(event))) return;
  level.audio.PlayAudio("sfx", "common/audio/aud_get_inv_sfx");
  Finish(event, get.after, place);
}

bool PlannedModule::Take(const std::string& event) {
  for (const auto& [get, place] : gets_) {
    if (EventOf(*get) != event) continue;
    TakeItem(*get, place);
    return true;
  }
  return false;
}

bool PlannedModule::UseItem(const std::string& item) {
  return std::any_of(uses_.begin(), uses_.end(), [&](const auto& row) {
    return row.first->item == item && ApplyUse(*row.first, row.second);
  });
}

bool PlannedModule::IsDroppedOn(const std::string& object, const Place& place) const {
  using Where = Navigation::Where;
  return level.navigation.ApplyObj(object, place.view.empty() ? Where::IN_ROOM : Where::IN_ZONE);
}

bool PlannedModule::ApplyUse(const Use& use, const Place& place) {
  const std::string event = EventOf(use);
  if (level.progress.IsEventDone(event)) return false;
  if (!IsDroppedOn(ObjectOf(use, place), place)) {
    // An item dropped on the way into its zone opens the zone.
    const bool on_gate = GetObjectPrefix(place.gate) == "gzz" &&
                         level.navigation.ApplyObj(place.gate, Navigation::Where::IN_ROOM);
    if (on_gate) level.navigation.GotoSubRoom(place.view);
    return on_gate;
  }
  if (!level.progress.AllDone(use.needs)) {
    level.stage.Run(use.too_early);
    return !use.too_early.empty();
  }
  if (!level.energy.CheckEnergy(event)) return true;
  if (!use.keeps_item) level.interface.InventoryItemRemove("inv_" + use.item);
  level.stage.RunLocked(use.play, [this, event, &use, place] { Finish(event, use.after, place); });
  return true;
}

void PlannedModule::ClickWithoutItem(const Use& use, const Place& place) {
  Steps steps = {Say("bbt_" + place.prefix + "_" + EventOf(use))};
  steps.insert(steps.end(), use.wrong.begin(), use.wrong.end());
  level.stage.RunLocked(steps);
}

void PlannedModule::DoClick(const Click& click, const Place& place) {
  if (level.progress.IsEventDone(click.event) || !level.progress.AllDone(click.needs) ||
      !level.energy.CheckEnergy(click.event))
    return;
  level.stage.RunLocked(click.play, [this, &click, place] { Finish(click.event, click.after, place); });
}

void PlannedModule::VisitSteps(const std::function<void(const Steps&)>& visit) const {
  for (const auto& [get, place] : gets_) {
    for (const Steps* steps : {&get->room, &get->zone, &get->after}) visit(*steps);
  }
  for (const auto& [use, place] : uses_) {
    for (const Steps* steps :
         {&use->too_early, &use->play, &use->room, &use->zone, &use->after, &use->wrong}) {
      visit(*steps);
    }
  }
  for (const Click* click : clicks_) {
    for (const Steps* steps : {&click->play, &click->room, &click->zone, &click->after}) visit(*steps);
  }
}

/*
 * Makes the items of the scene data usable and answers what the player does with them. Init
 * registers both the expansion of an item element and the operations named in the bindings it
 * writes. A drop then runs through UseItem to the modules, or ends in a remark; a press runs
 * through ShowDeployInv, which opens a panel or closes the one that is up. The last wrong remark
 * is kept in kx_global.
 */
#include "game/play/items.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/inventory/item_panel.h"
#include "game/level.h"
#include "game/names.h"
#include "game/operations.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/play/notes.h"
#include "game/telling/audio.h"

namespace {

constexpr int REMARKS = 4;
// CountInv takes at least this for the side, so the number does not shrink with a small picture.
constexpr double SLOT_SIZE = 108;
constexpr Colour COUNT_COLOUR{1, 0.9, 0.65};
const std::string PLUS = "assets/interface/inventory/plus";

void Append(pugi::xml_node element, const char* attribute, const std::string& value) {
  element.append_attribute(attribute) = value.c_str();
}

// The picture with all that the element holds, and the bindings that make it an item.
void ExpandItem(pugi::xml_node element) {
  const std::string name = element.attribute("name").value();
  // Takes the switch off the element as well, so it must run before the attributes are copied to
  // the picture.
  const auto is_on = [&](const char* attribute) {
    const bool on = std::string(element.attribute(attribute).value()) == "on";
    element.remove_attribute(attribute);
    return on;
  };
  const bool panel = is_on("panel"), quiet = is_on("quiet");
  pugi::xml_node picture = element.append_child("spr");
  // The picture was appended last, so moving the first child until the picture itself is first
  // takes over all the others in their order.
  for (const pugi::xml_attribute& attribute : element.attributes()) picture.append_copy(attribute);
  while (element.first_child() != picture) picture.append_move(element.first_child());

  // With both switches on, panel wins and quiet has no effect.
  Append(picture, panel ? "press" : "drop", panel ? "ShowDeployInv" : quiet ? "UseItem quietly" : "UseItem");
  if (!panel) return;
  pugi::xml_node plus = picture.append_child("spr");
  Append(plus, "name", name + "_plus");
  Append(plus, "picture", PLUS);
  pugi::xml_node light = plus.append_child("spr");
  Append(light, "name", name + "_plus_light");
  Append(light, "picture", PLUS + "_light");
  Append(light, "visible", "off");
}

}  // namespace

void Items::Init() {
  level_.scene_file.expansions["item"] = ExpandItem;
  level_.operations.Define("UseItem",
                           [this](const auto& call) { UseItem(call.sender, call[0] == "quietly"); });
  level_.operations.Define("ShowDeployInv", [this](const auto& call) { ShowDeployInv(call.sender); });
}

void Items::CountInv(const std::string& item, int pieces) {
  Scene& scene = level_.scene;
  const std::string text = "txt_" + item + "_count", picture = "inv_" + item;
  if (!scene.Exists(text)) {
    const Vec size = scene.Size(picture);
    // A picture of 60 by 90 counts as 108, which gives text of size 29.16; one of 200 by 150
    // counts as 200 and gives 54.
    const double side = std::max({size.x, size.y, SLOT_SIZE});
    scene.Create(text, Kind::TEXT, picture);
    scene.Set(text, {.x = 0.21 * side,
                     .y = 0.3 * side,
                     .z = 10,
                     .colour = COUNT_COLOUR,
                     .size = 0.27 * side,
                     .outline = 0.03 * side});
  }
  scene.Set(text, {.literal = std::to_string(pieces)});
}

// --- Use

bool Items::UseItem(const std::string& item, bool quietly) {
  const Input& input = level_.engine.input;
  // A cancelled drop is no wrong use, so nothing is said.
  if (input.IsCancelled()) return false;
  if (input.IsDroppedOn("obj_int_inventory_back")) {
    ThinkOfBoth(item, quietly);
    return false;
  }
  for (const auto& module : level_.modules()) {
    if (module->UseItem(GetObjectName(item))) return true;
  }
  if (!quietly) WrongApply();
  return false;
}

// The first text that exists is shown and the rest are skipped; with none there is no sound
// either. The advice to open the item first comes last, and it is given for a quiet item, too.
void Items::ThinkOfBoth(const std::string& item, bool quietly) {
  const auto* inventory = level_.interface.Find<Inventory>();
  const std::string one = GetObjectName(item), other = GetObjectName(inventory ? inventory->DroppedOn() : "");
  std::vector<std::string> texts;
  if (!quietly) texts = {"bbt_" + one + "_on_" + other, "bbt_" + other + "_on_" + one};
  const bool is_open = level_.interface.GetCurrentInv() == "deploy_inv_" + other;
  if (level_.scene.Exists("inv_" + other + "_plus") && !is_open) texts.push_back("bbt_open_first");
  for (const std::string& text : texts) {
    if (!level_.engine.strings.Has(text)) continue;
    WrongApplyAudio();
    return level_.notes.ShowBbt(text);
  }
}

void Items::WrongApply() {
  // A reference into kx_global, so the assignment below remembers the remark for the next call.
  Value& last = level_.kx_global["wrongapply"]["bbt_wrongapply"];
  const int remark = level_.engine.device.RandomOther(last.is_number() ? last.get<int>() : 0, REMARKS);
  last = remark;
  level_.notes.ShowBbt("bbt_wrongapply_" + std::to_string(remark));
  WrongApplyAudio();
}

void Items::WrongApplyAudio() { level_.audio.PlayAudio("sfx", "common/audio/aud_wrongapply3"); }

// --- Composite items

bool Items::ShowDeployInv(const std::string& item) {
  if (!level_.interface.GetCurrentInv().empty()) {
    HideDeployInv();
    return false;
  }
  auto* panel = level_.interface.Find<ItemPanel>();
  if (!panel) return false;
  // The steps taken so far change the panel before it is seen.
  level_.events.CallRoomEventHandlers(item);
  level_.hints.DeleteHintFx();
  panel->Show(item);
  level_.navigation.CloseSubRoomAll();
  return true;
}

void Items::HideDeployInv() {
  // Kept before Hide, because the event still needs the name afterwards.
  const std::string shown = level_.interface.GetCurrentInv();
  if (shown.empty()) return;
  level_.interface.Find<ItemPanel>()->Hide();
  level_.events.CallEventHandler(CLOSED + GetObjectName(shown), Events::INSTANT);
}

// Items without a plus are passed over. The light pulses from 0 to 1 and back over 1.6 seconds;
// the loop is not started again while it runs, and visibility alone turns the light on and off.
void Items::MarkPanel(const std::string& item, bool active) {
  const std::string plus = item + "_plus";
  Scene& scene = level_.scene;
  if (!scene.Exists(plus)) return;
  scene.Set(plus, {.picture = active ? PLUS : PLUS + "_idle"});
  const std::string light = plus + "_light";
  scene.Set(light, {.visible = active});
  if (!scene.IsAnimated(light, Track::ALPHA))
    scene.Loop(light, Track::ALPHA, {{0, 0}, {0.7, 1, Curve::EASE_IN_OUT}, {1.6, 0, Curve::EASE_IN_OUT}});
}

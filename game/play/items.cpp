#include "game/play/items.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/deploy_inv.h"
#include "game/level.h"
#include "game/names.h"
#include "game/operations.h"
#include "game/places/events.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/play/notes.h"
#include "game/play/scenes.h"
#include "game/player/modes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr int REMARKS = 4;

void Append(pugi::xml_node element, const char* attribute, const std::string& value) {
  element.append_attribute(attribute) = value.c_str();
}

// The picture with all that the element holds, and the bindings that make it an item.
void ExpandItem(pugi::xml_node element) {
  const std::string name = element.attribute("name").value();
  const bool panel = std::string(element.attribute("panel").value()) == "on";
  element.remove_attribute("panel");
  pugi::xml_node picture = element.append_child("spr");
  for (const pugi::xml_attribute& attribute : element.attributes()) picture.append_copy(attribute);
  while (element.first_child() != picture) picture.append_move(element.first_child());

  Append(picture, panel ? "press" : "drop", panel ? "ShowDeployInv" : "UseItem");
  Append(picture, "enter", "ItemMouseEnter");
  Append(picture, "leave", "ItemMouseLeave");
  if (!panel) return;
  pugi::xml_node plus = picture.append_child("spr");
  Append(plus, "name", name + "_plus");
  Append(plus, "picture", "assets/interface/inventory/plus");
}

}  // namespace

void Items::Init() {
  level_.scene_file.expansions["item"] = ExpandItem;
  level_.operations.Define("UseItem", [this](const auto& call) { UseItem(call.sender); });
  level_.operations.Define("ShowDeployInv", [this](const auto& call) { ShowDeployInv(call.sender); });
  level_.operations.Define("ItemMouseEnter", [this](const auto& call) {
    level_.modes.SetCursor("CURSOR_HAND");
    if (level_.engine.strings.Has(call.sender)) level_.interface.PopupShow(call.sender);
  });
  level_.operations.Define("ItemMouseLeave", [this](const auto&) {
    level_.modes.SetCursor("CURSOR_DEFAULT");
    level_.interface.PopupHide();
  });
}

bool Items::IsAllItemsUsed(const std::vector<std::string>& items, const std::string& now) const {
  return std::ranges::all_of(items, [&](const std::string& item) {
    return item == now || level_.progress.IsEventDone("use_" + item);
  });
}

void Items::CountInv(const std::string& item) {
  const std::string text = "txt_" + item + "_count";
  const int count = std::atoi(level_.scene.Get(text).writing.literal.value_or("0").c_str());
  level_.scene.Set(text, {.literal = std::to_string(count + 1)});
}

// --- Use

bool Items::UseItem(const std::string& item) {
  const Input& input = level_.engine.input;
  if (input.IsCancelled() || input.IsDroppedOn("obj_int_inventory_back")) return false;
  for (const auto& module : level_.modules()) {
    if (module->UseItem(GetObjectName(item))) return true;
  }
  WrongApply();
  return false;
}

void Items::WrongApply() {
  level_.notes.ShowBbt("bbt_wrongapply", {.variants = REMARKS, .random = true});
  WrongApplyAudio();
}

void Items::WrongApplyAudio() { level_.audio.PlayAudio("sfx", "common/audio/aud_wrongapply3"); }

// --- Composite items

bool Items::ShowDeployInv(const std::string& item) {
  if (!level_.interface.GetCurrentInv().empty()) {
    HideDeployInv();
    return false;
  }
  auto* panel = level_.interface.Find<DeployInv>();
  if (!panel) return false;
  // The steps taken so far change the panel before it is seen.
  level_.events.CallRoomEventHandlers(item);
  level_.hints.DeleteHintFx();
  panel->Show(item);
  level_.navigation.CloseSubRoomAll();
  level_.interface.HideCards();
  level_.tutorial.TutorialShow(Tutorial::PANEL);
  return true;
}

void Items::HideDeployInv() {
  const std::string shown = level_.interface.GetCurrentInv();
  if (shown.empty()) return;
  const std::string item = GetObjectName(GetObjectName(shown));
  if (!level_.notes.NoteIsClose()) level_.notes.NoteScaleClose(level_.notes.GetOpenNote());
  level_.interface.Find<DeployInv>()->Close();
  LeaveMiniGame(item);
  Complete(item);
}

// The puzzles in the panel of item "box" are called "box", or "box_lock" and so on.
void Items::LeaveMiniGame(const std::string& item) {
  const std::string mini_game = level_.scenes.GetCurrentMiniGame();
  if (mini_game.starts_with(item)) level_.scenes.MiniGameHide(mini_game);
}

void Items::Complete(const std::string& item) {
  if (!level_.plan.combination) return;
  const Module* module = level_.FindModule(level_.plan.combination->name);
  if (!module) return;
  for (const DeployRecipe& recipe : module->deploy_inventory) {
    const bool due = recipe.item == item && level_.progress.AllDone(recipe.events) &&
                     !level_.progress.IsEventDone(recipe.yields);
    if (due && recipe.complete) recipe.complete();
  }
}

// --- Zones

bool Items::IsAllEventsDoneZz(const std::string& room, const std::string& zone) const {
  const Module* module = level_.FindModule(room);
  if (!module) return false;
  const auto events = module->room_events.find(zone);
  return events != module->room_events.end() && level_.progress.AllDone(events->second);
}

void Items::CheckZz(const std::string& room, const std::string& zone, std::optional<int> puzzle_piece) {
  if (!IsAllEventsDoneZz(room, zone)) return;
  // Where there are no pieces, they count as taken.
  if (puzzle_piece && !level_.progress.IsEventDone("get_collect2_obj_" + std::to_string(*puzzle_piece)))
    return;
  const std::string gate = "gzz_" + GetObjectName(room) + "_" + GetObjectName(zone);
  if (level_.scene.Exists(gate)) level_.scene.Delete(gate);
  const auto& open = level_.navigation.GetListSubRoom();
  if (std::find(open.begin(), open.end(), zone) != open.end()) level_.navigation.CloseSubRoom();
}

// What a hidden-object scene, or a small search inside a zone, shows beside itself.
#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/small_search_list.h"
#include "game/interface/unused/search_tabs.h"
#include "game/level.h"
#include "game/places/room.h"

namespace {

constexpr Vec BESIDE_THE_ZONE{944, 364};  // where a small search has its list, unless it names a place

std::vector<HintTarget> HintOf(Level& level, TaskLines* list) {
  const Search* search = list ? list->search() : nullptr;
  return search ? search->GetHoHint(level) : std::vector<HintTarget>{};
}

void ShowHint(Engine& engine, const std::vector<HintTarget>& targets) {
  if (targets.empty()) {
    engine.Complain("Warning! No available tasks for hinterface.");
    return engine.messages.Send("Event_HoHint_NoObjects");
  }
  Value hint = Value::array();
  for (const HintTarget& target : targets) {
    hint.push_back({{"pos_x", target.at.x}, {"pos_y", target.at.y}, {"obj_name", target.object}});
  }
  engine.messages.Send("Command_Effect_ShowHoHint", {{"hint", hint}});
}

// The list takes the place of the bar, or gives it back.
void TakePlaceOfBar(Level& level, bool on) {
  Interface& interface = level.interface;
  interface.WidgetSetInput(Inventory::TYPE, !on);
  level.engine.messages.Send("Command_Level_SetZoom", {{"zoom", on}});
  SearchTabs* tabs = interface.Find<SearchTabs>();
  if (!tabs) return interface.WidgetSetVisible(Inventory::TYPE, !on, true);
  on ? tabs->Show() : tabs->Hide();
  if (auto* inventory = interface.Find<Inventory>())
    on ? inventory->ShowForTaskHeader() : inventory->HideForTaskHeader();
}

}  // namespace

// --- Scenes

void Interface::TaskPanelShow(std::vector<HoTask> tasks) {
  SearchList* panel = Find<SearchList>();
  if (!panel) return;
  TakePlaceOfBar(level_, true);
  panel->Show({level_.room.GetCurrent(), std::move(tasks), EmptyRecord()});
}

void Interface::TaskPanelHide() {
  SearchList* panel = Find<SearchList>();
  if (!panel || !panel->search()) return;
  TakePlaceOfBar(level_, false);
  panel->Hide();
}

std::vector<HintTarget> Interface::TaskPanelGetHoHint() const { return HintOf(level_, Find<SearchList>()); }

void Interface::TaskPanelHoHintShow() { ShowHint(level_.engine, TaskPanelGetHoHint()); }

void Interface::TaskPanelHideTextPanel(const std::string& scene_name) {
  if (auto* panel = Find<SearchList>()) panel->HideTextPanel(scene_name);
}

void Interface::TaskPanelShowTextPanel(const std::string& scene_name) {
  if (auto* panel = Find<SearchList>()) panel->ShowTextPanel(scene_name);
}

// --- Small searches

void Interface::TaskMiniPanelShow(std::vector<HoTask> tasks, const std::string& zone,
                                  const std::optional<Vec>& place) {
  SmallSearchList* panel = Find<SmallSearchList>();
  if (!panel) return;
  const Vec at = place.value_or(BESIDE_THE_ZONE);
  level_.scene.Set("obj_int_taskminipanel_slide", {.x = at.x, .y = at.y});
  panel->Show({zone, std::move(tasks), EmptyRecord()});
}

void Interface::TaskMiniPanelHide() {
  if (auto* panel = Find<SmallSearchList>()) panel->Hide();
}

std::vector<HintTarget> Interface::TaskMiniPanelGetHoHint() const {
  return HintOf(level_, Find<SmallSearchList>());
}

void Interface::TaskMiniPanelHoHintShow() { ShowHint(level_.engine, TaskMiniPanelGetHoHint()); }

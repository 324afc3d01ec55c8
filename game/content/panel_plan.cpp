#include "game/content/panel_plan.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/navigation.h"
#include "game/play/items.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr double LOOK_AT_IT = 0.8;  // the finished item stays in sight for a moment

class PlannedPanels : public PlannedModule {
 public:
  PlannedPanels(Level& level, const PanelsPlan& plan)
      : PlannedModule(level, plan.level + "_inv"), plan_(plan) {}

  void Init() override {
    for (const Panel& panel : plan_.panels) InitPanel(panel);
  }

  // An item whose last step was done when the player left the game, before its panel had closed.
  void Load() override {
    for (const Panel& panel : plan_.panels) level.items.Complete(panel.item);
  }

 protected:
  bool IsDroppedOn(const std::string& object, const Place& place) const override {
    return level.interface.GetCurrentInv() == "deploy_" + place.view && level.navigation.ApplyObj(object);
  }

  // The panel closes by itself when nothing is left to do in it, which completes the item.
  void StepDone(const Place& place) override {
    for (const DeployRecipe& recipe : deploy_inventory) {
      const bool complete = "inv_" + recipe.item == place.view && level.progress.AllDone(recipe.events);
      if (complete) level.delays.DelayFunc(LOOK_AT_IT, [this] { level.items.HideDeployInv(); });
    }
  }

 private:
  void InitPanel(const Panel& panel) {
    const std::string item = "inv_" + panel.item, event = "get_" + panel.yields;
    const Place place{.prefix = panel.item, .view = item, .gate = item};
    std::vector<std::string> events;
    for (const Use& part : panel.parts) InitUse(part, place), events.push_back(EventOf(part));
    for (const Click& click : panel.clicks) InitClick(click, place), events.push_back(click.event);

    level.events.AddSubscriber(event, [this, item, &panel] {
      level.interface.InventoryItemRemove(item);
      level.interface.InventoryItemAdd("inv_" + panel.yields);
    });
    deploy_inventory.push_back({.item = panel.item,
                                .events = events,
                                .complete =
                                    [this, event] {
                                      level.progress.SetEventDone(event);
                                      level.events.CallEventHandler(event);
                                    },
                                .yields = event});
  }

  const PanelsPlan& plan_;
};

}  // namespace

ModulePlan MakePanels(const PanelsPlan& plan) {
  return {plan.level + "_inv",
          [&plan](Level& level, const std::string&) { return std::make_unique<PlannedPanels>(level, plan); }};
}

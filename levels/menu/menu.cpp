/*
 * Puts together the plan of the menu level: its first room, the modules of its rooms and its start
 * function. Start adds the interface's widgets, loads the menu and then titles the window by
 * edition.
 */
#include "levels/menu/menu.h"

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/menu.h"

namespace {

void AddWidgets(Level& level) {
  // Without a depth a widget takes the count of those before it.
  level.interface.WidgetAdd("InterfaceWidget_Window");
  level.interface.WidgetAdd("InterfaceWidget_Pause", 10000000);  // above windows and all else
  for (const char* widget : {"DialogVideo", "Effects", "StrategyGuide", "Popup"})
    level.interface.WidgetAdd(std::string("InterfaceWidget_") + widget);
  level.interface.WidgetAdd("InterfaceWidget_FrameSubroom", 8);
  level.interface.WidgetAdd("InterfaceWidget_Lock", 1490);
}

void Start(Level& level) {
  AddWidgets(level);
  MenuLoad(level);
  const bool collector = level.engine.device.edition.collector;
  level.engine.window.SetTitle(level.engine.strings.Get(collector ? "window_title_ce" : "window_title"));
}

}  // namespace

// ReadLaunch in main.cpp asks for all plans before there is an engine, so Start is only stored
// here and not run.
LevelPlan MenuLevel() {
  return {.name = "menu",
          .start_room = "rm_menu",
          .modules = {MakeIntro(), MakeDownload(), MakeMainMenu(), MakeCredits(), MakeSneakPeek(),
                      MakeExtras(), MakeAchievements(), MakeJigsaw(), MakeCollectibles()},
          .start = Start};
}

#include "game/framework/menu.h"

#include "engine/engine.h"
#include "game/core/modes.h"
#include "game/framework/level.h"
#include "game/framework/navigation.h"
#include "game/framework/profiles.h"

namespace {

std::string FirstRoom(const Level& level) {
  if (level.param == "mysteryroom") return "rm_mysteryroom";
  if (!level.param.empty()) return "rm_menu";
  const bool download =
      level.engine.device.platform == "android" && level.engine.phone.expansion == "download";
  return download ? "rm_obb" : "rm_intro";
}

}  // namespace

void MenuLoad(Level& level) {
  level.profiles.Load();
  level.LoadModules(level.plan.name, level.plan.modules);
  level.SetCursor("CURSOR_DEFAULT");
  level.navigation.GotoRoom(FirstRoom(level));
  level.modes.UpdatePerformanceMode();
}

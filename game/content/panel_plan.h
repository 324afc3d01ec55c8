// The composite items of a chapter: items that open into a panel where others are put together with them,
// until they yield a new item.
//
//   part "candle" of item "oldlantern": event use_candle, place obj_oldlantern_use_candle
#pragma once

#include <string>
#include <vector>

#include "game/content/planned_module.h"

struct Panel {
  std::string item;  // "oldlantern": item inv_oldlantern, panel deploy_inv_oldlantern
  std::vector<Use> parts;
  std::vector<Click> clicks = {};
  std::string yields;  // "lantern": event get_lantern, item inv_lantern
};

struct PanelsPlan {
  std::string level;  // "level1": the module is called level1_inv
  std::vector<Panel> panels;
};

ModulePlan MakePanels(const PanelsPlan& plan);

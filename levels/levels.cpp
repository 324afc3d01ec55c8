/*
 * Gathers the plans that the levels' own makers return into one list, built anew at each call.
 */
#include "levels/levels.h"

#include "levels/bar/bar.h"
#include "levels/level1/level1.h"
#include "levels/level2/level2.h"
#include "levels/level3/level3.h"
#include "levels/levelext/levelext.h"
#include "levels/menu/menu.h"

std::vector<LevelPlan> AllLevels() {
  return {MenuLevel(), BarLevel(), Level1(), Level2(), Level3(), LevelExt()};
}

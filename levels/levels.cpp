#include "levels/levels.h"

#include "levels/menu/menu.h"

std::vector<LevelPlan> AllLevels() { return {MenuLevel()}; }

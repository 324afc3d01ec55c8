#include "levels/levels.h"

std::vector<LevelPlan> AllLevels() { return {}; }

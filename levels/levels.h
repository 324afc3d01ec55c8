// Every level of the game.
#pragma once

#include <string>
#include <vector>

#include "game/level_plan.h"

std::vector<LevelPlan> AllLevels();

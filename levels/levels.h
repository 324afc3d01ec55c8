// Every level of the game. `started` is the one that it starts with, if not the menu.
#pragma once

#include <string>
#include <vector>

#include "game/level_plan.h"

std::vector<LevelPlan> AllLevels(const std::string& started = "");

// The small test level, written exactly as a real one is.
#pragma once

#include "game/framework/level_plan.h"

LevelPlan SampleLevel();

// Chapter 2, the calls; story.md tells what happened there.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

LevelPlan Level2();

namespace level2 {

Rows Items();
Rows Cafe();
Rows Library();
Rows TownLegend();
Rows Cemetery();
Rows BoardGame();
Rows NearLake();
Rows InWater();
Rows NearHospital();
Rows Corridors();
Rows InHospital();
Rows InShaft();

}  // namespace level2

// Chapter 2, the calls; story.md tells what happened there.
#pragma once

#include "game/content/rows.h"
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

// At the lake every other answer, and none at all, is fatal.
inline Condition JacobLives() { return Answered("choice_2_1", 2); }
inline Condition NoahLives() { return Answered("choice_2_2", 2); }
inline Condition JacobDied() { return {"choice_2_1", Not(JacobLives())}; }
inline Condition NoahDied() { return {"choice_2_2", Not(NoahLives())}; }

}  // namespace level2

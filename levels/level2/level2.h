// Chapter 2, the calls; story.md tells what happened there.
#pragma once

#include <string>

#include "game/content/misuse.h"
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

// What Kayla thinks of a thing that is only to be looked at, and of an item that is tried on it in vain.
inline Remark Sight(const std::string& object, const std::string& thought, const Condition& when = {}) {
  return {.object = object, .when = when, .play = {Say("bbt_" + thought)}};
}
inline Misuse InVain(const std::string& item, const std::string& object, const std::string& thought,
                     const Condition& when = {}) {
  return {.item = item, .object = object, .play = {Say("bbt_" + thought)}, .when = when};
}

// At the lake every other answer, and none at all, is fatal.
inline Condition JacobLives() { return Answered("choice_2_1", 2); }
inline Condition NoahLives() { return Answered("choice_2_2", 2); }

}  // namespace level2

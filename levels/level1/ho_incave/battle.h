// The battle in the cave. Every twelve seconds the ghost scores a point, and every third costs the player half of her
// strength; each round of four seals that the player picks off the walls costs the ghost half of hers.
#pragma once

#include "game/content/rows.h"

namespace level1::cave {

constexpr int KEEPSAKES = 8, SEALS_A_ROUND = 4;

// "stage2_obj1". The first stage is the search for the keepsakes, the other two are the rounds.
std::string TaskName(int stage, int number);
// Its entrance has played.
Condition Reached(int stage);
// By the finds alone, however the scene has ended.
Condition Completed(int stage);
Condition PlayerIsBeaten();

// The ghost has this much left, from 1 to 0, and no points; while she has any, her clock starts anew.
Step LeaveGhost(double strength);

// A seal that was picked flies to its picture in the list, and both go out there.
Step FlyToList(const std::string& task);

// The clock and the two bars. The steps show a blow of the ghost.
Row Battle(const Steps& blow);

}  // namespace level1::cave

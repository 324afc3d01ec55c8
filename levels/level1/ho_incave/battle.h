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

// The clock, the two bars and the clicks on the seals. The steps show a seal's sting and a blow of the ghost.
Row Battle(const Steps& sting, const Steps& blow);

}  // namespace level1::cave

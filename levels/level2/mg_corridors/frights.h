// What meets the player in the corridors.
#pragma once

#include "game/content/steps.h"
#include "levels/level2/mg_corridors/maze.h"

namespace level2 {

// A creature, a scare or a trap. What has sprung stays in sight until it is put back.
Step Frighten(const Spot& spot);
Step PutTrapsBack();

}  // namespace level2

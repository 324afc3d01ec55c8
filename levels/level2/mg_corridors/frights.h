// What meets the player in the corridors.
#pragma once

#include "game/content/steps.h"
#include "levels/level2/mg_corridors/maze.h"

namespace level2 {

// A creature, a scare, or a trap up to the moment at which all goes black.
Step Frighten(const Spot& spot);

}  // namespace level2

// Chapter 3, the film town; story.md tells what happened there.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

LevelPlan Level3();

namespace level3 {

Condition LuDied();

Rows Items();
Rows NearChapel();
Rows AlexsDesk();
Rows InChapel();
Rows StainedGlass();
Rows OldStreet();
Rows MovieSet();
Rows MovieScene();
Rows ButcherStore();
Rows OldSaloon();
Rows Cornfield();

// Her fate has been seen, and she stepped on the light.
Condition LuLives();

}  // namespace level3

// Chapter 3, the film town; story.md tells what happened there.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

LevelPlan Level3();

namespace level3 {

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
Condition LuDied();

// Seen through the camera, a glitch collapses like the picture of an old television.
Step FilmAway(const std::string& camera, const std::string& glitch, const std::string& viewfinder,
              const Steps& uncovers = {});

}  // namespace level3

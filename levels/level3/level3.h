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

// What his friends' gifts, and the camera, say to anything in the place that has no answer of its own. So these are its
// last rows. No camera where it has a use: it would take the drop beside that.
Rows Gifts(const std::string& place);
Rows GiftsAndCamera(const std::string& place);

}  // namespace level3

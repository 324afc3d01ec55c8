// The bonus chapter, Eve's own night; story.md tells what happened there.
#pragma once

#include <string>

#include "game/content/place.h"
#include "game/content/steps.h"
#include "game/level_plan.h"

LevelPlan LevelExt();

namespace levelext {

Rows Items();
Rows BarCounter();
Rows RoundRoom();
Rows GloomyCemetery();
Rows NearChapel();
Rows VillageSquare();
Rows Outskirts();
Rows Cave();
Rows MysteriousForest();
Rows Lake();
Rows BasRelief();
Rows Fate();
Rows Memories();
Rows AngelsAndDemons();
Rows Monsters();
Rows InTeahouse();
Rows Release();
Rows FindingWay();

// What the scales behind the clock show, from -4 to 4: one for each choice that was kind, and one less for each that
// was not. `traced`: each is told in the log, too.
int Karma(Level& level, bool traced = false);

}  // namespace levelext

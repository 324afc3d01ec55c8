// The bonus chapter, Eve's own night; story.md tells what happened there.
#pragma once

#include "game/content/place.h"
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

}  // namespace levelext

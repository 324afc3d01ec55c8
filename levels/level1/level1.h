// Chapter 1, the mountain village; story.md tells what happened there.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

LevelPlan Level1();

namespace level1 {

Rows Items();
Rows Belongings();
Rows Drawes();
Rows InCave();
Rows FindWay();
Rows ChildhoodMemories();
Rows MemoriesDeath();
Rows MountainTrail();
Rows AbandonedVillage();
Rows OldKitchen();
Rows VillagePlace();
Rows OutskirtsVillage();

}  // namespace level1

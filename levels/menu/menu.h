// What the game opens on and returns to: the intro, the main menu and the rooms behind it.
#pragma once

#include "game/level_plan.h"

LevelPlan MenuLevel();

ModulePlan MakeIntro();
ModulePlan MakeMainMenu();
ModulePlan MakeCredits();
ModulePlan MakeExtras();
ModulePlan MakeAchievements();
ModulePlan MakeCollectibles();
ModulePlan MakeJigsaw();
ModulePlan MakeSneakPeek();
ModulePlan MakeDownload();

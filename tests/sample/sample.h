// The small test level: a night in a miller's house. It is written exactly as a real level is and is the
// example for those; it has one of everything: two rooms, a zone that opens another zone, a hidden-object
// scene, a mini-game, a composite item, a conversation, a piece of the picture puzzle, a collect item, a map.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

struct ScenePlan;

Rows Kitchen();
Rows Trail();
Rows SampleItems();
extern const ScenePlan ATTIC;
ModulePlan MakeShrine();

LevelPlan SampleLevel();

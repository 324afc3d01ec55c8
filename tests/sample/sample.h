// The small test level: a night in a miller's house. It is written exactly as a real level is and is the
// example for those; it has one of everything: two rooms, a zone that opens another zone, a hidden-object
// scene, a mini-game, a composite item, a conversation, a piece of the picture puzzle, a collect item, a map.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

Rows Kitchen();
Rows Trail();
Rows SampleItems();
Rows Attic();
Rows Shrine();

LevelPlan SampleLevel();

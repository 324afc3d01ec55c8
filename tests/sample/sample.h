// The small test level: a night in a miller's house. It is written exactly as a real level is and is the
// example for those; it has one of everything: two rooms, a zone that opens another zone, a hidden-object
// scene, a mini-game, a composite item, a conversation, a piece of the picture puzzle, a collect item, a map.
#pragma once

#include "game/level_plan.h"

struct PanelsPlan;
struct RoomPlan;
struct ScenePlan;

extern const RoomPlan KITCHEN, TRAIL;
extern const ScenePlan ATTIC;
extern const PanelsPlan SAMPLE_ITEMS;
ModulePlan MakeShrine();

LevelPlan SampleLevel();

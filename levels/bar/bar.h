// The frame story: the therapist's office, and the bar whose consoles lead into the chapters. ../story.md tells it.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"

LevelPlan BarLevel();

namespace bar {

Rows TherapistOffice();
Rows Bar();
Rows StoryCharts();
Rows FinalGame();

}  // namespace bar

// How far the three chapters are, as the bar sees them.
#pragma once

#include <functional>

#include "game/content/stage.h"

namespace bar {

Condition Played(int chapter);
// Chapter 2 or 3 was finished before the other.
Condition PlayedSecond(int chapter);
// Eve has her second, third or fourth talk ready.
Condition TalkOnOffer(int talk);

// The steps for the chapter's ending, from 1 to 3.
Step ByEnding(int chapter, const std::function<Steps(int ending)>& steps);

}  // namespace bar

// How far the three chapters are, as the bar sees them.
#pragma once

#include <functional>

#include "game/content/stage.h"

namespace bar {

// Where Eve is clicked for it. Active once the player comes in after the third talk, with all three chapters finished.
constexpr const char* FOURTH_TALK = "obj_bar_clk_eve_4dlg";

Condition Played(int chapter);
// Chapter 2 or 3 was finished before the other.
Condition PlayedSecond(int chapter);
// Eve has her second, third or fourth talk ready.
Condition TalkOnOffer(int talk);

// The steps for the chapter's ending, from 1 to 3.
Step ByEnding(int chapter, const std::function<Steps(int ending)>& steps);

}  // namespace bar

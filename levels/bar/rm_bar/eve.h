// What Eve says and does behind her counter.
#pragma once

#include "game/content/stage.h"

namespace bar {

// Her four talks, each with what she does during it.
Steps FirstTalk();
Steps SecondTalk();
Steps LaterTalk();  // the third or the fourth, whichever is next

Steps HandOverFirstConsole();
Steps WindMachine();

// How things look, and what she does while she waits.
Step TokensInBowl();
Step ChartOnWall();
Step AtMachine();

}  // namespace bar

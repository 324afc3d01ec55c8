// The library's two puzzles.
#pragma once

#include "game/content/place.h"
#include "game/content/steps.h"

namespace level2 {

// Eight plates on the bookcase are swapped until each animal has its food: win_animals. `opening` follows, and lasts.
Row AnimalPlates(const Step& opening);

// Four cuttings are dragged back into the photograph on the computer's screen: win_newspaper.
inline constexpr const char* PAGE = "obj_computer_interactive";
Row Newspaper();

}  // namespace level2

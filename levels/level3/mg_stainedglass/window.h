// The great window is seen twice: in its mini-game, and from afar in the chapel. `view` is how the names of its
// objects go on after their kind: "stainedglass" for spr_stainedglass_figure_1.
#pragma once

#include <string>

#include "game/content/place.h"

namespace level3 {

// Alex, Lu and the script are in their places.
Condition WindowIsCast();
// The glitch flickers, and the three figures are those that the player fears.
Step WindowLook(const std::string& view);
// Another view of it shows what Alex's walk has come to.
Step WindowAsLeft(const std::string& view);
// The puzzle: Alex's walk over the panes.
Row WindowWalk();

}  // namespace level3

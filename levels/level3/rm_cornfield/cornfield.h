// What the cornfield has in files of its own.
#pragma once

#include "game/content/place.h"

namespace level3::cornfield {

// He stands in the dark row.
inline constexpr const char* MINDER = "spr_cornfield_minder";

// The scarecrow's ropes, which must not cross. The step shows what the win frees.
Row Net(const Step& opens);
// The drawings in the second cage, with one page to turn.
Row Album();
// The talk that decides the ending, the ending, and the way back to the bar.
Rows Finale();

}  // namespace level3::cornfield

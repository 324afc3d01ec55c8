// The memorial's mosaic: ten hours, each a ring round a disc, and twelve links between them. Pieces of one kind trade
// places until all are at home.
#pragma once

#include "game/content/rows.h"

namespace level2 {

// It begins when its four lost rings are back. `opens` is played when it is solved, and lasts.
Row MemorialMosaic(const Step& opens);

}  // namespace level2

// The altar's door, which opens when its carving is painted like the picture beside it.
#pragma once

#include "game/content/place.h"

namespace level1 {

Row PaintPuzzle();

}  // namespace level1

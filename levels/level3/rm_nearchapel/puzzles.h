// The two puzzles before the chapel, each a row of its close-up.
#pragma once

#include "game/content/place.h"

namespace level3 {

// The sign that is drawn on the doors in one line; win_paint_3l.
Row DoorSign();
// The bells on the doors count from 1, clockwise from the top, like the dots beside them.
Step RingBell(int bell);

// The light that is passed across the monument's turning rings; win_energy.
Row ThreeRings();

}  // namespace level3

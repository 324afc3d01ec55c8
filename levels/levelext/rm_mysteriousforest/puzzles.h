// The two puzzles of the wood.
#pragma once

#include "game/content/place.h"
#include "game/content/steps.h"

namespace levelext {

// Seven eyes trade places until they lie in order, from wide awake to fast asleep: win_monument. `falls_asleep` follows,
// and lasts.
Row SevenEyes(const Step& falls_asleep);

// Bottle, rice and mango go to their plate, in any order: win_leftthings. `opens` follows, and lasts.
Row Supper(const Step& opens);

}  // namespace levelext

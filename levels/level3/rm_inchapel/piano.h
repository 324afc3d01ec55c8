// The tune that opens the piano's secret door.
#pragma once

#include "game/content/place.h"

namespace level3 {

Row PianoTune();

}  // namespace level3

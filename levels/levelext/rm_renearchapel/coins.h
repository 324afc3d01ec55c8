// The seven wages in the daymark.
#pragma once

#include "game/content/place.h"

namespace levelext {

// Each coin has to lie in the hole that the drawing gives to its moon; `opens` is what the daymark does then.
Row Wages(const Steps& opens);

}  // namespace levelext

// The puzzle in the wheel's close-up: the hours of a day that ends too soon.
#pragma once

#include "game/content/place.h"

namespace levelext {

// "magicspinningwheel"; at its end the wheel runs free.
Row Hours();

}  // namespace levelext

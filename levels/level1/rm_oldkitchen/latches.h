// The five latches of the kitchen's shutters. All must be turned, and they get in each other's way.
#pragma once

#include "game/content/place.h"

namespace level1 {

Row WindowLatches();

}  // namespace level1

// The pond of the boat race, and what Quick sank in it.
#pragma once

#include "game/content/place.h"

namespace levelext {

Rows Pond();

}  // namespace levelext

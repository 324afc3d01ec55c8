// What the girl in white does in the village square.
#pragma once

#include "game/content/place.h"

namespace level1 {

// Her two memories and three talks, in the order of the story, with what she gives.
Rows GhostInTheSquare();

}  // namespace level1

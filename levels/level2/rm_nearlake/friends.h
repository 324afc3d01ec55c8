// Whether Jacob and Noah live: two choices that do not wait, their films, two talks and the road to the hospital.
#pragma once

#include "game/content/place.h"

namespace level2 {

Rows FriendsAtTheLake();

}  // namespace level2

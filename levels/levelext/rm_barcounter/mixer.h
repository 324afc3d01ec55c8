// The drink that the traveller asks for.
#pragma once

#include "game/content/place.h"

namespace levelext {

Row Mixer();
// What was poured over the spirit, orange or cranberry.
Condition IsMixedWithFruitJuice();

}  // namespace levelext

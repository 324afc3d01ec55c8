// The drink that the traveller asks for.
#pragma once

#include "game/content/place.h"

namespace levelext {

// The traveller.
inline constexpr const char* GUEST = "anm_barcounter_traveler";

Row Mixer();
// What was poured over the spirit, orange or cranberry.
Condition IsMixedWithFruitJuice();

}  // namespace levelext

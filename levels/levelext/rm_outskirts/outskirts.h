// What has a file of its own in the road out of Tarry.
#pragma once

#include "game/content/place.h"

namespace levelext::outskirts {

// On the hot stone by the fire, once it is dry.
constexpr const char* DIARY = "spr_rebonfire_diary";

Row TurningDiary();
Rows GuardChest();

}  // namespace levelext::outskirts

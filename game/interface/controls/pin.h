// Signs that point at something: glows and arrows.
#pragma once

#include <string>

#include "engine/geometry.h"

class Level;

// Hangs the sign over the middle of the target's area, or beside it, so that it goes wherever the target
// goes.
void PinTo(Level& level, const std::string& sign, const std::string& target, Vec beside = {});

// Saved games of earlier versions, in the shape that the game has today. What has moved or changed is known here, and
// nowhere else.
#pragma once

#include "engine/value.h"

// The record of a player, as it is loaded. One that is up to date stays as it is.
void BringUpToDate(Value& global);

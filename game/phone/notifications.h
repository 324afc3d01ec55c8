// The reminders that a phone shows while the game is closed: that the player's energy is back, and that he
// has been away for long.
#pragma once

#include "engine/value.h"

class Engine;

// A list of {type, time, header}; the time is in seconds from now.
Value GetNotifications(const Engine& engine);

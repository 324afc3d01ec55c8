// Clocks that the player plays against: the fuse of a choice, a battery that runs down, a ghost that gathers strength.
//
// The one rule for all of them: a clock counts only while the player looks at what it belongs to. It stands still under
// whatever lies over that, be it a card, a window, the map, an open note or a close-up, while places change, and while
// the player is elsewhere.
//
// A clock is an object, "tmr_incave_ghost", in the scene data of the place that it belongs to. Deleting it ends it.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/scene.h"

class Level;

// Tells the seconds that count, on every frame that has any. One that belongs to a widget, such as the panel of a
// choice, names that. It replaces what ran on the object before.
void RunClock(Level& level, const std::string& clock, std::function<void(double seconds)> tick,
              const std::string& widget = "");
// Strikes each time that so many seconds have counted.
void RunClock(Level& level, const std::string& clock, double seconds, Action strike);
void StopClock(Level& level, const std::string& clock);

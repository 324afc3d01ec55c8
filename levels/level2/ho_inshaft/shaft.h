// The plain code of the lift pit: the phone's battery, the lamps that count the finds, and the watchman's logbook.
#pragma once

#include "game/content/rows.h"

namespace level2::shaft {

constexpr const char* INSTRUMENTS[] = {"syringe", "tweezers",    "ticks",   "tongs", "thing", "scisors",
                                       "pin",     "petri_glass", "glasses", "keys",  "fork",  "clamps"};

// --- countdown.cpp

// Three minutes, which Kayla holds up, beside all that is sought, until she is clicked. They pass only in the scene, and
// on until the watchman stirs; but with the last find the search is won.
Row Countdown();
Condition IsTimeOut();
// For a player who comes back after the time ran out.
Step Recharge();

// --- lamps.cpp

// Each find leaves a light where it lay, and another flies from there to the next lamp beside the telephone.
Row Lamps();

// --- diary.cpp

// Six things go back into their gaps, three on each page. Its event is win_ho_inshaft.
Row Diary(const Condition& needs);

}  // namespace level2::shaft

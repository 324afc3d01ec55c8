// The saloon's three small games. None has rules, reset or skip, so the hint stays. `reward` plays at the win, and
// lasts.
#pragma once

#include "game/content/place.h"

namespace level3 {

// Lights, camera, action. It ends in the event win_mannequininaloop.
Row CaseButtons(const Step& reward);

// Six pairs among twelve cards. It ends in win_cards.
Row CardPairs(const Step& reward);
// From the deck to their places.
Step DealCards();

// Five bottles of fourteen. It ends in win_shots.
Row BottleShooting(const Step& reward);

}  // namespace level3

// The therapist's card game: of eight pairs of fears the player picks the worse, and keeps one fear of each kind for
// the chapters. A pick is saved at once and is final.
#pragma once

#include "game/content/place.h"

// It begins when the box is open, and ends with the event win_phobias, which those steps follow.
Row PhobiaCards(const Steps& afterwards);

// The small search on the pine: five pairs of talismans, each found by a click on one and then on its twin.
#pragma once

#include "game/content/rows.h"

namespace level1 {

// It ends in the event win_treewithtalismans. `reward` plays after the last pair, and lasts.
While TalismanPairs(const Condition& needs, const Step& reward);

}  // namespace level1

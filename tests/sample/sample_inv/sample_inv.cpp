// The old lantern from the attic wants a candle, and the candle a match.
#include "game/content/rows.h"
#include "tests/sample/sample.h"

Rows SampleItems() {
  return {
      Panel{.item = "oldlantern",
            .rows = {Use{.item = "candle", .lasting = {Show("spr_oldlantern_candle")}},
                     Use{.item = "matches",
                         .needs = "use_candle",
                         .too_early = {Say("bbt_oldlantern_no_candle")},
                         .play = {Fade("spr_oldlantern_flame", 1, 0.5)},
                         .lasting = {Show("spr_oldlantern_flame")}},
                     Get{.item = "lantern", .free = true}}},
  };
}

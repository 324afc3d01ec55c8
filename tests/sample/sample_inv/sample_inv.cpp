// The old lantern from the attic wants a candle and a match.
#include "game/content/rows.h"
#include "tests/sample/sample.h"

Rows SampleItems() {
  return {
      Panel{.item = "oldlantern",
            .rows = {Note{"label"}, Ambience{"aud_oldlantern_env", {"use_candle", "use_matches"}},
                     InAnyOrder{.rows = {Use{.item = "candle", .lasting = {Show("spr_oldlantern_candle")}},
                                         Use{.item = "matches", .lasting = {Show("spr_oldlantern_matches")}}},
                                .play = {Fade("spr_oldlantern_flame", 1, 0.5)},
                                .lasting = {Show("spr_oldlantern_flame"), Hide("spr_oldlantern_matches")}},
                     Get{.item = "lantern", .free = true}}},
  };
}

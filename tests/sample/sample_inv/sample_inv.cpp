#include "game/content/panel_plan.h"
#include "tests/sample/sample.h"

// The old lantern from the attic wants a candle, and the candle a match.
const PanelsPlan SAMPLE_ITEMS = {
    .level = "sample",
    .panels = {{.item = "oldlantern",
                .parts = {{.item = "candle", .zone = {Show("spr_oldlantern_candle")}},
                          {.item = "matches",
                           .needs = {"use_candle"},
                           .too_early = {Say("bbt_oldlantern_no_candle")},
                           .play = {PlaySound("aud_use_matches"), Fade("spr_oldlantern_flame", 1, 0.5),
                                    Wait(0.5)},
                           .zone = {Show("spr_oldlantern_flame")}}},
                .yields = "lantern"}},
};

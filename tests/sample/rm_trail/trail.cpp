// Outside: a tree lies across the trail, and something waits behind it.
#include "game/content/rows.h"
#include "game/story.h"
#include "tests/sample/sample.h"

Rows Trail() {
  return {
      Ambience{"aud_room_tone"},
      Exit{"rm_kitchen"},
      Due{.event = "see_light", .play = {PlayFilm("vid_trail_light")}, .after = {Say("bbt_trail_first")}},
      Use{.item = "lantern",
          .play = {Play("anm_trail_use_lantern")},
          .lasting = {Delete("anm_trail_use_lantern"), Show("spr_trail_light")},
          .after = {Say("bbt_trail_shrine")}},
      Exit{.to = "mg_shrine", .needs = "use_lantern"},
      Due{.event = "see_finalstory3", .needs = "win_shrine", .play = {PlayFilm("vid_trail_dawn")}},
      Due{.needs = "see_finalstory3", .play = {Do(EndStory)}},
  };
}

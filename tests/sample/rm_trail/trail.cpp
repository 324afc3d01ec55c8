#include "game/content/room_plan.h"
#include "game/story.h"
#include "tests/sample/sample.h"

// Outside: a tree lies across the trail, and something waits behind it.
const RoomPlan TRAIL = {
    .name = "trail",
    .ambience = "aud_room_tone",
    .uses = {{.item = "lantern",
              .play = {PlaySound("aud_use_lantern"), Play("anm_trail_use_lantern")},
              .room = {Delete("anm_trail_use_lantern"), Show("spr_trail_light"), Enable("gmg_trail_shrine")},
              .after = {Say("bbt_trail_shrine")}}},
    .films = {{.event = "see_light", .after = {Say("bbt_trail_first")}},
              {.event = "see_finalstory3",
               .video = "vid_trail_dawn",
               .needs = {"win_shrine"},
               .after = {Do(EndStory)}}},
    // For whoever was thrown out during the credits.
    .open = {IfDone("see_finalstory3", {Do(EndStory)})},
};

#include "game/content/room_plan.h"
#include "tests/sample/sample.h"

// The miller's kitchen, where the player wakes. A drawer inside the cupboard holds what is needed to get out.
const RoomPlan KITCHEN = {
    .name = "kitchen",
    .ambience = "aud_room_tone",
    .gets = {{.item = "knife"}},
    .uses =
        {
            {.item = "knife",
             .play = {PlaySound("aud_use_knife"), Play("anm_kitchen_use_knife")},
             .room = {Delete("anm_kitchen_use_knife"), Show("spr_kitchen_ladder"),
                      Enable("gho_kitchen_attic")},
             .after = {Say("bbt_kitchen_ladder")}},
            {.item = "key",
             .play = {PlaySound("aud_use_key"), Play("anm_kitchen_use_key")},
             .room = {Delete("anm_kitchen_use_key"), Enable("grm_kitchen_trail")},
             .after = {Say("bbt_kitchen_door_open")}},
        },
    .zones =
        {
            {.name = "cupboard", .gets = {{.item = "candle"}}, .notes = {"letter"}, .stays = true},
            {.name = "drawer", .gets = {{.item = "key"}, {.item = "matches"}}},
        },
    .meetings = {{.name = "farmer", .object = "spr_kitchen_farmer"}},
    .first = {Say("bbt_kitchen_first")},
};

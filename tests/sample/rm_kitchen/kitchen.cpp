// The miller's kitchen, where the player wakes. A drawer inside the cupboard holds what is needed to get out.
#include "game/content/rows.h"
#include "tests/sample/sample.h"

Rows Kitchen() {
  return {
      Ambience{"aud_room_tone"},
      Due{.event = "see_kitchen", .play = {Say("bbt_kitchen_first")}},
      Click{.event = "dlg_farmer",
            .object = "spr_kitchen_farmer",
            .play = {Converse("farmer", {.figure = "spr_kitchen_farmer"})},
            .lasting = {Delete("spr_kitchen_farmer")},
            .free = true},
      Get{"knife"},
      Zone{.name = "cupboard",
           .until = Never(),
           .rows = {Get{"candle"}, Note{"letter"},
                    Zone{.name = "drawer", .rows = {Get{"key"}, Get{"matches"}}}}},
      Use{.item = "knife",
          .play = {Play("anm_kitchen_use_knife")},
          .lasting = {Delete("anm_kitchen_use_knife"), Show("spr_kitchen_ladder")},
          .after = {Say("bbt_kitchen_ladder")}},
      Exit{.to = "ho_attic", .needs = "use_knife"},
      Use{.item = "key",
          .play = {Play("anm_kitchen_use_key")},
          .lasting = {Delete("anm_kitchen_use_key")},
          .after = {Say("bbt_kitchen_door_open")}},
      Exit{.to = "rm_trail", .needs = "use_key"},
  };
}

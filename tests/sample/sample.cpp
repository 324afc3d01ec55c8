#include "tests/sample/sample.h"

#include "game/content/planned_module.h"
#include "game/story.h"

LevelPlan SampleLevel() {
  return {
      .name = "sample",
      .progress_type = "std",
      .start_room = "rm_kitchen",
      .modules = {Plan("rm_kitchen", Kitchen), Plan("rm_trail", Trail), Plan("ho_attic", Attic),
                  Plan("mg_shrine", Shrine)},
      .progress = Story(R"(
          opn_kitchen see_kitchen dlg_farmer get_knife get_candle get_key get_matches use_knife win_attic
          use_candle use_matches get_lantern use_key
          opn_trail see_light use_lantern win_shrine see_finalstory3
          get_collect2_obj_24@rm_kitchen get_collect_item_0_1@rm_trail)"),
      .combination = Plan("sample_inv", SampleItems),
      .start = StartStory,
  };
}

#include "tests/sample/sample.h"

#include "game/content/panel_plan.h"
#include "game/content/room_plan.h"
#include "game/content/scene_plan.h"
#include "game/story.h"

LevelPlan SampleLevel() {
  return {
      .name = "sample",
      .progress_type = "std",
      .start_room = "rm_kitchen",
      .modules = {MakeRoom(KITCHEN), MakeRoom(TRAIL), MakeScene(ATTIC), MakeShrine()},
      .progress =
          {
              {"opn_kitchen", "rm_kitchen"},
              {"dlg_farmer", "rm_kitchen", {{}}},
              {"get_knife", "rm_kitchen", {{}}},
              {"get_candle", "rm_kitchen", {{}}},
              {"get_key", "rm_kitchen", {{}}},
              {"get_matches", "rm_kitchen", {{}}},
              {"use_knife", "rm_kitchen", {{"get_knife"}}},
              {"win_attic", "rm_kitchen", {{"use_knife"}}},
              {"use_candle", "", {{"get_candle", "win_attic"}}},
              {"use_matches", "", {{"get_matches", "use_candle"}}},
              {"get_lantern", "", {{"use_matches"}}},
              {"use_key", "rm_kitchen", {{"get_key"}}},
              {"opn_trail", "rm_trail"},
              {"see_light", "rm_trail"},
              {"use_lantern", "rm_trail", {{"use_key", "get_lantern"}}},
              {"win_shrine", "rm_trail", {{"use_lantern"}}},
              {"see_finalstory3", "rm_trail", {{"win_shrine"}}},
              {"get_collect2_obj_24", "rm_kitchen"},
              {"get_collect_item_0_1", "rm_trail"},
          },
      .combination = MakePanels(SAMPLE_ITEMS),
      .start = StartStory,
  };
}

#include "levels/level3/level3.h"

#include "game/content/planned_module.h"
#include "game/places/module.h"
#include "game/story.h"

using namespace level3;

namespace {

constexpr const char* STORY = R"(
  beg_level3 opn_nearchapel dlg_lu1 see_transformation1 get_bluntblade get_fob get_grindstone
  use_fob clk_readnote_nearchapel get_redmarker get_videocamera
  use_videocamera_1 get_strap get_brokenladder
  use_strap use_grindstone get_sharpenedmachete
  use_sharpenedmachete win_alexsdesk use_bell_3l use_redmarker1 win_paint_3l

  opn_inchapel

  win_stainedglass

  opn_oldstreet

  win_butcherstore

  opn_oldsaloon

  win_moviescene get_coloredbone55

  see_portal win_movieset

  opn_cornfield

  see_finalstory3

  get_collect_item_3_1@rm_inchapel
  get_collect_item_3_2@rm_oldsaloon
  get_collect_item_3_3@rm_cornfield
  get_collect2_obj_11@rm_inchapel
  get_collect2_obj_12@rm_nearchapel
  get_collect2_obj_13@rm_oldsaloon
  get_collect2_obj_14@rm_cornfield
  get_collect2_obj_15@rm_oldstreet
)";

}  // namespace

LevelPlan Level3() {
  return {
      .name = "level3",
      .progress_type = "std",
      .start_room = "rm_nearchapel",
      .modules = {Plan("mg_moviescene", MovieScene)},
      .progress = Story(STORY),
      .combination = Make<Module>("level3_inv"),
      .start = StartStory,
  };
}

#include "levels/level2/level2.h"

#include "game/content/planned_module.h"
#include "game/story.h"

using namespace level2;

namespace {

constexpr const char* STORY = R"(
  beg_level2 opn_cafe dlg_friends1 see_deathcall1 clk_oliviaphone dlg_friends2 see_olivialeaves see_weeklater

  opn_library clk_notelibrary get_cassiopeiaconstellation clk_sticker get_sealedbox get_librarianfigurine
  use_librarianfigurine get_orionconstellation get_chain
  use_cassiopeiaconstellation use_orionconstellation get_griffinsign get_feather
  use_griffinsign use_chain win_animals get_paperknife get_astrologicalsign13
  use_paperknife get_boxkey get_filmreel
  use_feather use_boxkey get_astrologicalsign23 get_cattoy
  use_cattoy get_astrologicalsign33 get_wire
  use_astrologicalsign33 get_bonefinger get_librarycard
  use_librarycard use_wire use_filmreel win_newspaper get_booknumber see_scare2_1
  use_booknumber

  win_townlegend see_gotofuneral

  opn_cemetery dlg_friends3 see_lightning
  get_secateurs see_scare2_2 use_bonefinger use_secateurs get_skullring get_brokenstatuette
  get_candle_2l use_skullring get_lighter get_statuettepart13
  use_candle_2l use_lighter get_lever get_hook
  use_lever win_altar2 get_statuettepart23 get_bucket
  use_hook use_bucket get_cane get_waterinbucket use_waterinbucket get_bucketempty

  opn_nearlake see_jacobtrapped choice_2_1 dlg_friends4 see_phonelost
  get_metalflower use_metalflower get_statuettepart33 get_net
  get_glue use_statuettepart33 use_glue get_angelstatuette

  use_angelstatuette
  win_boardgame get_deathdate get_lace
  use_deathdate get_oliviasmedallion

  use_oliviasmedallion clk_notehandbarrow get_bloodvial get_staplegun use_bloodvial get_hourglass get_metalrim
  use_lace use_metalrim use_net use_staplegun get_improvisedscoopnet use_improvisedscoopnet
  win_inwater get_wreath see_noahdrowns see_noahfate choice_2_2

  use_hourglass use_wreath get_batwing get_oliviasphoto
  use_oliviasphoto get_mosaicpart14 get_bateye

  use_batwing use_bateye get_bronzekey get_gamecall use_gamecall
  get_kaylasphone clk_kaylasphone opn_kaylasphone win_mysteriousphoto dlg_friends5

  opn_nearhospital get_dischargedphone get_folder get_mosaicpart24
  get_glasscutter use_bronzekey use_glasscutter get_caduceusamulet get_damagedpowerbank
  use_caduceusamulet get_silverkey get_bandaid use_silverkey
  use_damagedpowerbank use_bandaid get_flashlight get_powerbank use_flashlight

  win_corridors

  opn_inhospital get_doctorfigurine get_scalpel get_mosaicpart34 get_solvent use_solvent

  use_scalpel get_nursefigurine use_doctorfigurine use_nursefigurine get_mosaicpart44 get_codewheel
  use_mosaicpart44 win_mosaic get_hint get_powder
  use_hint use_codewheel win_code clk_notefolder get_brush

  use_brush use_powder clk_cartnote get_plasticheart clk_bedsheetrope get_bedsheetrope
  use_plasticheart get_jack use_jack use_bedsheetrope

  win_inshaft win_ho_inshaft see_finalstory2

  get_collect_item_2_1@rm_library
  get_collect_item_2_2@rm_nearlake
  get_collect_item_2_3@rm_inhospital
  get_collect2_obj_6@rm_cemetery
  get_collect2_obj_7@rm_library
  get_collect2_obj_8@rm_nearhospital
  get_collect2_obj_9@rm_nearlake
  get_collect2_obj_10@rm_inhospital
)";

}  // namespace

LevelPlan Level2() {
  return {
      .name = "level2",
      .progress_type = "std",
      .start_room = "rm_cafe",
      .modules = {Plan("rm_cafe", Cafe), Plan("rm_library", Library), Plan("ho_townlegend", TownLegend),
                  Plan("rm_cemetery", Cemetery), Plan("mg_boardgame", BoardGame),
                  Plan("rm_nearlake", NearLake), Plan("ho_inwater", InWater),
                  Plan("rm_nearhospital", NearHospital), Plan("mg_corridors", Corridors),
                  Plan("rm_inhospital", InHospital), Plan("ho_inshaft", InShaft)},
      .progress = Story(STORY),
      .combination = Plan("level2_inv", level2::Items),
      .ambient_tracks = 8,
      .start = StartStory,
  };
}

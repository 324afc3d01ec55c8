#include "levels/level3/level3.h"

#include "game/content/misuse.h"
#include "game/content/planned_module.h"
#include "game/content/steps.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/story.h"

using namespace level3;

namespace {

constexpr const char* STORY = R"(
  beg_level3 opn_nearchapel dlg_lu1 see_transformation1 get_bluntblade get_fob get_grindstone
  use_fob clk_readnote_nearchapel get_redmarker get_videocamera
  use_videocamera_1 get_strap get_brokenladder
  use_strap use_grindstone get_sharpenedmachete
  use_sharpenedmachete win_alexsdesk use_bell_3l use_redmarker1 win_paint_3l

  get_sheetofpaper opn_inchapel choice_3_1 get_screws use_sheetofpaper use_redmarker2 get_pianoclue get_alexsfigurine
  clk_readscript get_moviescript1 use_pianoclue win_notes get_circlepart13 get_amuletfirecracker
  use_videocamera_2 get_screwdriver get_circlepart23
  use_screws use_screwdriver get_ladder
  use_ladder get_circlepart33 use_amuletfirecracker use_circlepart33 win_energy get_lufigurine

  use_alexsfigurine use_lufigurine use_moviescript1 win_stainedglass get_elementstone14
  see_mysterious_light see_scare_3_1 get_ominousskull
  use_ominousskull get_amuletfilm get_elementstone24 use_amuletfilm get_chisel_3lvl get_elementstone34
  use_chisel_3lvl get_emptyoiler get_elementstone44 use_elementstone44

  see_lusfate see_anm_door dlg_lu2 get_protectivetalisman1

  opn_oldstreet see_zudwaits dlg_zud_1 see_transformation2 use_videocamera_3 get_twoprongfork
  use_twoprongfork get_horseshoehalf2 get_carabiner get_horseshoehalf1
  use_horseshoehalf1 use_horseshoehalf2 get_storekey get_lever_3l use_storekey

  win_butcherstore

  use_chophammer use_emptyoiler get_oil use_lever_3l use_carabiner use_oil see_saloonsign

  opn_oldsaloon see_scare_3_2 dlg_zud2 get_coloredbone15
  get_dorag get_reticule get_stuffedhyena clk_notegametable use_dorag_1 get_mirror get_coloredbone25

  use_mirror win_mysterioustotem get_sickle use_sickle get_stuffedboar get_coloredbone35

  use_stuffedboar use_stuffedhyena get_oldmedallion get_brokenrevolver
  use_oldmedallion get_perfume get_coloredbone45
  use_perfume use_dorag_2 win_mannequininaloop get_statuettesheriff clk_scenario

  get_moviescript2 use_moviescript2 use_videocamera_4
  win_moviescene get_coloredbone55
  see_maginary_victory choice_3_2 see_jaisfate get_dischargedcamera dlg_zud3 get_protectivetalisman2
  use_coloredbone55 get_bonetongs get_revolvercylinder

  use_bonetongs get_statuettebandit use_statuettesheriff use_statuettebandit get_preciousring get_revolvertrigger
  use_preciousring win_cards get_bullets
  use_revolvercylinder use_revolvertrigger use_bullets get_chargedrevolver
  use_chargedrevolver win_shots get_amonogram get_videocamerabattery

  use_videocamerabattery get_videocamera2 use_videocamera2 see_portal win_movieset

  opn_cornfield see_transformation3 see_scare_3_3 get_brokentractor get_pmonogram
  use_pmonogram use_amonogram get_pumpkin get_cagekey clk_readnote_cornfield
  use_cagekey get_poker get_headdrawing use_poker get_knife get_tractortube
  use_knife use_headdrawing get_pumpkinhead
  use_pumpkinhead win_net get_tractorwheel get_alexsphoto use_alexsphoto get_tractorcabin
  use_tractorwheel use_tractortube use_tractorcabin get_toytractor
  use_toytractor clk_lookatdrawings get_guidinglantern
  use_guidinglantern dlg_defeatfears see_finalstory3

  get_collect_item_3_1@rm_inchapel
  get_collect_item_3_2@rm_oldsaloon
  get_collect_item_3_3@rm_cornfield
  get_collect2_obj_11@rm_inchapel
  get_collect2_obj_12@rm_nearchapel
  get_collect2_obj_13@rm_oldsaloon
  get_collect2_obj_14@rm_cornfield
  get_collect2_obj_15@rm_oldstreet
)";

Condition FateIs(int outcome) {
  return Condition(
      [outcome](Level& level) { return level.progress.Saved("see_lusfate", "state", 0) == outcome; });
}

}  // namespace

Condition level3::LuLives() { return {"see_lusfate", FateIs(1)}; }

Condition level3::LuDied() { return FateIs(2); }

Step level3::FilmAway(const std::string& camera, const std::string& glitch, const std::string& viewfinder,
                      const Steps& uncovers) {
  return InOrder({Bring(camera, glitch), Fade(viewfinder, 1, 0.3), Shake(glitch, 8, 0.8),
                  Scale(glitch, {1.1, 0.02}, 0.25, Curve::EASE_IN), Scale(glitch, {0, 0.02}, 0.2),
                  Together({Wait(0.5), InOrder(uncovers)}), Fade(viewfinder, 0, 0.3)});
}

Rows level3::Gifts(const std::string& place) {
  return {InVain("protectivetalisman1", place, "level3_glass"),
          InVain("protectivetalisman2", place, "level3_star")};
}

Rows level3::GiftsAndCamera(const std::string& place) {
  return {Gifts(place), InVain("videocamera", place, "level3_camera")};
}

LevelPlan Level3() {
  return {
      .name = "level3",
      .progress_type = "std",
      .start_room = "rm_nearchapel",
      .modules = {Plan("rm_nearchapel", NearChapel), Plan("ho_alexsdesk", AlexsDesk),
                  Plan("rm_inchapel", InChapel), Plan("mg_stainedglass", StainedGlass),
                  Plan("rm_oldstreet", OldStreet), Plan("ho_movieset", MovieSet),
                  Plan("mg_moviescene", MovieScene), Plan("ho_butcherstore", ButcherStore),
                  Plan("rm_oldsaloon", OldSaloon), Plan("rm_cornfield", Cornfield)},
      .progress = Story(STORY),
      .combination = Plan("level3_inv", level3::Items),
      .panel_sparkles = {.custom = false},
      .ambient_tracks = 10,
      .start = StartStory,
  };
}

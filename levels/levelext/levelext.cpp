#include "levels/levelext/levelext.h"

#include <string>
#include <utility>

#include "engine/engine.h"
#include "game/content/planned_module.h"
#include "game/content/rows.h"
#include "game/interface/cards/thought_bar.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/story.h"

using namespace levelext;

namespace {

constexpr const char* STORY = R"(
  beg_levelext opn_barcounter see_intro4lvl dlg_traveler1 win_mix dlg_traveler2 see_gotogame

  opn_roundroom opn_mysteriousaltar get_vintagecase get_dragoneye get_codewheel
  use_dragoneye get_darknessessence get_lighter4 use_lighter4_1 win_basrelief
  use_codewheel use_pictureplate win_vintagecase_mmg clk_readingnote_vintagecase get_riddle1 get_skullkey
  use_skullkey

  opn_gloomycemetery dlg_ghost1_lvl4 get_unusualcamera
  get_chisel4 get_viewfinder get_mysteriousrune14
  use_chisel4 get_lens get_lightessence
  use_darknessessence use_lightessence get_cameracartridge1 get_demonfigurine
  use_lens use_cameracartridge1 use_viewfinder get_mysterycamera1 use_mysterycamera1 get_unusualcamera2

  opn_renearchapel see_lost_memories get_mysteriousrune24
  use_lighter4_2 get_arrowlever get_mysteriousrune34
  use_demonfigurine use_arrowlever win_angelsanddemons get_stoneheart get_mysteriousrune44
  use_stoneheart get_curseddoll use_curseddoll get_pyramidtop get_magicaldeveloper
  use_magicaldeveloper get_pyramidclue
  use_mysteriousrune44 use_pyramidtop get_bag use_pyramidclue win_pyramid get_deathsymbol get_inlaidshield
  use_inlaidshield get_jeweledcup get_infinitysymbol
  use_jeweledcup use_bag get_soilbag use_soilbag
  win_cryptentrance clk_readingnote_cryptentrance get_vesselofmemories03
  use_vesselofmemories03 get_vesselofmemories13
  use_vesselofmemories13 get_vesselofmemories23
  use_vesselofmemories23 get_vesselofmemories33
  use_vesselofmemories33 win_memories dlg_ghost2_lvl4 see_comeback1

  choice4_1 use_deathsymbol use_infinitysymbol clk_readingnote_mysteriousaltar get_riddle2 get_doorring
  use_doorring see_anm_portal2

  opn_villagesquare dlg_villagehead get_villageheadring
  get_longbranch get_evilmask clk_readingnote_puppettheatre clk_unrollingscroll
  use_villageheadring get_goodmask get_hook
  use_evilmask use_goodmask get_bell4 get_fishinglinereel
  use_hook use_fishinglinereel get_improvisedrod use_improvisedrod win_pond get_wetdiary get_littlekey4
  use_littlekey4 get_brokenpuppet get_metalcylinder see_villagehead_trouble
  use_bell4 use_metalcylinder get_cameracartridge2 get_poster12
  use_cameracartridge2 get_mysterycamera2 use_mysterycamera2 get_unusualcamera3
  choice4_2 win_monsters

  opn_outskirts get_turtlefigurine get_dagger get_drybranches get_puppethead
  use_turtlefigurine get_puppethand get_drumstick
  use_puppethand use_puppethead get_evepuppet use_evepuppet get_poster22 get_corkscrew
  use_poster22 win_bulletinboard get_pipa get_blowgun
  use_riddle2 use_pipa use_drumstick win_livingchest get_oiler get_sleepingpotion
  use_dagger get_musicdisc get_devicedetail
  use_corkscrew use_oiler get_oil4 use_oil4 win_inteahouse use_cavemodel get_flint4 get_dartbase
  use_drybranches use_flint4 use_wetdiary clk_turningdiary get_threads get_charmremovalamulet
  use_charmremovalamulet

  opn_cave get_feathers
  use_dartbase use_feathers use_threads use_sleepingpotion get_loadedblowgun
  use_loadedblowgun see_putsellertosleep clk_attachingshackles
  clk_note_strangedevice get_paint get_spinningwheel
  use_spinningwheel win_magicspinningwheel clk_openingbox get_protectivegloves get_musicbox
  use_protectivegloves get_stencil use_stencil use_paint get_boxlever
  use_devicedetail win_release see_ritualcancel dlg_salesman see_comeback2

  choice4_3 clk_readingnote2_mysteriousaltar get_riddle3 get_dancerfigurine
  use_dancerfigurine use_boxlever use_musicdisc get_birdwing get_biolocationpendulum
  use_birdwing see_anm_portal3

  opn_mysteriousforest get_spyglasspart14 get_brokenspyglass
  use_biolocationpendulum get_clippers use_clippers get_lizardamulet get_broomstick
  use_broomstick get_snakeamulet get_spyglasspart24
  use_lizardamulet use_snakeamulet win_monument get_cameracartridge3 get_spyglasspart34
  use_cameracartridge3 get_mysterycamera3 use_mysterycamera3 get_unusualcrystal get_magictalisman
  use_magictalisman get_spyglasspart44
  use_unusualcrystal use_spyglasspart44 get_unusualspyglass use_unusualspyglass win_findingway

  opn_lake choice4_4 get_ancientstaff get_stonetotem clk_openingscroll get_domesticationscroll
  use_riddle3 use_domesticationscroll win_leftthings get_offering get_animalfang13
  use_stonetotem use_offering get_woodenhandle get_animalfang23
  use_woodenhandle get_pickax use_pickax win_blockedwell get_plantpoison get_animalfang33
  use_plantpoison get_animalskull use_animalskull get_glowingball
  use_animalfang33 use_glowingball get_defensivestaff use_defensivestaff see_comeback3

  win_fate see_endofgame clk_readingnote_knife

  get_collect2_obj_16@rm_gloomycemetery
  get_collect2_obj_17@rm_renearchapel
  get_collect2_obj_18@rm_villagesquare
  get_collect2_obj_19@rm_outskirts
  get_collect2_obj_20@rm_cave
  get_collect2_obj_21@rm_mysteriousforest
  get_collect2_obj_22@rm_lake
  get_collect2_obj_23@rm_roundroom
  get_collect_item_4_1@rm_gloomycemetery
  get_collect_item_4_2@rm_mysteriousforest
  get_collect_item_4_3@rm_villagesquare
)";

// A module joins the plan as soon as its folder has rows.
std::vector<ModulePlan> Modules() {
  return {
      // The Moth, from Eve's side of the bar
      Plan("rm_barcounter", BarCounter),
      // Behind the clock
      Plan("rm_roundroom", RoundRoom),
      // The cemetery by the sea
      Plan("rm_gloomycemetery", GloomyCemetery),
      // The chapel on its hill
      Plan("rm_renearchapel", NearChapel),
      // Tarry
      Plan("rm_villagesquare", VillageSquare),
      // The road out of Tarry
      Plan("rm_outskirts", Outskirts),
      // Where Quick spins the night
      Plan("rm_cave", Cave),
      // The wood of lamps
      Plan("rm_mysteriousforest", MysteriousForest),
      // The lake before dawn
      Plan("rm_lake", Lake),
      // Her carved wall
      Plan("ho_basrelief", BasRelief),
      // The dream
      Plan("mg_fate", Fate),
      // Pell's memories
      Plan("ho_memories", Memories),
      // The merry-go-round of dreams
      Plan("mg_angelsanddemons", AngelsAndDemons),
      // The beasts in the road
      Plan("mg_monsters", Monsters),
      // Those who wait for tomorrow
      Plan("ho_inteahouse", InTeahouse),
      // The four morning hours
      Plan("mg_release", Release),
      // Dreams that were torn in two
      Plan("ho_findingway", FindingWay),
  };
}

}  // namespace

int levelext::Karma(Level& level, bool traced) {
  const std::pair<const char*, Condition> kind_answers[] = {
      {"choice4_1", Answered("choice4_1", 1)},
      {"choice4_2", Answered("choice4_2", 1)},
      {"dlg_salesman", Answered("dlg_salesman", 2)},
      {"choice4_4", Any({Answered("choice4_4", 1), Answered("choice4_4", 3)})}};
  int karma = 0;
  for (const auto& [choice, is_kind] : kind_answers) {
    if (!level.progress.IsEventDone(choice)) continue;
    const bool kind = is_kind(level);
    karma += kind ? 1 : -1;
    if (!traced) continue;
    level.engine.Trace(std::string("#### altar: ") + choice);
    if (kind) level.engine.Trace("## altar: +");
    level.engine.Trace("## karma = " + std::to_string(karma));
    level.engine.Trace("");
  }
  return karma;
}

LevelPlan LevelExt() {
  return {
      .name = "levelext",
      .progress_type = "ext",
      .start_room = "rm_barcounter",
      .modules = Modules(),
      .progress = Story(STORY),
      .combination = Plan("levelext_inv", levelext::Items),
      .start = StartStory,
  };
}

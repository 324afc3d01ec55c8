/*
 * Puts the chapter together in one plan for the game. Level1 hands over the rows of its scenes
 * through Plan, which pairs a name with the function that makes them, along with the story, a text
 * of event names in STORY. Scenes and story are tied by these names: `win_drawes` and `use_flint3`
 * in the text are the same words that the rows use, so a name changed on one side has to be
 * changed on the other. The composite items stand apart from the scenes, as the plan's
 * combination.
 */
#include "levels/level1/level1.h"

#include "game/content/planned_module.h"
#include "game/story.h"

using namespace level1;

namespace {

// A raw string, so everything up to the closing bracket and quote belongs to the story, and a C++
// comment in here would become part of it. The numbers in the names are not regular: the flint is
// `use_flint_1` the first time and `use_flint2` the second, and a single `use_bell` follows three
// bells that are got one by one. Where a name has an `@`, a room stands after it.
constexpr const char* STORY = R"(
  beg_level1 opn_mountaintrail clk_takeoffhelmet
  get_insense12 get_ancienttalisman get_basecompass get_vintagehairpin
  use_vintagehairpin get_seeds get_flint
  use_seeds get_ancientplate get_shatteredsphere
  use_ancienttalisman use_ancientplate win_treewithtalismans get_travelersamulet
  use_travelersamulet get_waterinbottle get_insense22
  use_insense22 use_flint_1 get_axe get_binoculars
  use_axe get_piecebark see_scare2 win_belongings
  use_claspknife get_redlantern use_redlantern get_arrowcompass get_partsphere13
  clk_opencap use_waterinbottle use_piecebark use_arrowcompass get_selfmadecompass
  use_selfmadecompass use_binoculars win_findway see_waytovillage

  opn_abandonedvillage clk_monsters1
  get_woodencup use_woodencup get_reisin get_partsphere23
  get_bronzelotus use_bronzelotus get_fireworksrecipe get_partsphere33
  use_partsphere33 use_reisin get_jadesphere
  use_jadesphere get_housekey get_wick choice_1_1 use_housekey get_ancientlock

  opn_oldkitchen see_monster3 see_scare1 win_window get_forceps use_forceps
  get_figurineidol1 get_charcoal get_figurineidol2 use_figurineidol1 use_figurineidol2
  get_handlelocker use_handlelocker win_drawes
  get_sulfur use_sulfur use_charcoal use_potassiumnitrate get_gunpowderfireworks
  get_winevessel use_winevessel use_gunpowderfireworks use_wick get_ancientfirework
  use_ancientfirework use_flint2 see_ghost1 dlg_ghost1 get_beatingheart use_beatingheart see_purifiyng

  opn_villageplace see_memories1 win_childhoodmemories dlg_ghost2 get_brokenlantern
  see_scare_in_water use_ancientlock get_jadehorn get_ancientcoin
  use_ancientcoin get_jadeeye use_jadehorn use_jadeeye get_chisel get_silkscarf get_coloredglass
  use_chisel win_oldfountain
  get_kettle use_kettle get_bowl use_bowl
  see_memories2 dlg_ghost_youthmemories dlg_ghost3 get_teabrush get_puppet
  use_teabrush get_candle get_needlewiththread get_oldsnake
  use_coloredglass use_candle use_flint3 get_burninglantern
  use_burninglantern use_puppet win_memoriesdeath see_waythroughthefog

  opn_outskirtsvillage get_stonedragon use_stonedragon
  clk_readnote get_strangeskull get_scissors get_coilsnake
  use_silkscarf use_scissors use_needlewiththread use_coilsnake get_kite
  use_kite get_bell23 get_bottlepaint use_bottlepaint win_paint
  get_shovel use_shovel get_littlekey use_littlekey get_fan get_paper get_silverbar
  use_paper use_flint4 use_fan use_silverbar get_gongplate
  use_gongplate get_mysteriousamulet get_bell13 get_bell33
  use_mysteriousamulet use_bell get_amuletfrommonsters
  use_amuletfrommonsters see_breakingbarrier win_incave see_finalstory1

  get_collect_item_1_1@rm_oldkitchen
  get_collect_item_1_2@rm_outskirtsvillage
  get_collect_item_1_3@rm_mountaintrail
  get_collect2_obj_1@rm_mountaintrail
  get_collect2_obj_2@rm_abandonedvillage
  get_collect2_obj_3@rm_oldkitchen
  get_collect2_obj_4@rm_villageplace
  get_collect2_obj_5@rm_outskirtsvillage
)";

}  // namespace

// The start room has to be among the modules, and it is the room that the story opens first.
LevelPlan Level1() {
  return {
      .name = "level1",
      .progress_type = "std",
      .start_room = "rm_mountaintrail",
      .modules = {Plan("ho_belongings", Belongings), Plan("ho_drawes", Drawes), Plan("ho_incave", InCave),
                  Plan("mg_findway", FindWay), Plan("mg_childhoodmemories", ChildhoodMemories),
                  Plan("mg_memoriesdeath", MemoriesDeath), Plan("rm_mountaintrail", MountainTrail),
                  Plan("rm_abandonedvillage", AbandonedVillage), Plan("rm_oldkitchen", OldKitchen),
                  Plan("rm_villageplace", VillagePlace), Plan("rm_outskirtsvillage", OutskirtsVillage)},
      .progress = Story(STORY),
      .combination = Plan("level1_inv", level1::Items),
      .panel_sparkles = {.hardcore = false, .custom = false},
      .ambient_tracks = 6,
      .start = StartStory,
  };
}

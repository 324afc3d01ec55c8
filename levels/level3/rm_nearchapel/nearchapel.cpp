// Before the chapel, where the chapter begins. Alex pictures Lu's fall, and the set turns into what he fears. Desk and
// monument get him through the doors; the roof and the monument's two doors wait for what he finds inside.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/level3/level3.h"
#include "levels/level3/rm_nearchapel/puzzles.h"

using level3::LuLives;

namespace {

// --- The doors

Step RingAllBells() {
  Steps bells;
  for (int bell = 1; bell <= 8; ++bell) bells.push_back(InOrder({Wait(0.06 * bell), level3::RingBell(bell)}));
  return Together(bells);
}

Rows ChapelDoors() {
  return {
      Get{.item = "bluntblade", .free = true},
      Use{.item = "bell",
          .event = "use_bell_3l",
          .place = "obj_chapeldoors_use_bell",
          .play = {Take("get_bluntblade"), PutDown("bell", "spr_chapeldoors_bell_4"), RingAllBells()},
          .lasting = {Show("spr_chapeldoors_bell_4")},
          .thought = "bbt_chapeldoors_use_bell",
          .wrong = {Together({level3::RingBell(3), level3::RingBell(5)})},
          .energy = "bell"},
      Use{.item = "redmarker",
          .event = "use_redmarker1",
          .place = "obj_chapeldoors_use_redmarker",
          .needs = "use_bell_3l",
          .too_early = {Refuse("bbt_chapeldoors_redmarker")},
          .play = {Together({Fade("obj_chapeldoors_dots", 1, 0.4), level3::RingBell(1)}),
                   Say("bbt_chapeldoors_paint"), Fade("spr_chapeldoors_dot_light_1", 1, 0.3)},
          .lasting = {Show("obj_chapeldoors_dots"), Show("spr_chapeldoors_dot_light_1")},
          .thought = "bbt_chapeldoors_use_redmarker",
          .wrong = {RingAllBells()}},
      level3::DoorSign(),
      InVain("sharpenedmachete", "obj_chapeldoors_use_redmarker", "chapeldoors_blade"),
      InVain({"videocamera", "bell"}, "obj_chapeldoors_use_redmarker"),
      InVain("fob", "obj_chapeldoors_use_bell", "chapeldoors_fob"),
      InVain("sheetofpaper", "obj_chapeldoors_use_redmarker", "chapeldoors_sheetofpaper"),
  };
}

// --- The desk

constexpr const char* THORNS = "spr_overgrowndesk_thorns";

Steps CutTheThorns() {
  const std::string machete = "spr_overgrowndesk_machete";
  Steps steps = {Take("get_fob"), Fade(machete, 1, 0.15)};
  for (const double x : {-220.0, 60.0, -80.0}) {
    steps.push_back(Together({Move(machete, {x, 0}, 0.3), Turn(machete, -0.9, 0.3)}));
    steps.push_back(Together({Move(machete, {x + 40, 110}, 0.15), Turn(machete, 0.9, 0.15, Curve::EASE_IN)}));
    steps.push_back(Meanwhile({Shake(THORNS, 8, 0.25)}));
  }
  steps.push_back(Together({Fade(machete, 0, 0.2), Scale(THORNS, {1, 0.3}, 0.6, Curve::EASE_IN),
                            Fade(THORNS, 0, 0.6), Fade("spr_overgrowndesk_cuttings", 1, 0.6)}));
  return steps;
}

Rows OvergrownDesk() {
  return {
      Get{.item = "fob", .free = true},
      Look{{Sway("spr_overgrowndesk_fob", Track::ANGLE, 0.35, 0.55, 2.4),
            Sway(THORNS, Track::SCALE_X, 1, 1.02, 4)}},
      Use{.item = "sharpenedmachete",
          .play = CutTheThorns(),
          .lasting = {Delete(THORNS), Show("spr_overgrowndesk_cuttings")},
          .wrong = {Shake(THORNS, 6, 0.6)}},
      Look{{If("win_alexsdesk", {Delete("spr_overgrowndesk_clutter"), Show("spr_overgrowndesk_mask")})}},
      InVain("videocamera", "obj_overgrowndesk_use_sharpenedmachete", "overgrowndesk_videocamera"),
      ThinkOf("spr_overgrowndesk_skull", "overgrowndesk_skull"),
  };
}

// --- The monument

constexpr const char* FLAP = "spr_strangemonument_flap";
constexpr const char* SLAB = "spr_strangemonument_slab";

Step OpenBag() {
  return Together({LiftLid(FLAP, "spr_strangemonument_lid"), Fade(FLAP, 0, 0.4),
                   InOrder({Wait(0.4), Fade("obj_strangemonument_inbag", 1, 0.35)})});
}

// It has lain on top of all else in the bag.
Step PutNoteAside() {
  const std::string note = "spr_strangemonument_note";
  return Together({Move(note, {-6, -104}, 0.4), Scale(note, 0.56, 0.4)});
}

Step SlideSlab() { return Move(SLAB, {-186, 0}, 1.4); }

Rows StrangeMonument() {
  return {
      Get{"grindstone"},
      Use{.item = "fob",
          .lies = "spr_strangemonument_fob",
          .play = {Wait(0.3), OpenBag()},
          .lasting = {OpenBag()},
          .wrong = {Shake(FLAP, 3)}},
      Note{.name = "note",
           .event = "clk_readnote_nearchapel",
           .needs = "use_fob",
           .opened = {Say("bbt_strangemonument_clk_note")},
           .lasting = {PutNoteAside()},
           .goes_first = true},
      While{"clk_readnote_nearchapel", {Get{"redmarker"}, Get{"videocamera"}, Get{"sheetofpaper"}}},
      Use{.item = "ominousskull",
          .lies = "spr_strangemonument_skull",
          .play = {Wait(0.3), SlideSlab()},
          .lasting = {SlideSlab()},
          .wrong = {Shake(SLAB, 3)}},
      While{"use_ominousskull",
            {Get{"amuletfilm"},
             Get{.item = "elementstone2", .event = "get_elementstone24", .adds = "elementstone44"}}},
      Use{.item = "circlepart33",
          .place = "obj_strangemonument_use_circlepart3",
          .lies = "spr_strangemonument_reel",
          .play = {Wait(0.3)},
          .lasting = {Show("obj_strangemonument_rings")}},
      level3::ThreeRings(),
      Get{.item = "lufigurine", .needs = "win_energy"},
      ThinkOf("obj_strangemonument_thorns", "nearchapel_thorns"),
      InVain("screwdriver", "obj_strangemonument_use_ominousskull", "strangemonument_screwdriver"),
      InVain("ominousskull", "obj_strangemonument_use_circlepart3", "strangemonument_ominousskull"),
      InVain("sharpenedmachete", "obj_strangemonument_use_fob", "strangemonument_cut"),
      InVain("grindstone", "obj_strangemonument_use_ominousskull", "strangemonument_grindstone"),
      InVain("videocamera", "obj_strangemonument_use_circlepart3", "strangemonument_videocamera"),
  };
}

// --- The roof

constexpr const char* COVER = "spr_onroof_cover";

Step OpenCase() { return Together({LiftLid(COVER, "spr_onroof_cover_open"), Fade(COVER, 0, 0.45)}); }

Rows OnRoof() {
  return {
      Get{.item = "circlepart3", .event = "get_circlepart33", .adds = "circlepart33"},
      InAnyOrder{
          .rows = {Use{.item = "amuletfirecracker",
                       .lies = "spr_onroof_amuletfirecracker",
                       .wrong = {Shake(COVER, 3)}},
                   Use{.item = "amuletfilm", .lies = "spr_onroof_amuletfilm", .wrong = {Shake(COVER, 3)}}},
          .play = {PlaySound("aud_opn_box_zz_onroof"), OpenCase()},
          .lasting = {OpenCase()},
          .then = {Get{.item = "chisel", .event = "get_chisel_3lvl", .energy = "get_chisel"},
                   Get{.item = "elementstone3", .event = "get_elementstone34", .adds = "elementstone44"}}},
      InVain({"amuletfirecracker", "circlepart33", "elementstone44"}, "obj_onroof_use_amuletfilm"),
  };
}

// --- The set, and what Alex makes of it

constexpr const char* ROOM = "rm_nearchapel";
constexpr const char* LU = "spr_nearchapel_lu_hello";
constexpr const char* LU_SITTING = "spr_nearchapel_lu_sits";
constexpr const char* GLITCH = "spr_nearchapel_glitch";

Step AsASet() {
  return InOrder({Hide("spr_nearchapel_back2"), Hide("obj_nearchapel_feared"),
                  Tint("obj_nearchapel_lit", {1, 0.97, 0.92}, 0)});
}

Step AsFeared() {
  return InOrder({Show("spr_nearchapel_back2"), Show("obj_nearchapel_feared"),
                  Tint("obj_nearchapel_lit", {0.8, 0.64, 0.74}, 0)});
}

Step ZoomOntoLu() {
  return InOrder({PlaySound("aud_zoom_start"),
                  Together({Repeat(2, {TakePose(LU, "lu_waves", 0.4)}),
                            LookAt(ROOM, {739, 256}, 1.5, 1.65, Curve::LINEAR)}),
                  Put(ROOM, {.x = 0, .scale = 1})});
}

// Whoever leaves during the talk finds her waiting for a click.
Rows Arrival() {
  return {
      Due{.once = Once{"opn_nearchapel", "greeted"},
          .needs = Not("dlg_lu1"),
          .play = {Say("bbt_nearchapel_lu_hello")},
          .after = {GiveTask("lvl3_1"), ZoomOntoLu(), Begin("dlg_lu1")}},
      Click{.event = "dlg_lu1",
            .object = LU,
            .play = {Converse("lu1", {.figure = LU})},
            .lasting = {Delete(LU)},
            .free = true},
  };
}

Row Transformation() {
  return Due{.event = "see_transformation1",
             .needs = "dlg_lu1",
             .play = {PlayFilm("vid_nearchapel_transformation1")},
             .after = {GiveTask("lvl3_2"), Say("bbt_nearchapel_transformation1")}};
}

Step FilmTheGlitch() {
  return level3::FilmAway(
      "videocamera", GLITCH, "spr_nearchapel_viewfinder",
      {Together({Fade("spr_nearchapel_strap", 1, 0.5), Fade("spr_nearchapel_brokenladder", 1, 0.5)})});
}

Rows Glitch() {
  return {
      Idle{.least = 0.08,
           .most = 0.14,
           .when = {"see_transformation1", Not("use_videocamera_1")},
           .play = {ChangePicture(GLITCH, "glitch2"), Wait(0.1), ChangePicture(GLITCH, "glitch3"), Wait(0.1),
                    ChangePicture(GLITCH, "glitch1")}},
      Use{.item = "videocamera",
          .event = "use_videocamera_1",
          .place = "obj_nearchapel_use_videocamera",
          .play = {FilmTheGlitch()},
          .lasting = {Delete(GLITCH)},
          .thought = "bbt_nearchapel_use_videocamera"},
      While{"use_videocamera_1",
            {Get{"strap"}, Get{.item = "brokenladder", .area = "obj_nearchapel_brokenladder"}}},
      InVain("sharpenedmachete", "obj_nearchapel_use_videocamera", "nearchapel_glitch_blade"),
  };
}

Step OpenStageDoor() { return Scale("spr_nearchapel_stagedoor", {0.14, 1}, 1.3); }

Rows AfterLusFate() {
  return {
      Due{.event = "see_anm_door",
          .play = {If(LuLives(), {Say("bbt_nearchapel_lusfate1")}, {Say("bbt_nearchapel_lusfate2")}),
                   PlaySound("aud_door_rm_nearchapel"), OpenStageDoor()},
          .lasting = {OpenStageDoor()},
          .after = {GiveTask("lvl3_5")},
          .after_black = true},
      Exit{"rm_oldstreet"},
      Click{.event = "dlg_lu2",
            .object = "obj_nearchapel_clk_lu2_dlg",
            .needs = LuLives(),
            .play = {Converse("lu2", {.figure = LU_SITTING,
                                      .acts = {{"offer", {Show("spr_nearchapel_protectivetalisman")}},
                                               {"glass",
                                                {PlaySound("aud_clk_answer"), Take("get_protectivetalisman1"),
                                                 Wait(0.5)}}}})},
            .after = {Say("bbt_nearchapel_dlg_lu2")},
            .free = true},
      ThinkOf("obj_nearchapel_clk_lu2_dlg", "nearchapel_lu_after", {"dlg_lu2", LuLives()}),
      // Her death marks the talk as over, too.
      Get{.item = "protectivetalisman1",
          .object = "spr_nearchapel_protectivetalisman",
          .needs = {"dlg_lu2", LuLives()},
          .silent = true,
          .by_itself = true},
  };
}

Rows AskingForAThought() {
  Rows rows = {
      ThinkOf({"chair", "poster", "lamp", "bigcamera", "extra", "extra_again", "cans", "cactus", "parasol",
               "rails", "crane", "founder", "bell"}),
      ThinkOf("grm_nearchapel_oldstreet", "nearchapel_street", Not("see_lusfate")),
      InVain("videocamera", "obj_nearchapel_chair", "nearchapel_chair_camera"),
      InVain("redmarker", "obj_nearchapel_poster", "nearchapel_poster_marker"),
      InVain("videocamera", "obj_nearchapel_use_ladder", "nearchapel_roof_camera"),
      InVain("strap", "obj_nearchapel_use_ladder", "nearchapel_roof_strap"),
      While{LuLives(),
            {InVain("protectivetalisman1", "obj_nearchapel_sky", "nearchapel_sky_glass"),
             ThinkOf({"mark", "trunk"}), ThinkOf("obj_nearchapel_tower_again", "nearchapel_tower_empty"),
             ThinkOf("obj_nearchapel_sky", "nearchapel_sky_cloth"),
             ThinkOf("obj_nearchapel_whole_sky", "nearchapel_sky_cloth"),
             ThinkOf("obj_nearchapel_steeple", "nearchapel_plywood"),
             ThinkOf("obj_nearchapel_chapel", "nearchapel_plywood")}},
      While{
          {"see_transformation1", Not(LuLives())},
          {ThinkOf({"tower", "sky", "chapel", "crow"}), ThinkOf("obj_nearchapel_whole_sky", "nearchapel_sky"),
           ThinkOf("obj_nearchapel_steeple", "nearchapel_chapel"),
           InVain("videocamera", "obj_nearchapel_sky", "nearchapel_sky_camera")}},
  };
  for (int number = 1; number <= 3; ++number) {
    const std::string thorns = "obj_nearchapel_thorns_" + std::to_string(number);
    rows.push_back(While{
        {"see_transformation1", Not(LuLives())},
        {ThinkOf(thorns, "nearchapel_thorns"), InVain("sharpenedmachete", thorns, "nearchapel_thorns_blade"),
         InVain("videocamera", thorns, "overgrowndesk_videocamera")}});
  }
  return rows;
}

}  // namespace

Rows level3::NearChapel() {
  return {
      Visit{.begins = {If(Not(InReplay()), {SetDone("beg_level3")})}},
      Look{{If({"see_transformation1", Not(LuLives())}, {AsFeared()}, {AsASet()})}},
      Look{{If(LuLives(), {Show(LU_SITTING)})}},
      Look{{If("win_paint_3l", {Show("spr_nearchapel_doors_opened")})}},
      Look{{Sway("spr_nearchapel_bramble", Track::ANGLE, -0.025, 0.025, 5)}},
      Arrival(),
      Transformation(),
      While{"see_transformation1",
            {Zone{.name = "chapeldoors", .rows = ChapelDoors()},
             Zone{.name = "overgrowndesk", .rows = OvergrownDesk()},
             Zone{.name = "strangemonument", .rows = StrangeMonument()},
             Use{.item = "ladder", .lies = "spr_nearchapel_ladder"}}},
      While{"see_transformation1", Glitch()},
      Zone{.name = "onroof", .needs = "use_ladder", .frame = FrameMode::NOT_FRAME, .rows = OnRoof()},
      Exit{.to = "ho_alexsdesk", .needs = "use_sharpenedmachete"},
      Exit{.to = "rm_inchapel", .needs = "win_paint_3l"},
      While{"see_lusfate", AfterLusFate()},
      AskingForAThought(),
      MapLock{"opn_oldstreet"},
  };
}

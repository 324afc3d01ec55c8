// Behind Eve's own clock, where every branch of the chapter begins and ends. Three doors, each the next night of a guest;
// by firelight she reads the wall, and the altar keeps the accounts.
#include <cmath>

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/player/answers.h"
#include "game/player/progress.h"
#include "levels/levelext/levelext.h"

namespace {

// --- The altar

constexpr const char* DRAWER = "obj_mysteriousaltar_drawer";

// The white pan sinks for kindness.
Step Weigh(int karma) {
  constexpr double ARM = 104, HEIGHT = -194;
  const double tilt = 0.09 * karma, sinks = ARM * std::sin(tilt);
  return InOrder({Put("spr_mysteriousaltar_beam", {.ang = -tilt}),
                  Put("spr_mysteriousaltar_white", {.y = HEIGHT + sinks}),
                  Put("spr_mysteriousaltar_black", {.y = HEIGHT - sinks})});
}

Row Scales() {
  Steps steps;
  for (int karma = -4; karma <= 4; ++karma) {
    const Condition shown([karma](Level& level) { return levelext::Karma(level) == karma; });
    steps.push_back(If(shown, {Weigh(karma)}));
  }
  return Look{steps};
}

// The saved game tells it, too.
Step KeepKarma() {
  return Do(
      [](Level& level) { level.progress.Entry("see_endofgame")["state"] = levelext::Karma(level, true); });
}

Row Hourglass() {
  constexpr Name GLASS = "spr_mysteriousaltar_hour_glass";
  return Look{{If("see_comeback2", {ChangePicture(GLASS, "zz_mysteriousaltar/hourglass-empty")},
                  {If("see_comeback1", {ChangePicture(GLASS, "zz_mysteriousaltar/hourglass-half")})})}};
}

// Whatever she has with her could be laid in a pan, but for the parts of something else: these go back without a word.
Rows WeighThings() {
  constexpr const char* SCALES = "obj_mysteriousaltar_weighter";
  Rows rows = {InVain("deathsymbol", SCALES, "mysteriousaltar_weigh_hour"),
               InVain("infinitysymbol", SCALES, "mysteriousaltar_weigh_hour"),
               InVain("darknessessence", SCALES, "mysteriousaltar_weigh_dark")};
  for (const char* thing : {"dragoneye", "lighter4", "skullkey", "doorring", "riddle2", "riddle3", "birdwing",
                            "biolocationpendulum"}) {
    rows.push_back(InVain(thing, SCALES, "mysteriousaltar_weigh_thing"));
  }
  return rows;
}

Rows Altar() {
  return {
      Due{.event = "opn_mysteriousaltar", .play = {Say("bbt_zz_mysteriousaltar_enter_first")}},
      Due{.once = Once{"opn_mysteriousaltar", "EveVoice1"},
          .needs = "see_comeback1",
          .play = {Say("bbt_voice_Eve_1"), PlayVoice("aud_altar_voc")}},
      Get{"vintagecase"},
      Scales(),
      Hourglass(),
      // In the end the traveller takes both along.
      Look{{If("see_comeback3",
               {Hide("obj_mysteriousaltar_weighter"), Hide("spr_mysteriousaltar_hour_glass")})}},
      InAnyOrder{.rows = {Use{.item = "deathsymbol",
                              .lies = "spr_mysteriousaltar_deathsymbol",
                              .wrong = {Shake("spr_mysteriousaltar_hour_glass", 2)}},
                          Use{.item = "infinitysymbol",
                              .lies = "spr_mysteriousaltar_infinitysymbol",
                              .wrong = {Shake("spr_mysteriousaltar_hour_glass", 2)}}},
                 .play = {PlaySound("aud_open_secret_roundroomext"), Fade(DRAWER, 1, 0.5)},
                 .lasting = {Show(DRAWER)},
                 .then = {Paper{.item = "riddle2",
                                .event = "clk_readingnote_mysteriousaltar",
                                .opened = {Say("bbt_zz_mysteriousaltar_riddle2")},
                                .free_when = "get_doorring"},
                          Get{.item = "doorring", .after = {Take("get_riddle2")}}}},
      While{"see_comeback2",
            {Paper{.item = "riddle3",
                   .event = "clk_readingnote2_mysteriousaltar",
                   .opened = {Say("bbt_zz_mysteriousaltar_riddle3")},
                   .free_when = "get_dancerfigurine"},
             Get{.item = "dancerfigurine", .after = {Take("get_riddle3")}}}},
      ThinkOf("obj_mysteriousaltar_weighter", "zz_mysteriousaltar_weigher_3", "see_comeback2"),
      ThinkOf("obj_mysteriousaltar_weighter", "zz_mysteriousaltar_weigher_2", "see_comeback1"),
      Remark{.object = "spr_mysteriousaltar_hour_glass",
             .when = "see_comeback1",
             .play = {Say("bbt_zz_mysteriousaltar_hourglass")}},
      ThinkOf("obj_mysteriousaltar_weighter", "mysteriousaltar_scales", Not("see_comeback1")),
      ThinkOf("spr_mysteriousaltar_hour_glass", "mysteriousaltar_sand", Not("see_comeback1")),
      ThinkOf({"towel"}),
      InVain("deathsymbol", "obj_mysteriousaltar_use_infinitysymbol", "mysteriousaltar_try_deathsymbol"),
      InVain("infinitysymbol", "obj_mysteriousaltar_use_deathsymbol", "mysteriousaltar_try_infinitysymbol"),
      WeighThings(),
      InVain("deathsymbol", "spr_mysteriousaltar_hour_glass", "mysteriousaltar_another_hour"),
      InVain("infinitysymbol", "spr_mysteriousaltar_hour_glass", "mysteriousaltar_another_hour"),
      InVain("skullkey", "obj_mysteriousaltar_drawerfront", "mysteriousaltar_try_skullkey"),
      ThinkOf({"drawerfront"}, Not({"use_deathsymbol", "use_infinitysymbol"})),
  };
}

// --- The doors

// The door goes, with all that is on it, and comes back when its guest has been seen to bed.
struct Portal {
  static constexpr double SECONDS = 1.6;
  Name picture, door;

  Step Open() const {
    return Together({Animate(picture, Track::ALPHA, {{0, 0}, {SECONDS, 1}}),
                     Animate(door, Track::ALPHA, {{0, 1}, {1, 0}})});
  }
  Look Between(const std::string& first, const std::string& last) const {
    return Look{{If({first, Not(last)}, {Show(picture), Hide(door)}, {Hide(picture), Show(door)})}};
  }
};

constexpr Portal CEMETERY = {"spr_roundroom_portal1", "obj_doortocemetery_afar"};
constexpr Portal VILLAGE = {"spr_roundroom_portal2", "obj_doortovillage_afar"};
constexpr Portal FOREST = {"spr_roundroom_portal3", "obj_doortoforest_afar"};

// --- Pell's door

constexpr const char* JAW = "spr_doortocemetery_jaw";
constexpr const char* HEAD = "spr_doortocemetery_head";

// The skull takes the key between its teeth, and yawns.
Steps Yawn() {
  const std::string key = "spr_doortocemetery_skullkey";
  return {PutDown("skullkey", key), Rock(key, 0.5),
          Together({Move(JAW, {0, 88}, 1.1), Move(HEAD, {0, -78}, 1.1), Fade(key, 0, 0.9)}), Wait(0.5),
          Together({Move(JAW, {0, 51}, 0.6), Move(HEAD, {0, -68}, 0.6)})};
}

Rows DoorToCemetery(const Passing& opens) {
  return {Get{"dragoneye"},
          Use{.item = "skullkey",
              .play = {InOrder(Yawn()), opens.Begins()},
              // The room stands still until the close-up has shut.
              .after = {PlaySound("aud_see_portal_rm_roundroomext"),
                        Together({CEMETERY.Open(), If("get_dragoneye", {Wait(0.5), Wait(Portal::SECONDS)})}),
                        opens.Ends(), Say("bbt_roundroom_after_portal1")},
              .wrong = {Shake(JAW, 3)}},
          ThinkOf({"skull", "plate"}),
          InVain("dragoneye", "obj_doortocemetery_skull", "doortocemetery_try_dragoneye")};
}

// --- Quick's door

// With both eyes it can shut both, and lets go.
Step FallAsleep() {
  return InOrder(
      {Fade("spr_doortovillage_lids", 1, 0.9), Together({Move("spr_doortovillage_claw1", {-176, 118}, 0.7),
                                                         Move("spr_doortovillage_claw2", {176, 118}, 0.7)})});
}

Rows DoorToVillage() {
  const std::string eye = "spr_doortovillage_dragoneye", ring = "spr_doortovillage_doorring";
  return {
      Use{.item = "dragoneye",
          .lies = eye,
          .play = {Wait(0.6), FallAsleep()},
          .lasting = {FallAsleep()},
          .wrong = {Rock("spr_doortovillage_eye", 0.5)}},
      While{"use_dragoneye",
            {Get{.item = "lighter4", .after = {Take("get_darknessessence")}},
             Get{.item = "darknessessence", .free_when = "get_lighter4"}}},
      Use{.item = "doorring",
          .needs = {"get_lighter4", "get_darknessessence"},
          .lies = ring,
          .play = {Rock(ring, 0.4)},
          .wrong = {Shake("spr_doortovillage_lids", 2)},
          .free = true},
      ThinkOf({"dragon"}, "use_dragoneye"),
      ThinkOf({"claw1", "claw2"}, Not("use_dragoneye")),
      ThinkOf({"plate"}),
      InVain("skullkey", "obj_doortovillage_dragon", "doortovillage_try_skullkey"),
      InVain("lighter4", "obj_doortovillage_dragon", "doortovillage_try_lighter4"),
  };
}

// --- The door without a name

Rows DoorToForest() {
  constexpr Name BIRD = "obj_doortoforest_bird";
  const std::string wing = "spr_doortoforest_birdwing";
  return {
      Get{.item = "codewheelext", .event = "get_codewheel", .object = "spr_doortoforest_codewheel"},
      Use{.item = "birdwing",
          .play = {PutDown("birdwing", wing), Wait(1.2), Repeat(2, {Rock(BIRD, 0.1)}),
                   Together({Move(BIRD, {90, -460}, 1.3, Curve::EASE_IN), Fade(BIRD, 0, 1.3)})},
          .lasting = {Delete(BIRD)},
          .wrong = {Rock(BIRD, 0.04)}},
      ThinkOf({"dove", "plate"}),
      InVain("skullkey", "obj_doortoforest_dove", "doortoforest_try_skullkey"),
      InVain("doorring", "obj_doortoforest_dove", "doortoforest_try_doorring"),
      InVain("dragoneye", "obj_doortoforest_dove", "doortoforest_try_dragoneye"),
  };
}

// --- The room

constexpr const char* DARK = "spr_roundroom_dark";
constexpr const char* FIRE = "spr_roundroom_fire";

// Whoever it is, he has been here in the meantime.
Rows Footprints() {
  const std::string prints = "spr_roundroom_footprints", floor = "obj_roundroom_footprints";
  return {
      Look{{If("see_comeback1", {Show(prints)}),
            If("see_comeback2", {ChangePicture(prints, "footprints-second")}),
            If("see_comeback3", {ChangePicture(prints, "footprints-third")})}},
      ThinkOf(floor, "roundroom_footprints2", "see_comeback2"),
      ThinkOf(floor, "roundroom_footprints1", "see_comeback1"),
  };
}

constexpr const char* DREAM = "spr_roundroom_dream";

Steps ShutterOpens() {
  constexpr Name ROOM = "rm_roundroom";
  return {Together({Fade(DREAM, 1, 1.5), InOrder({LookAt(ROOM, {451, 436}, 1.8, 0.5, Curve::LINEAR), Wait(1),
                                                  StepBack(ROOM, 0.5, Curve::LINEAR)})})};
}

Steps LightTheFire() {
  const std::string lighter = "spr_roundroom_lighter4";
  return {Together({Fade(DARK, 0, 4), InOrder({PutDown("lighter4", lighter), Wait(0.3),
                                               Together({Fade(lighter, 0, 0.5), Fade(FIRE, 1, 0.8)})})})};
}

// It costs energy like an answer. Whoever has none left is asked for it again at the next visit.
Step GoOnAfterQuick() {
  const std::string choice = "choice4_3";
  return InOrder({Do([choice](Level& level) {
                    if (level.energy.CheckEnergy("clk_" + choice + "_clk"))
                      SaveAnswer(level.progress, choice, 1);
                  }),
                  If(Answered(choice, 1), {SetDone(choice), GiveTask("lvl4_12")})});
}

}  // namespace

Rows levelext::RoundRoom() {
  const Passing portal_opens;  // the first, which leads on once it is open
  return {
      // How she treated Pell counts from here on.
      Visit{.begins = {If({"see_comeback1", Not("choice4_1")},
                          {Say("str_roundroom_see_comeback1"), SetDone("choice4_1"), NameTask("lvl4_6")}),
                       KeepKarma()}},
      Due{.event = "opn_roundroom", .after = {GiveTask("lvl4_2"), Say("bbt_roundroom_enter_first")}},
      Zone{.name = "mysteriousaltar", .rows = Altar()},
      // The letters are wanted behind the next doors, also by whoever left the game with only one hand full.
      Due{.needs = {"get_doorring", Not("get_riddle2")}, .play = {Take("get_riddle2")}},
      Due{.needs = {"get_dancerfigurine", Not("get_riddle3")}, .play = {Take("get_riddle3")}},
      // Both have an arch of their own.
      Zone{.name = "doortocemetery", .frame = FrameMode::NOT_FRAME, .rows = DoorToCemetery(portal_opens)},
      Zone{.name = "doortovillage", .rows = DoorToVillage()},
      Zone{.name = "doortoforest", .frame = FrameMode::NOT_FRAME, .rows = DoorToForest()},

      Use{.item = "lighter4",
          .event = "use_lighter4_1",
          .place = "obj_roundroom_use_lighter4",
          .play = LightTheFire(),
          .lasting = {Delete(DARK), Show(FIRE), Enable("obj_roundroom_sparks")},
          .thought = "bbt_roundroom_use_lighter4"},
      Look{{Sway(FIRE, Track::SCALE, {1, 0.94}, {0.97, 1.05}, 0.7)}},
      Exit{.to = "ho_basrelief", .needs = "use_lighter4_1"},
      Look{{If("win_basrelief", {Show("spr_roundroom_ho_barelief_hide")})}},
      ThinkOf("gho_roundroom_basrelief", "roundroom_relief_read", "win_basrelief"),
      ThinkOf("obj_roundroom_use_lighter4", "roundroom_fire", "use_lighter4_1"),

      CEMETERY.Between("use_skullkey", "see_comeback1"),
      Exit{.to = "rm_gloomycemetery", .needs = {"use_skullkey", Not(portal_opens)}, .until = "see_comeback1"},

      Due{.event = "see_anm_portal2",
          .needs = "use_doorring",
          .play = {PlaySound("aud_see_portal2_rm_roundroomext"), VILLAGE.Open()}},
      VILLAGE.Between("see_anm_portal2", "see_comeback2"),
      Exit{.to = "rm_villagesquare", .needs = "use_doorring", .until = "see_comeback2"},
      Due{.needs = {"see_comeback2", Not("choice4_3")},
          .play = {Say("str_roundroom_see_comeback2"), GoOnAfterQuick()}},

      Due{.event = "see_anm_portal3",
          .needs = "use_birdwing",
          .play = {PlaySound("aud_open_portal_center_"), FOREST.Open()}},
      FOREST.Between("see_anm_portal3", "see_comeback3"),
      Exit{.to = "rm_mysteriousforest", .needs = "use_birdwing", .until = "see_comeback3"},

      While{"see_comeback1", Footprints()},
      ThinkOf({"face", "hook", "hole", "stars", "weight1", "weight2", "stool1", "stool2", "hands", "wheel",
               "wheel1", "wheel2", "floor"}),
      InVain("biolocationpendulum", "obj_roundroom_hook", "roundroom_try_biolocationpendulum"),
      InVain("biolocationpendulum", "obj_roundroom_face", "roundroom_try_biolocationpendulum"),
      InVain("darknessessence", "obj_roundroom_use_lighter4", "roundroom_try_darknessessence"),
      ThinkOf("gzz_roundroom_doortocemetery", "doortocemetery_asleep", "see_comeback1"),
      ThinkOf("gzz_roundroom_doortovillage", "doortovillage_asleep", "see_comeback2"),
      ThinkOf("gzz_roundroom_doortoforest", "doortoforest_flown", "see_comeback3"),
      Remark{.object = "gzz_roundroom_mysteriousaltar",
             .when = "see_comeback2",
             .play = {If("see_comeback3", {Say("bbt_mysteriousaltar_cleared")},
                         {Say("bbt_zz_mysteriousaltar_weigher_3")})}},
      InVain("lighter4", "gho_roundroom_basrelief", "roundroom_relief_lighter4", Not("use_lighter4_1")),
      ThinkOf("gho_roundroom_basrelief", "roundroom_relief", Not("use_lighter4_1")),
      ThinkOf("gmg_roundroom_fate", "roundroom_shutter", Not("see_comeback3")),

      Due{.once = Once{"opn_roundroom", "zoom_seen"},
          .needs = "see_comeback3",
          .play = ShutterOpens(),
          // What stood on the altar no longer covers it.
          .lasting = {Show(DREAM), Put("gmg_roundroom_fate", {.z = 1})},
          .after = {GiveTask("lvl4_15"), Say("str_roundroom_see_comeback3")}},
      Exit{.to = "mg_fate", .needs = {"see_comeback3", WasNoted("opn_roundroom", "zoom_seen")}},
      Due{.event = "see_endofgame",
          .needs = "win_fate",
          // It is neither seen nor heard again behind the end of the film.
          .play = {FallSilent(), Meanwhile({Wait(0.5), Tint("rm_roundroom", {0, 0, 0}, 0)}),
                   PlayFilm("vid_roundroom_endofgame", {.voice = "aud_roundroom_endofgame_voc",
                                                        .plays_on = "levelext/aud_roundroom_endofgame"}),
                   GoTo("rm_barcounter")}},
  };
}

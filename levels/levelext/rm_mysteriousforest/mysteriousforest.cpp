// The wood that everybody walks through who cannot sleep. Eve has never come this way: her guests have left her a bar, a
// watchman and a supper. What she finds opens the sky for a moment, and then the path.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_mysteriousforest/puzzles.h"

namespace {

// --- The watchman, who has never shut one of his seven eyes

// With something to swing in it, his case is a clock again; the chain has held on to nothing else.
Steps TickAgain() {
  const std::string pendulum = "spr_monument_biolocationpendulum", chain = "spr_monument_chain";
  return {PutDown("biolocationpendulum", pendulum), Wait(2), PlaySound("aud_secreet_open_zz_monumentext"),
          Together({Move(chain, {0, 330}, 0.8, Curve::EASE_IN), Fade(chain, 0, 0.8)}),
          SwingDoor("spr_monument_door", "spr_monument_door_open", 0.5)};
}

constexpr const char* LID = "spr_monument_lid";

Step RaiseTheLid() { return InOrder({PlaySound("aud_monument_open_eye"), Scale(LID, {1, 0.12}, 1.4)}); }

// One eye after the other, and then the jaw.
Step NodOff() {
  Steps lids;
  for (int eye = 1; eye <= 7; ++eye)
    lids.push_back(Fade("obj_monument_mmg_eye" + std::to_string(eye) + "_close", 1, 0.2));
  return InOrder({Wait(0.4), InOrder(lids), Wait(0.3), Move("spr_monument_jaw", {0, 118}, 1.1)});
}

Rows Monument() {
  return {
      Note{.name = "note", .opened = {Meanwhile({Wait(0.4), Say("bbt_monument_noteburn")})}},
      Get{"brokenspyglass"},
      Use{.item = "biolocationpendulum",
          .play = TickAgain(),
          .lasting = {Show("spr_monument_biolocationpendulum"), Delete("spr_monument_chain"),
                      SwingDoor("spr_monument_door", "spr_monument_door_open", 0.5)},
          .wrong = {Shake("spr_monument_chain", 3)}},
      ThinkOf("spr_monument_biolocationpendulum", "monument_pendulum", "use_biolocationpendulum"),
      Look{{Sway("spr_monument_biolocationpendulum", Track::ANGLE, -0.17, 0.17, 0.9)}},
      Get{.item = "clippers", .needs = "use_biolocationpendulum"},
      InAnyOrder{
          .rows = {Use{.item = "lizardamulet", .lies = "spr_monument_lizardamulet", .wrong = {Shake(LID, 2)}},
                   Use{.item = "snakeamulet", .lies = "spr_monument_snakeamulet", .wrong = {Shake(LID, 2)}}},
          .lasting = {RaiseTheLid()},
          // The puzzle is there as soon as the lid begins to rise.
          .after = {Put(LID, {.scale = 1}), RaiseTheLid()},
          .then = {levelext::SevenEyes(NodOff())}},
      Remark{.object = "obj_monument_face",
             .when = Not({"use_lizardamulet", "use_snakeamulet"}),
             .play = {Say("bbt_monument_face"), Shake(LID, 2)}},
      Look{{If("win_monument", {Sway("spr_monument_jaw", Track::Y, 118, 112, 2.2)})}},
      Idle{.least = 5, .most = 9, .when = "win_monument", .play = {PlaySound("aud_monument_snore")}},
      While{"win_monument",
            {Get{"cameracartridge3"}, Get{.item = "spyglasspart34", .adds = "spyglasspart44"}}},
      ThinkOf({"candles", "moon"}),
      InVain("broomstick", "obj_monument_face", "monument_try_broomstick"),
      InVain("biolocationpendulum", "obj_monument_face", "monument_try_biolocationpendulum"),
      InVain("lizardamulet", "obj_monument_use_snakeamulet", "monument_try_lizardamulet"),
      InVain("snakeamulet", "obj_monument_use_lizardamulet", "monument_try_snakeamulet"),
  };
}

// --- The small bar that was made for her

constexpr const char* CHAIN = "spr_smallshrine_chain";
constexpr const char* DRAWER = "obj_smallshrine_drawer";
constexpr const char* ALARM = "vid_zzsmallshrine_scare";

// No film: it rings within the close-up, and the bar and the buttons stay where they are.
Step AlarmGoesOff() {
  return Together(
      {Play(ALARM), InOrder({PlaySound("aud_scare_rattle"), Wait(1.6), PlaySound("aud_scare_alarm"),
                             Wait(2.2), PlaySound("aud_scare_over")})});
}

constexpr const char *TOTEM = "spr_smallshrine_stonetotem", *OFFERING = "spr_smallshrine_offering";

// The tin sun outshines the red lamp.
Step Outshine() {
  return InOrder(
      {Together({Fade("spr_smallshrine_red", 0, 0.8), Fade("spr_smallshrine_sunlight", 1, 0.8)}),
       Together({Move("spr_smallshrine_lid", {-78, -170}, 0.7), Turn("spr_smallshrine_lid", -0.25, 0.7)})});
}

// What was laid down burns with it.
Step LightByItself() {
  return InOrder(
      {PlaySound("aud_burn_offeringext"),
       Together({Fade("spr_smallshrine_fire", 1, 1.2), Fade(TOTEM, 0, 1.2), Fade(OFFERING, 0, 1.2)})});
}

Rows SmallShrine() {
  return {
      Get{.item = "spyglasspart14", .adds = "spyglasspart44"},
      // Nobody looks at the chain before the brass on it.
      Remark{.object = "obj_smallshrine_use_clippers",
             .when = {Not("get_spyglasspart14"), Not("use_clippers")},
             .cursor = "CURSOR_DEFAULT"},
      Use{.item = "clippers",
          .play = {Bring("clippers", CHAIN),
                   Together({Move(CHAIN, {0, 300}, 0.6, Curve::EASE_IN), Fade(CHAIN, 0, 0.6)}),
                   AlarmGoesOff()},
          .lasting = {Delete(CHAIN), Delete(ALARM), Show(DRAWER)},
          .after = {Say("bbt_smallshrine_after_scare")},
          .wrong = {Shake(CHAIN, 3)},
          .free = true},
      While{"use_clippers", {Get{"lizardamulet"}, Get{"broomstick"}}},
      ThinkOf("obj_smallshrine_rabbit", "mysteriousforest_example"),
      Remark{.object = "obj_smallshrine_doll",
             .when = "use_clippers",
             .play = {Say("bbt_smallshrine_doll"), Rock("spr_smallshrine_doll", 0.06)}},
      InVain("magictalisman", "obj_smallshrine_use_stonetotem", "smallshrine_try_magictalisman"),
      InVain("riddle3", "obj_smallshrine_use_offering", "smallshrine_try_riddle3"),
      InVain("mysterycamera3", "obj_smallshrine_use_magictalisman", "smallshrine_try_mysterycamera3"),
      InVain("clippers", "obj_smallshrine_use_magictalisman", "smallshrine_try_clippers"),
      InVain("broomstick", "obj_smallshrine_use_magictalisman", "smallshrine_try_broomstick"),
      InVain("broomstick", "obj_smallshrine_use_clippers", "smallshrine_try_broomstick", {}, Never()),
      Remark{
          .object = "obj_smallshrine_use_stonetotem",
          .when = {"get_lizardamulet", "get_broomstick", Not("get_spyglasspart44")},
          .play = {Say("bbt_smallshrine_use_stonetotem"), PlaySound("aud_hh_use_stonetotem_mysteriousforest"),
                   Rock("spr_smallshrine_doll", 0.06)}},
      Remark{
          .object = "obj_smallshrine_use_magictalisman",
          .when = {"use_clippers", Not({"get_lizardamulet", "get_broomstick"})},
          .play = {Say("bbt_smallshrine_use_magictalisman"),
                   PlaySound("aud_hh_use_magictalisman_mysteriousforest"), Glimmer("spr_smallshrine_flare")}},
      Use{.item = "magictalisman",
          .needs = {"get_lizardamulet", "get_broomstick"},
          .lies = "spr_smallshrine_magictalisman",
          .play = {Show("spr_smallshrine_cork"), Wait(0.2), Outshine()},
          .lasting = {Show("spr_smallshrine_cork"), Outshine()},
          .wrong = {Glimmer("spr_smallshrine_flare")}},
      Get{.item = "spyglasspart44", .needs = "use_magictalisman", .adds = "spyglasspart44"},
      While{
          "get_spyglasspart44",
          {InAnyOrder{
              .rows =
                  {Use{.item = "stonetotem", .lies = TOTEM, .wrong = {Rock("spr_smallshrine_doll", 0.06)}},
                   Use{.item = "offering", .lies = OFFERING, .wrong = {Rock("spr_smallshrine_doll", 0.06)}}},
              .play = {LightByItself()},
              .lasting = {LightByItself()},
              .then = {Get{"woodenhandle"}, Get{.item = "animalfang23", .adds = "animalfang33"}}}}},
      Look{{Sway("spr_smallshrine_fire", Track::SCALE, {1, 0.95}, {0.97, 1.05}, 0.6)}},
  };
}

// --- The table that was laid for her, years ago

constexpr const char* BROOM = "spr_leftthings_broom";
constexpr const char *SPIDER = "spr_leftthings_tarantul", *CARD = "spr_leftthings_card";

Steps Sweep() {
  const std::string left = "spr_leftthings_leaves1", middle = "spr_leftthings_leaves2",
                    right = "spr_leftthings_leaves3";
  const auto brush = [](Vec to) {
    return Together({Move(BROOM, to, 0.5), Animate(BROOM, Track::ANGLE, {{0.25, 0.4}, {0.5, -0.2}})});
  };
  return {PutDown("broomstick", BROOM),
          Together({brush({-250, 60}), Move(left, {-560, 90}, 0.6), Fade(left, 0, 0.6)}),
          brush({0, 0}),
          Together({brush({60, 170}), Move(middle, {20, 420}, 0.6), Fade(middle, 0, 0.6)}),
          Together({brush({270, 40}), Move(right, {560, 60}, 0.6), Fade(right, 0, 0.6)}),
          Fade(BROOM, 0, 0.3)};
}

Steps CardFlutters() {
  constexpr double SECONDS = 1.5;
  return {Put(CARD, {.x = 20, .y = 240, .scale = 2}),
          Together({Fade(CARD, 1, 0.4), Move(CARD, {-100, -30}, SECONDS, Curve::LINEAR),
                    Scale(CARD, 1, SECONDS, Curve::LINEAR)})};
}

// She reads to it, slowly. It folds its legs, and makes room.
Steps ReadToIt() {
  const std::string scroll = "spr_leftthings_domesticationscroll";
  return {Meanwhile({Wait(1), PlaySound("aud_lightscroll_leftthingsext")}),
          PutDown("domesticationscroll", scroll),
          Repeat(2, {Turn(SPIDER, 0.06, 0.6), Turn(SPIDER, -0.06, 0.6)}),
          Turn(SPIDER, 0, 0.3),
          Together({Fade(scroll, 0, 0.6), Move(SPIDER, {284, 168}, 1.4)}),
          ChangePicture(SPIDER, "zz_leftthings/spider-asleep")};
}

Step OpenThePocket() {
  return InOrder({PlaySound("aud_open_secret_leftthingsext"),
                  LiftLid("spr_leftthings_pocket", "spr_leftthings_pocket_open", 0.5)});
}

Rows LeftThings() {
  const Condition can_be_laid = {"use_riddle3", "use_domesticationscroll", Not("win_leftthings")};
  const std::string dish = "spr_leftthings_offering_";
  const auto too_far_out = [&](const std::string& name) {
    return InVain("riddle3", dish + name, "leftthings_card_on_food", {"use_broomstick", Not("use_riddle3")});
  };
  return {
      Use{.item = "broomstick",
          .play = Sweep(),
          .lasting = {Delete("spr_leftthings_leaves1"), Delete("spr_leftthings_leaves2"),
                      Delete("spr_leftthings_leaves3")},
          .wrong = {Shake("spr_leftthings_leaves2", 3)}},
      While{"use_broomstick",
            {Get{"snakeamulet"}, Get{.item = "spyglasspart24", .adds = "spyglasspart44"},
             InAnyOrder{.rows = {Use{.item = "riddle3", .play = CardFlutters(), .lasting = {Show(CARD)}},
                                 Use{.item = "domesticationscroll",
                                     .play = ReadToIt(),
                                     .lasting = {Put(SPIDER, {.x = 284, .y = 168}),
                                                 ChangePicture(SPIDER, "zz_leftthings/spider-asleep")},
                                     .wrong = {Shake(SPIDER, 4)}}},
                        .after = {Say("bbt_leftthings_start_interactive")},
                        .then = {levelext::Supper(OpenThePocket())}}}},
      InVain("clippers", "obj_leftthings_use_broomstick", "leftthings_try_clippers"),
      too_far_out("bottle"),
      too_far_out("rice"),
      too_far_out("mango"),
      Remark{.object = "spr_leftthings_pocket",
             .when = {"use_broomstick", Not("win_leftthings")},
             .play = {Say("bbt_leftthings_pocket"), Rock("spr_leftthings_pocket", 0.05)}},
      Misuse{.item = "mysterycamera3",
             .object = "obj_leftthings_use_broomstick",
             .play = {Refuse("bbt_leftthings_flash"), Shake(SPIDER, 4)},
             .until = "use_domesticationscroll"},
      InVain("stonetotem", "obj_leftthings_use_domesticationscroll", "leftthings_try_stonetotem",
             "use_broomstick"),
      ThinkOf({"spider"}, "use_domesticationscroll"),
      ThinkOf("obj_leftthings_rabbit", "mysteriousforest_rabbit"),
      Visit{.begins = {If(can_be_laid, {Say("bbt_leftthings_start_interactive")})}},
      Note{.name = "card", .needs = "use_riddle3", .opened = {Say("bbt_leftthings_start_interactive")}},
      While{"win_leftthings",
            {Get{.item = "offering",
                 .lasting = {Delete(dish + "bottle"), Delete(dish + "rice"), Delete(dish + "mango")}},
             Get{.item = "animalfang13", .adds = "animalfang33"}}},
  };
}

// --- The wood

constexpr const char* CAMERA = "spr_mysteriousforest_mysterycamera3";
constexpr const char* FIRE = "obj_mysteriousforest_fire";
constexpr const char* TEAR = "obj_mysteriousforest_tear";
constexpr const char* SPYGLASS = "spr_mysteriousforest_unusualspyglass";
constexpr const char* LAMPS = "obj_mysteriousforest_path_light";
constexpr const char *WORN = "obj_mysteriousforest_worn", *SEWN = "spr_mysteriousforest_sewn";

// The flash, on something that it does nothing to.
Step Twinkle() {
  constexpr Name FLASH = "spr_mysteriousforest_flash";
  return InOrder({PlaySound("aud_mysteriousforest_twinkle"), Flash(FLASH, 0.6)});
}

// The third flash is one too many, for the sky and for the camera.
Steps TearTheSky() {
  constexpr Name FLASH = "spr_mysteriousforest_flash";
  return {PutDown("mysterycamera3", CAMERA),
          Wait(2.35),
          Together({Flash(FLASH, 0.9), Fade(TEAR, 1, 1), Fade(WORN, 0, 0.4)}),
          Wait(0.5),
          PlaySound("aud_camera_destroy"),
          Together({Move(CAMERA, {640, 500}, 0.7, Curve::EASE_IN), Turn(CAMERA, 0.5, 0.7)}),
          Together({Fade(FIRE, 1, 0.4), Fade(CAMERA, 0, 0.8)})};
}

// The fire in which both lie goes out with the second of them, and leaves what is left of the camera.
Get FromTheFire(const std::string& item) {
  return {.item = item, .after = {If({"get_unusualcrystal", "get_magictalisman"}, {Fade(FIRE, 0, 0.3)})}};
}

// The lamps hang from their flex, and a moth goes from one to the other.
Look NightAir() {
  const std::string lamp = "spr_mysteriousforest_hanging", moth = "spr_mysteriousforest_moth";
  return {{Sway(lamp + "1", Track::ANGLE, -0.05, 0.04, 2.6), Sway(lamp + "2", Track::ANGLE, 0.04, -0.05, 2.2),
           Sway(lamp + "3", Track::ANGLE, -0.03, 0.05, 3.1), Sway(lamp + "4", Track::ANGLE, 0.05, -0.03, 2.8),
           Sway("spr_mysteriousforest_path_glow", Track::ALPHA, 1, 0.8, 1.6),
           Sway("spr_mysteriousforest_worn", Track::ALPHA, 1, 0.7, 2.4),
           Sway("spr_mysteriousforest_flames", Track::SCALE, {1, 0.94}, {0.96, 1.05}, 0.6),
           Sway(moth, Track::SCALE_X, 0.5, 0.14, 0.09),
           Loop(moth, Track::XY,
                {{1.1, Vec{900, 196}},
                 {2, Vec{946, 150}},
                 {3.1, Vec{884, 120}},
                 {4.4, Vec{802, 216}},
                 {5.3, Vec{750, 250}},
                 {6.4, Vec{792, 268}},
                 {8, Vec{850, 150}}})}};
}

}  // namespace

Rows levelext::MysteriousForest() {
  return {
      Due{.event = "opn_mysteriousforest",
          .after = {GiveTask("lvl4_13"), Say("bbt_mysteriousforest_enter_first")}},
      NightAir(),
      Zone{.name = "monument", .rows = Monument()},
      Zone{.name = "smallshrine", .rows = SmallShrine()},
      // From here only the flash is seen, so it comes before the answer of the close-up.
      Misuse{.item = "mysterycamera3",
             .object = "gzz_mysteriousforest_leftthings",
             .play = {Refuse("bbt_leftthings_flash"), Twinkle()},
             .until = "use_domesticationscroll"},
      Zone{.name = "leftthings", .rows = LeftThings()},

      Use{.item = "mysterycamera3",
          .play = TearTheSky(),
          .lasting = {Show(TEAR), Show(FIRE), Show("spr_mysteriousforest_ashes"), Delete(WORN)},
          .after = {Say("bbt_mysteriousforest_cameraburn")}},
      While{"use_mysterycamera3", {FromTheFire("unusualcrystal"), FromTheFire("magictalisman")}},
      Look{{If({"get_unusualcrystal", "get_magictalisman"}, {Hide(FIRE)})}},
      Remark{.object = "obj_mysteriousforest_az_sky",
             .when = "use_mysterycamera3",
             .play = {If("win_findingway", {Say("bbt_mysteriousforest_sewn")},
                         {Say("bbt_mysteriousforest_sky")})}},
      ThinkOf({"slippers", "rabbit", "example", "mushrooms"}),
      ThinkOf("obj_mysteriousforest_globe", "mysteriousforest_lit", "win_findingway"),
      Misuse{.item = "mysterycamera3",
             .object = "obj_mysteriousforest_path",
             .play = {Refuse("bbt_mysteriousforest_mist"), Twinkle()}},
      Misuse{.item = "mysterycamera3",
             .object = "grm_mysteriousforest_lake",
             .play = {Refuse("bbt_mysteriousforest_mist"), Twinkle()}},
      InVain("mysterycamera3", "gzz_mysteriousforest_monument", "mysteriousforest_watchman_sleeps"),
      ThinkOf({"lamp1", "lamp2", "lamp3", "lamp4", "lamp5", "lamp6", "hollow"}),
      InVain("clippers", "obj_mysteriousforest_use_mysterycamera3", "mysteriousforest_try_clippers"),
      While{
          Not("win_findingway"),
          {InVain("magictalisman", "obj_mysteriousforest_az_sky", "mysteriousforest_try_magictalisman"),
           InVain("unusualspyglass", "obj_mysteriousforest_az_sky", "mysteriousforest_try_unusualspyglass")}},
      ThinkOf("grm_mysteriousforest_lake", "mysteriousforest_use_unusualspyglass", Not("use_mysterycamera3")),
      ThinkOf("obj_mysteriousforest_path", "mysteriousforest_use_unusualspyglass", Not("win_findingway")),
      ThinkOf({"stump"}, Not("use_mysterycamera3")),
      ThinkOf("obj_mysteriousforest_stump", "mysteriousforest_ashes",
              {"get_unusualcrystal", "get_magictalisman"}),

      Use{.item = "unusualspyglass",
          .needs = "use_mysterycamera3",
          .lies = SPYGLASS,
          .play = {Wait(0.8)},
          .after = {GoTo("ho_findingway")}},
      Exit{.to = "ho_findingway", .needs = "use_unusualspyglass"},

      // Those whose dreams were put together have sewn up the sky, and light her the path.
      Look{{If("win_findingway", {Delete(SPYGLASS), Delete(TEAR), Show(SEWN)})}},
      Due{.once = Once{"opn_mysteriousforest", "anm_path"},
          .needs = "win_findingway",
          .play = {PlaySound("aud_see_way_rm_mysteriousforestext"), Fade(LAMPS, 1, 2.4)},
          .lasting = {Show(LAMPS)},
          .after_black = true},
      Exit{.to = "rm_lake", .needs = "win_findingway", .until = "see_comeback3"},
  };
}

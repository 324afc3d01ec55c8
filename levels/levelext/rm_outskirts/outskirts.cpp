// The road out of Tarry, where Quick left everything that he could not carry: his cart, a chest that never sleeps, a cold
// fire, and before his cave a curtain of spun night. The room trades with the square before it and the cave behind it.
#include "levels/levelext/rm_outskirts/outskirts.h"

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/levelext/levelext.h"

using namespace levelext::outskirts;

namespace {

// --- The curtain: lengths of thread from rock to rock, the first at the top

constexpr int LENGTHS = 8;
constexpr const char *WEAVING = "obj_outskirts_weaving", *FROM_AFAR = "obj_magicbarrier_afar";

std::string Length(const std::string& place, int number) {
  return "spr_" + place + "_thread" + std::to_string(number);
}

// As by a shuttle, to and fro, over a cave that could just be seen.
Step Weave() {
  constexpr Name ROOM = "rm_outskirts";
  Steps steps = {Hide(FROM_AFAR), Wait(0.5), LookAt(ROOM, {586, 300}, 1.5, 1.4), Show(WEAVING)};
  for (int number = 1; number <= LENGTHS; ++number)
    steps.push_back(Scale(Length("outskirts", number), 1, 0.34));
  steps.insert(steps.end(), {Fade(FROM_AFAR, 1, 0.4), Hide(WEAVING), Wait(0.7), StepBack(ROOM, 0.9)});
  return InOrder(steps);
}

// The bodkin has found the end of the thread, and the curtain runs off like a stocking.
Steps DrawOut() {
  const std::string bodkin = "spr_magicbarrier_charmremovalamulet";
  constexpr double SIDE = 250, FOOT = 170, HEIGHT = 50;
  Steps steps = {PutDown("charmremovalamulet", bodkin), Rock(bodkin, 0.3)};
  for (int number = LENGTHS; number >= 1; --number) {
    const Vec to{number % 2 ? -SIDE : SIDE, FOOT - HEIGHT * (LENGTHS - number)};
    steps.push_back(Together(
        {Move(bodkin, to, 0.28), Scale(Length("magicbarrier", number), {0, 1}, 0.28, Curve::EASE_IN)}));
  }
  steps.push_back(Fade(bodkin, 0, 0.4));
  return steps;
}

Rows Curtain() {
  constexpr Name CURTAIN = "obj_magicbarrier_curtain";
  return {
      Look{{Sway("spr_magicbarrier_haze", Track::ALPHA, 0.5, 1, 2.5)}},
      Get{"turtlefigurine"},
      Use{.item = "charmremovalamulet", .play = DrawOut(), .lasting = {Delete(CURTAIN)}},
      InVain("dagger", "obj_magicbarrier_use_charmremovalamulet", "magicbarrier_try_dagger"),
      InVain("flint4", "obj_magicbarrier_use_charmremovalamulet", "magicbarrier_try_flint4"),
      InVain("devicedetail", "obj_magicbarrier_use_charmremovalamulet", "magicbarrier_try_devicedetail"),
  };
}

// --- Quick's cart

// The tortoise has come home, and the front of its box falls down.
Step OpenBox() { return LiftLid("spr_cartwithgoods_box", "spr_cartwithgoods_box_open"); }

// The strongbox believes the bill, whichever of stencil and paint came last.
constexpr const char *BILL = "spr_cartwithgoods_bill", *PAID = "spr_cartwithgoods_paid";
constexpr const char *STENCIL = "spr_cartwithgoods_stencil", *PAINT = "spr_cartwithgoods_paint";

Step OpenSafe() { return SwingDoors("spr_cartwithgoods_safe"); }

InAnyOrder Bill() {
  return {.rows = {Use{.item = "stencil", .lies = STENCIL, .wrong = {Shake("obj_cartwithgoods_safe", 3)}},
                   Use{.item = "paint", .lies = PAINT, .wrong = {Shake("obj_cartwithgoods_safe", 3)}}},
          .play = {PlaySound("aud_outskirts_paid"), Fade(PAID, 1, 0.9),
                   Together({Fade(STENCIL, 0, 0.4), Fade(PAINT, 0, 0.4)}), Wait(0.7),
                   Together({Move(BILL, {-40, 170}, 0.8, Curve::EASE_IN), Turn(BILL, -0.7, 0.8),
                             Fade(BILL, 0, 0.8)}),
                   PlaySound("aud_outskirts_safe"), OpenSafe()},
          .lasting = {Delete(STENCIL), Delete(PAINT), Delete(BILL), OpenSafe()},
          .then = {Get{.item = "boxlever", .by_itself = true}}};
}

constexpr const char *CORK = "spr_cartwithgoods_cork", *STREAM = "spr_cartwithgoods_stream";

Steps PullTheCork() {
  const std::string screw = "spr_cartwithgoods_corkscrew";
  return {PutDown("corkscrew", screw), Repeat(3, {Turn(screw, 0.5, 0.14), Turn(screw, 0.1, 0.14)}),
          Together({Move(screw, {150, 30}, 0.4, Curve::EASE_IN), Move(CORK, {170, 44}, 0.4, Curve::EASE_IN)}),
          Together({Fade(screw, 0, 0.3), Fade(CORK, 0, 0.3), Fade(STREAM, 1, 0.4)})};
}

Rows Cart() {
  const std::string oiler = "spr_cartwithgoods_oiler", full = "spr_cartwithgoods_oil4";
  const std::string tortoise = "spr_cartwithgoods_turtlefigurine";
  return {
      Get{"dagger"},
      Use{.item = "turtlefigurine",
          .lies = tortoise,
          .play = {Wait(0.3), OpenBox()},
          .lasting = {OpenBox()},
          .wrong = {Shake("spr_cartwithgoods_box", 3)}},
      Get{.item = "puppethand", .needs = "use_turtlefigurine"},
      Get{.item = "drumstick", .needs = "use_turtlefigurine"},
      Bill(),
      Use{.item = "corkscrew",
          .play = PullTheCork(),
          .lasting = {Delete(CORK), Show(STREAM)},
          .wrong = {Shake(CORK, 2)}},
      Look{{Sway(STREAM, Track::SCALE, {1, 1}, {0.96, 1}, 0.3)}},
      Use{.item = "oiler",
          .needs = "use_corkscrew",
          .too_early = {Refuse("bbt_cartwithgoods_corked")},
          .play = {PutDown("oiler", oiler), Wait(1.2), Together({Fade(oiler, 0, 0.3), Fade(full, 1, 0.3)})},
          .lasting = {Delete(oiler), Show(full)}},
      Get{.item = "oil4", .needs = "use_oiler", .by_itself = true},
      ThinkOf({"sign", "advance", "bills", "tubes1", "tubes2"}),
      InVain("flint4", "obj_cartwithgoods_tubes1", "cartwithgoods_try_flint4"),
      InVain("flint4", "obj_cartwithgoods_tubes2", "cartwithgoods_try_flint4"),
      ThinkOf({"empty"}, {"get_puppethand", "get_drumstick"}),
      InVain("dagger", "obj_cartwithgoods_use_corkscrew", "cartwithgoods_try_dagger"),
      InVain("dagger", "obj_cartwithgoods_use_stencil", "cartwithgoods_safe_dagger"),
      InVain("dagger", "obj_cartwithgoods_use_paint", "cartwithgoods_safe_dagger"),
      InVain("dagger", "obj_cartwithgoods_use_turtlefigurine", "cartwithgoods_box_dagger"),
      InVain("oil4", "obj_cartwithgoods_use_paint", "cartwithgoods_try_oil4"),
      InVain("oil4", "obj_cartwithgoods_use_stencil", "cartwithgoods_try_oil4"),
  };
}

// --- The fire place

constexpr const char *FIRE = "spr_rebonfire_fire", *BRANCHES = "spr_rebonfire_drybranches";

Steps Ignite() {
  return {PlaySound("aud_outskirts_fire"), Fade("spr_rebonfire_smoke", 1, 0.4),
          Together({Fade(FIRE, 1, 0.6), Meanwhile({Fade("spr_rebonfire_smoke", 0, 1.4)})})};
}

Steps DryTheDiary() {
  const std::string wet = "spr_rebonfire_wetdiary", steam = "spr_rebonfire_steam";
  return {PutDown("wetdiary", wet), Fade(steam, 1, 0.5), Wait(1),
          Together({Fade(DIARY, 1, 1.2), Fade(wet, 0, 1.2), Fade(steam, 0, 1.6)})};
}

// The two that lie in the diary. With the second there is nothing left to do by the fire, which goes on burning.
Get FromDiary(const std::string& item) {
  return {.item = item,
          .needs = "clk_turningdiary",
          .after = {If({"get_threads", "get_charmremovalamulet"}, {CloseZone()})}};
}

Rows FirePlace() {
  constexpr Name ASHES = "spr_rebonfire_ashes";
  const std::string flint = "spr_rebonfire_flint4";
  const Steps poke = {Shake(ASHES, 2)};
  return {
      Get{"puppethead"},
      Remark{.object = "obj_rebonfire_hh_stone",
             .when = Not("get_puppethead"),
             .play = {Say("bbt_bonfire_use_flint"), PlaySound("aud_hh_use_flint4_outskirts"), InOrder(poke)}},
      InAnyOrder{.rows = {Use{.item = "flint4",
                              .place = "obj_rebonfire_use_flint",
                              .needs = "get_puppethead",
                              .lies = flint,
                              .play = {Repeat(2, {Rock(flint, 0.25)})},
                              .thought = "bbt_bonfire_use_flint",
                              .wrong = poke},
                          Use{.item = "drybranches",
                              .needs = "get_puppethead",
                              .too_early = {Refuse("bbt_rebonfire_head")},
                              .lies = BRANCHES,
                              .thought = "bbt_bonfire_use_drybranches",
                              .wrong = poke}},
                 .play = Ignite(),
                 .lasting = {Show(FIRE), Delete(BRANCHES), Delete(flint), Delete(ASHES),
                             Enable("obj_rebonfire_sparks"), Enable("obj_outskirts_sparks")},
                 .then = {Use{.item = "wetdiary",
                              .play = DryTheDiary(),
                              .lasting = {Show(DIARY), Delete("spr_rebonfire_wetdiary")},
                              .thought = "bbt_bonfire_use_wetdiary"}}},
      InVain("wetdiary", "obj_rebonfire_hh_stone", "rebonfire_diary", {"use_flint4", "use_drybranches"}),
      InVain("poster22", "obj_rebonfire_hh_stone", "rebonfire_try_poster22"),
      InVain("drumstick", "obj_rebonfire_hh_stone", "rebonfire_try_drumstick"),
      InVain("pipa", "obj_rebonfire_hh_stone", "rebonfire_try_pipa"),
      Misuse{.item = "oil4",
             .object = "obj_rebonfire_hh_stone",
             .play = {Refuse("bbt_rebonfire_oil"), PlaySound("aud_hh_use_flint4_outskirts")}},
      Look{{Sway(FIRE, Track::SCALE, {1, 0.95}, {0.97, 1.05}, 0.7)}},
      TurningDiary(),
      FromDiary("threads"),
      FromDiary("charmremovalamulet"),
      ThinkOf({"bottle"}),
      ThinkOf({"slab"}, Not({"use_flint4", "use_drybranches"})),
  };
}

}  // namespace

Rows levelext::Outskirts() {
  return {
      // Once, also for whoever leaves the game meanwhile.
      Due{.event = "opn_outskirts",
          .after = {NameTask("lvl4_9"), Weave(), GiveTask("lvl4_9"), Say("bbt_outskirts_after_barrier")}},
      Look{{If("opn_outskirts", {Show(FROM_AFAR)}, {Hide(FROM_AFAR)})}},
      Look{{If("see_ritualcancel",
               {Hide("spr_outskirts_spun"), ChangePicture("spr_outskirts_back", "back-grey")},
               {Sway("spr_outskirts_spun", Track::SCALE, {1, 1}, {1.04, 1.07}, 2.8)})}},
      Remark{.object = "obj_outskirts_sky",
             .play = {If("see_ritualcancel", {Say("bbt_outskirts_sky_whole")}, {Say("bbt_outskirts_sky")})}},
      ThinkOf({"tarry", "rockets", "rocks"}),
      InVain("flint4", "obj_outskirts_rockets", "outskirts_try_flint4"),
      InVain("spinningwheel", "gzz_outskirts_cartwithgoods", "outskirts_try_spinningwheel"),
      Zone{.name = "magicbarrier", .rows = Curtain()},
      Zone{.name = "cartwithgoods", .rows = Cart()},
      Zone{.name = "livingchest", .rows = GuardChest()},
      InVain("oil4", "gzz_outskirts_rebonfire", "rebonfire_oil"),
      Zone{.name = "rebonfire", .until = Never(), .rows = FirePlace()},
      Exit{.to = "rm_cave", .needs = "use_charmremovalamulet"},
      Exit{"rm_villagesquare"},
  };
}

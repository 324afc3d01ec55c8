// The cave in which Quick winds the night on to reels, so that it never runs out. He is put to sleep, the morning hours
// are let go, and he tells whose pendulum it was.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_cave/wheel.h"

namespace {

// --- The wheel of hours, which is the lid of a casket

constexpr const char* LID = "obj_magicspinningwheel_lid";

Step Yawn() { return SwingDoor(LID, "spr_magicspinningwheel_lid_open", -0.22, 0.7); }

Rows Wheel() {
  const std::string wheel = "spr_magicspinningwheel_wheel", thread = "spr_magicspinningwheel_thread",
                    hours = "obj_magicspinningwheel_mmg";
  return {
      Use{.item = "spinningwheel",
          .lies = wheel,
          .play = {Together({Turn(wheel, 6.2832, 1.6), Fade(thread, 0, 0.6),
                             Animate(hours, Track::ALPHA, {{1.95, 0}, {3.35, 1, Curve::EASE_IN_OUT}})})},
          .lasting = {Delete(thread), Show(hours)},
          .wrong = {Shake(thread, 3)}},
      Remark{.object = "obj_magicspinningwheel_hours",
             .when = Not("use_spinningwheel"),
             .play = {Say("bbt_magicspinningwheel_use_spinningwheel"),
                      PlaySound("aud_hh_use_spinningwheel_cave"), Shake(thread, 3)}},
      levelext::Hours(),
      // It can hardly wait to be opened.
      Look{
          {If({"win_magicspinningwheel", Not("clk_openingbox")}, {Sway(LID, Track::SCALE_X, 1, 0.93, 1.2)})}},
      Click{.event = "clk_openingbox",
            .object = "obj_magicspinningwheel_openingbox",
            .needs = "win_magicspinningwheel",
            .play = {Yawn()},
            .lasting = {Yawn()}},
      Get{.item = "protectivegloves", .needs = "clk_openingbox"},
      Get{.item = "musicbox", .needs = "clk_openingbox"},
  };
}

// --- The device that keeps the morning down

constexpr const char* BOX = "spr_strangedevice_box";

Rows Device() {
  const std::string lamp = "spr_strangedevice_devicedetail", light = "spr_strangedevice_light";
  return {
      Note{.name = "note",
           .event = "clk_note_strangedevice",
           .opened = {Say("bbt_strangedevice_clk_note")},
           .goes_first = true},
      Get{.item = "paint", .needs = "clk_note_strangedevice"},
      Get{.item = "spinningwheel", .needs = "clk_note_strangedevice"},
      ThinkOf("spr_strangedevice_paint", "strangedevice_paint", Not("clk_note_strangedevice")),
      ThinkOf("spr_strangedevice_spinningwheel", "strangedevice_wheel", Not("clk_note_strangedevice")),
      Use{.item = "devicedetail",
          .lies = lamp,
          .play = {Wait(0.3), Fade(light, 1, 0.2), Fade(light, 0.3, 0.1), Fade(light, 1, 0.3), Wait(0.8)},
          .lasting = {Show(light)},
          .after = {GoTo("mg_release")},
          .wrong = {Shake(BOX, 2)}},
      // Whoever has left the four clocks finds them here again.
      Remark{.object = "obj_strangedevice_use_devicedetail",
             .when = {"use_devicedetail", Not("win_release")},
             .play = {GoTo("mg_release")}},
      Look{{If("win_release", {Hide(light), ChangePicture(BOX, "zz_strangedevice/box-free")})}},
  };
}

// --- Quick

constexpr const char *AT_WORK = "spr_cave_salesman", *ASLEEP = "spr_cave_salesman_asleep",
                     *AWAKE = "spr_cave_salesman_awake";
constexpr const char *SHACKLES = "spr_cave_shackles", *CHAINED = "spr_cave_chained";

// The night comes down over the pulley, star by star.
Step RunStars() {
  constexpr double DOWN = 2.4;
  Steps steps;
  for (int i = 0; i < 3; ++i) {
    const std::string star = "spr_cave_star" + std::to_string(i + 1);
    const double wait = DOWN * i / 3;
    steps.push_back(Loop(star, Track::XY,
                         {{0, Vec{560, 134}},
                          {wait, Vec{560, 134}},
                          {wait + 0.7, Vec{690, 204}},
                          {wait + DOWN, Vec{690, 404}},
                          {2 * DOWN, Vec{690, 404}}}));
    steps.push_back(
        Loop(star, Track::ALPHA,
             {{0, 0}, {wait, 0}, {wait + 0.3, 1}, {wait + DOWN - 0.3, 1}, {wait + DOWN, 0}, {2 * DOWN, 0}}));
  }
  return InOrder(steps);
}

// All of him, whichever way the player came here: at work, asleep, awake in his irons, and at last gone.
Look HowHeIs() {
  const Condition sleeps = "use_loadedblowgun", wakes = "see_ritualcancel", is_free = "see_comeback2";
  const auto only_when = [](const Condition& when, Name picture) {
    return If(when, {Show(picture)}, {Hide(picture)});
  };
  return Look{{only_when(Not(sleeps), AT_WORK), only_when({sleeps, Not(wakes)}, ASLEEP),
               only_when({wakes, Not(is_free)}, AWAKE), only_when(Not("clk_attachingshackles"), SHACKLES),
               only_when({"clk_attachingshackles", Not(is_free)}, CHAINED)}};
}

Rows Quick() {
  const Condition has_what_he_hid = {"get_musicbox", "get_boxlever"};
  const Step why_not_yet = If("get_musicbox", {Say("bbt_cave_no_boxlever")}, {Say("bbt_cave_no_musicbox")});
  return {
      HowHeIs(),
      Look{{RunStars(), If("use_loadedblowgun", {Hide("obj_cave_stars")})}},
      // The film comes once, also for whoever leaves the game meanwhile. He sleeps all the same.
      Use{.item = "loadedblowgun",
          .play = {Wait(0)},
          .after = {PlayFilm("vid_cave_putsellertosleep", {.sounds = {"levelext/aud_cave_putsellertosleep"}}),
                    SetDone("see_putsellertosleep"),
                    Meanwhile({Wait(1), Say("bbt_cave_salesman_after_sleep")})}},
      Click{.event = "clk_attachingshackles",
            .object = "obj_cave_attachingshackles",
            .needs = "use_loadedblowgun",
            .play = {Together({Move(SHACKLES, {648, 596}, 0.6), LookAt("rm_cave", {620, 520}, 1.6, 0.6)}),
                     Together({Fade(SHACKLES, 0, 0.2), Fade(CHAINED, 1, 0.2)}), Wait(0.9),
                     StepBack("rm_cave", 0.5)},
            .after = {GiveTask("lvl4_11")}},

      Due{.event = "see_ritualcancel",
          .needs = "win_release",
          .play = {PlayFilm("vid_cave_ritualcancel", {.sounds = {"levelext/aud_cave_ritualcancel"}})},
          .lasting = {ChangePicture("spr_cave_back", "back-grey"),
                      ChangePicture("zz_strangedevice", "zz_strangedevice/back-grey")}},
      Due{.event = "dlg_salesman",
          .needs = "see_ritualcancel",
          .play = {Converse("salesman", {.figure = AWAKE})}},
      // The way back shuts the whole branch behind her, and the music box opens the last door.
      Due{.event = "see_comeback2",
          .needs = {"dlg_salesman", has_what_he_hid},
          .play = {FallSilent(), PlayFilm("vid_cave_comeback2", {.sounds = {"levelext/aud_cave_comeback2"}}),
                   GoTo("rm_roundroom")}},
      Remark{
          .object = "obj_cave_quick", .when = {"dlg_salesman", Not(has_what_he_hid)}, .play = {why_not_yet}},
      Due{.needs = {"dlg_salesman", Not(has_what_he_hid)}, .play = {NameTask("lvl4_22"), why_not_yet}},
  };
}

}  // namespace

Rows levelext::Cave() {
  constexpr Name STENCIL = "spr_cave_stencil";
  const Condition he_is_chained = "clk_attachingshackles";
  Rows rows = {
      Due{.event = "opn_cave", .after = {GiveTask("lvl4_10"), Say("bbt_cave_after_ritual")}},
      Exit{.to = "rm_outskirts", .until = "see_comeback2"},
      Get{"feathers"},
      Remark{
          .object = "obj_cave_cockerels",
          .play = {PlaySound("aud_cave_cockerels"),
                   If("see_ritualcancel", {Say("bbt_cave_cockerels_crowed")}, {Say("bbt_cave_cockerels")})}},
      ThinkOf({"cups"}),
      ThinkOf({"store1", "store2", "store3", "reel", "spindles1", "spindles2"}, Not("see_ritualcancel")),
      ThinkOf({"pulley"}, Not("use_loadedblowgun")),
      ThinkOf("obj_cave_store1", "cave_bare", "see_ritualcancel"),
      ThinkOf("obj_cave_store2", "cave_bare", "see_ritualcancel"),
      ThinkOf("obj_cave_store3", "cave_bare", "see_ritualcancel"),
      ThinkOf("obj_cave_pulley", "cave_pulley_still", "use_loadedblowgun"),
      ThinkOf("obj_cave_reel", "cave_bare", "see_ritualcancel"),
      Remark{.object = "obj_cave_quick",
             .when = {"use_loadedblowgun", Not("see_ritualcancel")},
             .play = {If(he_is_chained, {Say("bbt_cave_chained")}, {Say("bbt_cave_salesman_after_sleep")})}},
      ThinkOf({"hole"}, Not("see_ritualcancel")),
      ThinkOf("obj_cave_hole", "cave_grey", "see_ritualcancel"),
      InVain("stencil", "obj_cave_quick", "cave_try_stencil"),
      InVain("paint", "obj_cave_quick", "cave_try_stencil"),
      InVain("protectivegloves", "obj_cave_cockerels", "cave_try_protectivegloves"),
      InVain("loadedblowgun", "obj_cave_cockerels", "cave_try_loadedblowgun"),
      InVain("spinningwheel", "obj_cave_reel", "cave_try_spinningwheel", Not("see_ritualcancel")),
      Use{.item = "protectivegloves",
          .play = {Bring("protectivegloves", STENCIL), Shake(STENCIL, 3), Move(STENCIL, {742, 540}, 0.4)}},
      Get{.item = "stencil", .needs = "use_protectivegloves", .by_itself = true},
      // What was frozen on to them runs home last.
      Look{{If({"see_ritualcancel", "get_stencil"},
               {ChangePicture("spr_cave_frost", "frost-bare"),
                ChangePicture("spr_cave_frost_near", "frost_near-bare")})}},
      Exit{.to = "mg_release", .needs = "use_devicedetail"},
      Zone{.name = "magicspinningwheel", .needs = he_is_chained, .rows = Wheel()},
      Zone{.name = "strangedevice", .needs = he_is_chained, .rows = Device()},
  };
  for (const char* gate : {"gzz_cave_magicspinningwheel", "gzz_cave_strangedevice"}) {
    rows.push_back(Remark{.object = gate,
                          .when = Not(he_is_chained),
                          .play = {If("use_loadedblowgun", {Say("bbt_cave_salesman_after_sleep")},
                                      {Say("bbt_cave_not_before_him")})}});
  }
  rows.push_back(ThinkOf("gzz_cave_strangedevice", "strangedevice_hours", "win_release"));
  rows.push_back(Quick());
  return rows;
}

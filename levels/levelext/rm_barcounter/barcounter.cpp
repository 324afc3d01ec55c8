// The Moth, from Eve's side of the bar: a guest who wants no milk, and, when the night is over, her breakfast.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/story.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_barcounter/mixer.h"

using levelext::GUEST;

namespace {

constexpr const char *HOURGLASS = "spr_barcounter_mixer_hourglass", *SHELVES = "obj_barcounter_mixer";
constexpr const char* HUSH = "spr_barcounter_hush";
constexpr double ROOM_WIDTH = 1366;

Step MothsCircle() {
  constexpr double WHOLE_TURN = 6.2832;
  Steps steps;
  for (const auto& [number, seconds] : {std::pair("1", 3.4), {"2", 4.6}}) {
    const std::string moth = std::string("spr_barcounter_moth") + number;
    steps.push_back(
        Loop(std::string("obj_barcounter_orbit") + number, Track::ANGLE, {{0, 0}, {seconds, WHOLE_TURN}}));
    steps.push_back(Sway(moth, Track::SCALE, Vec{0.8, 0.8}, Vec{0.3, 0.8}, 0.16));
  }
  return InOrder(steps);
}

// Her clock hangs behind us. When he speaks of it we look round, and back at him when he has done.
Step LookRound(double x) { return Move("rm_barcounter", {x, 0}, 1.1); }

Step Thank(const std::string& place) {
  return Converse(
      "traveler2",
      {.figure = GUEST, .place = place, .acts = {{"clock", {LookRound(ROOM_WIDTH)}}}, .bright = true});
}

// It has stood at ten past three for so long, and there is a light round its edge.
Row Clock() {
  constexpr double STUCK = 0.9;
  return Look{{Loop("spr_barcounter_second", Track::ANGLE,
                    {{0, STUCK}, {0.07, STUCK + 0.1}, {0.25, STUCK}, {1, STUCK}}),
               Sway("spr_barcounter_doorlight", Track::ALPHA, 0.45, 1, 1.3),
               Sway("spr_barcounter_waiting", Track::ALPHA, 0.2, 0.8, 1)}};
}

Step PushHourglassOver() { return Together({Move(HOURGLASS, {572, 566}, 0.8), Scale(HOURGLASS, 0.86, 0.8)}); }

Rows Night() {
  const Condition nothing_lies_over_it = {Not("see_endofgame"), Any({Not("dlg_traveler1"), "win_mix"})};
  return {
      Idle{.least = 2.5,
           .most = 6,
           .when = Not("dlg_traveler2"),
           .play = {TakePose(GUEST, "traveller-blink", 0.13)}},
      Due{.event = "see_intro4lvl",
          .play = {PlayFilm("vid_barcounter_see_intro4lvl", {.plays_on = "levelext/aud_intro_lvl4"})},
          .after = {GiveTask("lvl4_1"), Say("str_barcounter_enter_first")}},
      Click{.event = "dlg_traveler1",
            .object = "obj_barcounter_clk_traveler1_dlg",
            .needs = "see_intro4lvl",
            .play = {Converse("traveler1", {.event = NONE, .figure = GUEST, .bright = true})},
            .after = {Say("str_barcounter_start_mix"), Put(SHELVES, {.scale = 0}),
                      Scale(SHELVES, 1, 0.32, Curve::LINEAR)},
            .free = true},
      Look{{If({"dlg_traveler1", Not("win_mix")}, {Show(SHELVES)})}},
      levelext::Mixer(),
      Click{.event = "dlg_traveler2",
            .object = "obj_barcounter_clk_traveler2_dlg",
            .needs = "win_mix",
            .play = {If(levelext::IsMixedWithFruitJuice(), {Thank("juice")}, {Thank("strong")})},
            .lasting = {Delete("spr_barcounter_mixer_coctail"), Delete("spr_barcounter_card"), Delete(HUSH),
                        ChangePicture(GUEST, "traveller-turns"), PushHourglassOver()},
            // It still stands on his side when we look back at him.
            .after = {NameTask("lvl4_17"), Put(HOURGLASS, {.x = 572, .y = 552, .scale = 0.7}),
                      Say("bbt_barcounter_after_dlg_traveler2"), LookRound(0),
                      PlaySound("aud_clk_sandtime_barcounter"), PushHourglassOver()},
            .free = true},
      ThinkOf("obj_barcounter_clk_traveler2_dlg", "barcounter_waits", {"dlg_traveler2", Not("see_gotogame")}),
      // It points to the hourglass.
      ThinkOf("obj_barcounter_hand", "barcounter_waits", {"dlg_traveler2", Not("see_gotogame")}),
      While{nothing_lies_over_it,
            {ThinkOf({"door",   "window", "coats",  "hats",   "jug",    "glass",  "shadow",
                      "till",   "urn",    "bell",   "lamp1",  "lamp2",  "candle", "outside",
                      "seats1", "seats2", "prints", "stems1", "stems2", "stems3", "stems4"}),
             ThinkOf({"bottles"}, Not("win_mix")),
             ThinkOf("obj_barcounter_bottles", "barcounter_bottles_open", "win_mix"),
             ThinkOf({"empty"}, {"win_mix", Not("dlg_traveler2")}),
             ThinkOf(HOURGLASS, "barcounter_sand", Not("dlg_traveler2")),
             ThinkOf({"hush"}, Not("dlg_traveler2")), ThinkOf({"cloth"}, "dlg_traveler2")}},
      Clock(),
      Look{{If({"dlg_traveler2", Not("see_gotogame")}, {Show("obj_barcounter_waiting")})}},
      Click{.event = "see_gotogame",
            .object = HOURGLASS,
            .needs = "dlg_traveler2",
            .play = {PlayFilm("vid_barcounter_gotogame", {.plays_on = "levelext/aud_bar_transtostory2"}),
                     GoTo("rm_roundroom")},
            .lasting = {Delete(GUEST), Delete(HOURGLASS)},
            .on_entry = true,
            .free = true},
      Due{.needs = {"see_gotogame", Not("opn_roundroom")}, .play = {GoTo("rm_roundroom")}},
      Exit{.to = "rm_roundroom", .needs = "see_gotogame", .until = "opn_roundroom", .gate = NONE},
  };
}

// --- The morning

constexpr const char *BOWL = "spr_barcounter_bowl", *EGG = "spr_barcounter_egg";

// The bowl finds room beside the till.
Step LiftTheBowl() {
  return InOrder({Together({Move(BOWL, {300, 520}, 0.4), Turn(BOWL, -0.3, 0.4)}),
                  Together({Move(BOWL, {78, 618}, 0.5), Turn(BOWL, 0, 0.5)})});
}

// Something as yellow as the morning is in there.
Step OpenTheEgg() {
  const std::string cap = "spr_barcounter_egg_cap";
  return InOrder({ChangePicture(EGG, "egg-open"), Show(cap),
                  Together({Move(cap, {496, 599}, 0.6), Turn(cap, 2.7, 0.6),
                            Fade("spr_barcounter_egg_glow", 0.6, 0.6)})});
}

// All that is seen below the napkin before the credits.
Step Breakfast() {
  return Together({Wait(2.75), Fade("spr_barcounter_steam", 0.8, 0.8), LiftTheBowl(),
                   InOrder({Wait(0.7), OpenTheEgg()})});
}

Condition WasKind() {
  return Condition([](Level& level) { return levelext::Karma(level) >= 0; });
}

// Things look different by day. What is laid for her was not there before.
Row LookAround() {
  return ThinkOf({"leaf",   "window",  "coats",  "hats",   "glass",   "shadow", "till",   "urn",
                  "bell",   "bottles", "lamp1",  "lamp2",  "candle",  "cloth",  "seats1", "seats2",
                  "stems1", "stems2",  "stems3", "stems4", "outside", "butter", "toast"},
                 "see_endofgame", "day_");
}

Rows Morning() {
  const std::string good_news = "txt_barcounter_napkin_1", patience = "txt_barcounter_napkin_2";
  return {
      Look{{If("see_endofgame",
               {Show("obj_barcounter_morning"), Show("spr_barcounter_napkin"), Show(EGG), Show(BOWL)})}},
      Look{{If(WasKind(), {Show(good_news), Hide(patience)}, {Hide(good_news), Show(patience)})}},
      Due{.needs = {"see_endofgame", Not("clk_readingnote_knife")},
          .play = {GiveTask("lvl4_16"), Say("str_barcounter_after_vid")}},
      ThinkOf({"lane", "seven", "breakfast", "knife"}, "see_endofgame"),
      LookAround(),
      Look{{Sway("spr_barcounter_steam", Track::SCALE, {1, 1}, {0.8, 1.1}, 1.7)}},
      // The morning lasts until she has read the napkin, which stays before her eyes.
      Note{.name = "napkin",
           .event = "clk_readingnote_knife",
           .needs = {"see_endofgame", Not("clk_readingnote_knife")},
           .opened = {Meanwhile({Wait(1), Say("bbt_voice_Eve_4"), PlayVoice("aud_inthebar4_voc")})},
           .closed = {Hide("spr_barcounter_napkin"), Show("spr_barcounter_napkin_big")},
           .free = false,
           .shuts_at_once = true},
      Due{.needs = "clk_readingnote_knife", .play = {HideThought(), Breakfast(), Do(EndStory)}},
  };
}

}  // namespace

Rows levelext::BarCounter() {
  return {Visit{.begins = {HideMapButton(),
                           If({"dlg_traveler1", Not("win_mix")}, {Say("str_barcounter_start_mix")}),
                           If(Not(InReplay()), {SetDone("beg_levelext")})},
                .ends = {ShowMapButton()}},
          Ambience{"aud_barcounter_env"}, Look{{MothsCircle()}}, Night(), Morning()};
}

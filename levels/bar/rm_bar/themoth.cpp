// The Moth, where the player returns after every chapter. Eve talks, drops a token for the ending into her bowl and
// brings out the next consoles; after the third chapter she winds up the machine.
#include <cmath>

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/story.h"
#include "game/telling/audio.h"
#include "levels/bar/bar.h"
#include "levels/bar/rm_bar/chapters.h"
#include "levels/bar/rm_bar/consoles.h"
#include "levels/bar/rm_bar/eve.h"

namespace bar {
namespace {

constexpr const char *SNAKE = "spr_bar_snake", *HINT_BUTTON = "obj_int_button_hint_button";
constexpr double WHOLE_TURN = 6.2832;

Steps AlwaysMoving() {
  Steps steps = {Sway("spr_bar_phone_light", Track::ALPHA, 0.1, 1, 2.6)};
  for (const auto& [number, seconds] : {std::pair("1", 3.1), {"2", 4.3}}) {
    const std::string moth = std::string("spr_bar_moth") + number;
    steps.push_back(
        Loop(std::string("obj_bar_orbit") + number, Track::ANGLE, {{0, 0}, {seconds, WHOLE_TURN}}));
    steps.push_back(Sway(moth, Track::Y, -40, -64, 1.3));
    steps.push_back(Sway(moth, Track::SCALE, Vec{0.7, 0.7}, Vec{0.25, 0.7}, 0.16));
  }
  return steps;
}

Step NeonFlickers() {
  return Animate("spr_bar_neon", Track::ALPHA, {{0.05, 0.35}, {0.1, 1}, {0.22, 0.9}, {0.27, 0.5}, {0.4, 1}});
}

Step TongueFlicks() {
  return Repeat(2, {Show("spr_bar_snake_tongue"), Wait(0.16), Hide("spr_bar_snake_tongue"), Wait(0.12)});
}

// Where the button lies depends on the screen.
Step CrawlToHintButton(const std::string& snake, double seconds) {
  const Step set_off = Do([=](Level& level) {
    Scene& scene = level.scene;
    const Vec from{scene.Get(snake).x, scene.Get(snake).y}, to = scene.PositionIn(HINT_BUTTON, "rm_bar");
    scene.Set(snake, {.ang = std::atan2(to.y - from.y, to.x - from.x)});
    scene.Animate(snake, Track::XY, {{seconds, to, Curve::EASE_IN_OUT}});
  });
  return InOrder({set_off, Scale(snake, 0.4, seconds, Curve::EASE_IN)});
}

Steps SnakeToHint() {
  const std::string crawling = "obj_bar_to_hint", body = "spr_bar_snake_to_hint";
  return {PlaySound("aud_snake_hint_bar"),
          TongueFlicks(),
          Wait(0.44),
          Sway(body, Track::SCALE, Vec{0.9, 1}, Vec{1.05, 0.5}, 0.5),
          Together({Fade(SNAKE, 0, 0.3), Fade(crawling, 1, 0.3), CrawlToHintButton(crawling, 3)}),
          Hide(crawling),
          Scale(HINT_BUTTON, 1.25, 0.3)};
}

// The button takes its new look as it is made ready.
Steps HintAwakes() {
  return {Do([](Level& level) { level.interface.ButtonHintReload(0); }), Say("bbt_bar_change_hint"),
          Meanwhile({Wait(0.4), Scale(HINT_BUTTON, 1, 0.3)})};
}

// At first Ida hears the bar alone; the music comes later.
Step OnlyTheBarIsHeard() {
  return Do([](Level& level) { level.audio.PlayMusEnv("common/audio/bar/aud_inbar_arrival"); });
}

Click TalkTo(const std::string& event, const std::string& area, const Condition& needs, const Steps& talk,
             const Steps& after = {}) {
  return {.event = event,
          .object = area,
          .needs = needs,
          .play = talk,
          .after = after,
          .cursor = "CURSOR_DIALOG_CHARACTER",
          .free = true};
}

// What there is to see beside Eve and her games.
While LookAround() {
  return {"see_tobar",
          {ThinkOf({"window", "lamps_left", "lamps_right", "sign", "glass", "urn", "candle", "cups",
                    "glasses", "bottles_left", "bottles_right"}),
           ThinkOf({"boxes"}, Not("dlg_eve1")), ThinkOf("obj_bar_boxes", "bar_boxes_known", "dlg_eve1")}};
}

}  // namespace

Rows Bar() {
  return {
      Ambience{"aud_inbar_env"},
      Look{AlwaysMoving()},
      Look{{TokensInBowl(), If("dlg_eve2", {ChartOnWall()})}},
      Idle{2.5, 6, {}, {Blink("spr_bar_eve")}},
      Idle{6, 14, {}, {NeonFlickers()}},
      Idle{2, 5, {}, {TongueFlicks()}},

      Visit{.begins = {If(Not("see_tobar"), {SetDone("beg_bar"), SetDone("choice_set")})}},
      // The display stays away until the end of the first talk.
      Due{.event = "see_tobar",
          .play = {HideHud(), PlayFilm("vid_bar_tobar")},
          .lasting = {Delete("spr_bar_dark"), Delete("vid_bar_tobar")},
          .after = {OnlyTheBarIsHeard(), GiveTask("see_bartender"), Say("bbt_bar_first")},
          .after_black = true},
      TalkTo("dlg_eve1", "obj_bar_clk_eve", "see_tobar", FirstTalk()),
      Due{.event = "set_snake_tohint",
          .needs = "dlg_eve1",
          .play = {InOrder(HandOverFirstConsole()), InOrder(SnakeToHint())},
          .lasting = {Delete(SNAKE), Delete("obj_bar_to_hint")},
          .after = HintAwakes()},
      ConsoleOf(1),

      Due{.once = Once{"opn_bar", "after_1lvl_bbt_seen"},
          .needs = TalkOnOffer(2),
          .after = {GiveTask("talkeve"), Say("bbt_bar_dlg_eve2")}},
      TalkTo("dlg_eve2", "obj_bar_clk_eve_2dlg", TalkOnOffer(2), SecondTalk()),
      Exit{.to = "rm_storycharts", .needs = "dlg_eve2"},
      ConsoleOf(2),
      ConsoleOf(3),

      // Whoever has passed the charts by so far is not led there any more.
      Visit{.begins = {If(TalkOnOffer(3), {SetDone("opn_storycharts"), SetDone("first_scroll")})}},
      Due{.needs = {TalkOnOffer(3), Played(2)}, .play = {Say("bbt_bar_eve3_start")}, .after_black = true},
      TalkTo("dlg_eve3", "obj_bar_clk_eve_3dlg", TalkOnOffer(3), LaterTalk(), {Say("bbt_bar_eve3_end")}),

      Visit{.begins = {If({Played(2), Played(3), Not("dlg_eve4")}, {Do(ReportEndGame)})}},
      Due{.needs = TalkOnOffer(4),
          .play = {GiveTask("lvl3_11"), Say("bbt_bar_eve4_start")},
          .after_black = true},
      TalkTo("dlg_eve4", "obj_bar_clk_eve_4dlg", TalkOnOffer(4), LaterTalk(),
             {Say("bbt_bar_eve4_end"), InOrder(WindMachine())}),
      Visit{.begins = {If("dlg_eve4", {AtMachine()})}},
      Exit{.to = "mg_finalgame",
           .needs = "dlg_eve4",
           .until = "win_finalgame",
           .gate = "gmg_bar_mg_finalgame"},
      Remark{.object = "spr_bar_machine",
             .when = {"see_tobar", Not("dlg_eve4")},
             .play = {Say("bbt_bar_machine")},
             .cursor = "CURSOR_QUESTION"},
      Remark{.object = SNAKE,
             .when = {"see_tobar", Not("dlg_eve1")},
             .play = {Say("bbt_bar_snake")},
             .cursor = "CURSOR_QUESTION"},
      Remark{.object = "spr_bar_phone",
             .when = "see_tobar",
             .play = {If("dlg_eve4", {Say("bbt_bar_phone_kept")}, {Say("bbt_bar_phone")})},
             .cursor = "CURSOR_QUESTION"},
      ThinkOf({"milk"}, {"see_tobar", Not("dlg_eve3")}),
      ThinkOf("obj_bar_milk", "bar_milk_again", "dlg_eve3"),
      ThinkOf({"tokens"}, {"dlg_eve2", Not("dlg_eve4")}),
      ThinkOf("obj_bar_tokens", "bar_tokens_fit", "dlg_eve4"),
      ThinkOf({"crank"}, {"see_tobar", Not("dlg_eve4")}),
      ThinkOf({"shadow"}, {"see_tobar", Not("dlg_eve2")}),
      // When she has nothing to say.
      ThinkOf("obj_bar_clk_eve", "bar_eve_first", {"set_snake_tohint", Not("dlg_eve2"), Not(TalkOnOffer(2))}),
      ThinkOf("obj_bar_clk_eve", "bar_eve_waits",
              {"dlg_eve2", Not("dlg_eve4"), Not(TalkOnOffer(3)), Not(TalkOnOffer(4))}),
      ThinkOf("obj_bar_clk_eve", "bar_eve_winds", {"dlg_eve4", Not("win_finalgame")}),
      ThinkOf("obj_bar_eve_arm", "bar_eve_winds", {"dlg_eve4", Not("win_finalgame")}),
      ThinkOf({"clock"}, {"see_tobar", Not("dlg_eve2")}),
      ThinkOf("obj_bar_clock", "bar_clock_again", "dlg_eve2"),
      LookAround(),
  };
}

}  // namespace bar

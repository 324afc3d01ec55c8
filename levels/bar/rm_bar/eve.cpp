#include "levels/bar/rm_bar/eve.h"

#include "game/content/gestures.h"
#include "game/content/steps.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/bar/rm_bar/chapters.h"
#include "levels/bar/rm_bar/consoles.h"

namespace bar {
namespace {

constexpr const char *EVE = "obj_bar_eve", *FIGURE = "spr_bar_eve", *BEFORE = "spr_bar_eve_before";
constexpr const char *VIEW = "obj_bar_view", *BOWL = "obj_bar_bowl",
                     *CHART = "anm_bar_anim_func_chart_appear";
constexpr const char *WHEEL = "spr_bar_machine_wheel", *MACHINE_LIGHT = "spr_bar_machine_light";
constexpr const char* TOKEN_COLORS[] = {"black", "blue", "red"};  // by the ending

constexpr Vec BY_THE_MACHINE{562, 499};
constexpr Vec IN_HER_HAND{730, 462};
constexpr double AT_HER_SIDE = 556;  // so far up the counter the words of a talk cover nothing

// --- Eve and the view

// She has one picture for each pose; the last one fades behind the next.
Step Pose(const std::string& pose = "") {
  const Step keep =
      Do([](Level& level) { level.scene.Set(BEFORE, {.picture = level.scene.Get(FIGURE).picture}); });
  return InOrder({keep, ChangePicture(FIGURE, pose.empty() ? "hostess" : "hostess-" + pose),
                  Meanwhile({Animate(BEFORE, Track::ALPHA, {{0, 1}, {0.2, 0}})})});
}

// She stands left of the answers then, and the counter lies above the words.
Step LookAtEve() { return LookAt(VIEW, {682, 462}, 4.0 / 3, 0.8); }
Step LookAtWall() { return LookAt(VIEW, {361, 438}, 4.0 / 3, 0.8); }
// The player may go on meanwhile.
Step LookAtRoom() { return InOrder({Pose(), Meanwhile({StepBack(VIEW, 0.8)})}); }

Step Speak(const std::string& talk, Staging staging) {
  for (const char* pose : {"talk", "smile", "grave", "offer"}) staging.acts[pose] = {Pose(pose)};
  staging.bright = true;
  const Step breathe = Sway(FIGURE, Track::SCALE_Y, 1, 1.009, 4.2);
  return InOrder({Meanwhile({LookAtEve()}), breathe, Converse(talk, staging),
                  Meanwhile({Animate(FIGURE, Track::SCALE_Y, {{0.4, 1}})})});
}

// It begins with her word on the chapter's ending.
Step SpeakOf(int chapter, const std::string& talk, const Staging& staging) {
  return ByEnding(chapter, [&](int ending) -> Steps {
    Staging about = staging;
    about.place = "chapter" + std::to_string(chapter) + "_ending" + std::to_string(ending);
    return {Speak(talk, about)};
  });
}

// --- Tokens

constexpr Numbered TokenOf{"spr_bar_dialog_eve2_token"};

Condition TokenIsGiven(int chapter) {
  if (chapter == 1) return "dlg_eve2";
  return Any({"dlg_eve4", {"dlg_eve3", PlayedSecond(chapter)}});
}

// In the bowl's own measures: from her fingers into the chapter's place.
Step DropToken(int chapter) {
  const std::string token = TokenOf(chapter);
  constexpr double ACROSS[] = {0, -40, 40};  // the first comes into the middle
  const Vec held{50, -142}, lying{ACROSS[chapter - 1], 6};
  return InOrder({Pose("hold"), Put(token, {.x = held.x, .y = held.y}), Fade(token, 1, 0.3), Wait(0.9),
                  Move(token, lying, 0.35, Curve::EASE_IN), PlaySound("aud_token_bar"), Shake(token, 4),
                  Wait(0.3)});
}

// She points as she comes to speak of the board, and nobody can hurry her.
Steps BringBowlAndChart() {
  const Step fill_bowl = InOrder({Wait(3), Pose("offer"), PlaySound("aud_bowl_bar"), Fade(BOWL, 1, 0.3),
                                  Wait(1.5), DropToken(1), Pose("talk")});
  return {Together({fill_bowl, Wait(10.02)}),
          Pose("point"),
          LookAtWall(),
          PlaySound("aud_chart_bar"),
          Together({Fade(CHART, 1, 0.6), Animate(CHART, Track::SWEEP, {{0, 0}, {1.4, 1}}), Wait(2.62)}),
          Pose("talk"),
          LookAtEve()};
}

// --- Consoles

// The two that she deals together overlap like cards, so that both lie left of the answers.
Vec DealtPlace(int chapter) {
  constexpr Vec PLACES[] = {{610, AT_HER_SIDE}, {428, AT_HER_SIDE - 14}, {536, AT_HER_SIDE + 4}};
  return PLACES[chapter - 1];
}

Step LayDown(int chapter) {
  const std::string console = SmallConsole(chapter);
  return InOrder({PlaySound("aud_clk_mistress_eve_console"),
                  Put(console, {.x = IN_HER_HAND.x, .y = IN_HER_HAND.y}), Fade(console, 1, 0.3),
                  Move(console, DealtPlace(chapter), 0.7)});
}

Step PushOver(int chapter) { return Move(SmallConsole(chapter), PlaceOfConsole(chapter), 0.7); }

Steps ChangeConsoles() {
  const std::string first = SmallConsole(1);
  return {
      Pose("talk"), Wait(6.5), Pose("offer"), Move(first, IN_HER_HAND, 0.6), Fade(first, 0, 0.3), LayDown(2),
      LayDown(3),   Wait(0.6), Pose()};
}

Step SpeakLaterOf(int chapter) {
  return SpeakOf(chapter, "eve_later",
                 {.event = NONE, .acts = {{"token", {DropToken(chapter), Pose("talk")}}}});
}

Step MachineRuns() { return Sway(MACHINE_LIGHT, Track::ALPHA, 1, 0.6, 1.4); }

}  // namespace

// --- The talks

Steps FirstTalk() { return {Speak("eve1", {.event = NONE}), ShowHud(), LookAtRoom()}; }

Steps SecondTalk() {
  const std::string first = SmallConsole(1);
  return {HideThought(),
          Put(first, {.x = 600, .y = AT_HER_SIDE}),
          Meanwhile({Fade(first, 1, 0.3)}),
          SpeakOf(1, "eve2", {.acts = {{"token", BringBowlAndChart()}, {"consoles", ChangeConsoles()}}}),
          If(Answered("dlg_eve2", 1), {Say("bbt_bar_eve2_sel1")}, {Say("bbt_bar_eve2_sel23")}),
          LookAtRoom(),
          Together({PushOver(2), PushOver(3)})};
}

Steps LaterTalk() {
  const Condition about_the_call = Any({{Not("dlg_eve3"), PlayedSecond(2)}, {"dlg_eve3", PlayedSecond(3)}});
  const auto lift = [](int chapter) { return Move(SmallConsole(chapter), DealtPlace(chapter), 0.7); };
  return {Meanwhile({lift(2), lift(3)}), If(about_the_call, {SpeakLaterOf(2)}, {SpeakLaterOf(3)}),
          LookAtRoom(), Together({PushOver(2), PushOver(3)})};
}

// --- After them

Steps HandOverFirstConsole() { return {Pose("offer"), LayDown(1), PushOver(1), Pose()}; }

Steps WindMachine() {
  return {Move(EVE, BY_THE_MACHINE, 0.9), Pose("hold"), PlaySound("aud_machine_bar"),
          Together({Turn(WHEEL, 19, 3), InOrder({Wait(1.2), Fade(MACHINE_LIGHT, 1, 1.5)})}), MachineRuns()};
}

// --- How things look

Step AtMachine() {
  return InOrder({Put(EVE, {.x = BY_THE_MACHINE.x}), ChangePicture(FIGURE, "hostess-hold"), MachineRuns()});
}

Step TokensInBowl() {
  Steps steps = {If("dlg_eve2", {Show(BOWL)})};
  for (const int chapter : {1, 2, 3}) {
    const std::string token = TokenOf(chapter);
    steps.push_back(ByEnding(
        chapter, [&](int ending) -> Steps { return {ChangePicture(token, TOKEN_COLORS[ending - 1])}; }));
    steps.push_back(If(TokenIsGiven(chapter), {Show(token)}));
  }
  return InOrder(steps);
}

Step ChartOnWall() { return Show(CHART); }

}  // namespace bar

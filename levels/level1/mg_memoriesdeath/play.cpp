#include "levels/level1/mg_memoriesdeath/play.h"

#include "game/level.h"

namespace shadow_play {

namespace {

constexpr const char* THEATRE = "mg_memoriesdeath";
// Between two scenes all lamps go out. Were it faded, one piece would show through the other.
constexpr Colour DARK{0, 0, 0}, LIT{1, 1, 1};

constexpr const char* VILLAGE = "obj_memoriesdeath_decor_scene1";
constexpr const char* HILL = "obj_memoriesdeath_decor_scene2";
constexpr const char* HOUSE = "spr_memoriesdeath_decor_scene1_2";
constexpr const char* STENCIL = "spr_memoriesdeath_decor_scene2_stencil";
constexpr const char* CROWD = "obj_memoriesdeath_crowd";
constexpr const char* JUN = "spr_memoriesdeath_jun";
constexpr const char* GIRL = "spr_memoriesdeath_girl";
constexpr const char* CLOUD = "obj_memoriesdeath_cloud";
constexpr const char* QUESTION = "obj_memoriesdeath_chose_circles";

// There is a pause behind whatever somebody says or does.
constexpr double FADE_SECONDS = 0.5, PAUSE_SECONDS = 2.8, STONE_SECONDS = 0.5;
// Along the stage.
constexpr double CROWD_GONE = -640, CROWD_AT_HOUSE = 0, CROWD_AT_CAVE = 40;
constexpr double JUN_IN_CROWD = 404, JUN_AT_DOOR = 566, JUN_AT_CAVE = 620, DOOR = 636, BEFORE_HOUSE = 745;
constexpr Vec BEFORE_CAVE{845, 480}, IN_CAVE{828, 340};
constexpr double IN_CAVE_SCALE = 0.6;
// She stands before the stones that lie about, and behind those that are laid.
constexpr double GIRL_DEPTH = 1;

struct Stone {
  Vec lies;
  double ang;
  Vec laid;
};
constexpr Stone STONES[] = {{{369, 315}, 0.08, {710, 400}},   {{270, 559}, 0.12, {869, 409}},
                            {{1051, 585}, -0.78, {760, 269}}, {{538, 391}, -0.2, {828, 320}},
                            {{332, 460}, 1.05, {889, 290}},   {{747, 503}, 0, {866, 175}}};

std::string StoneName(int i) { return "spr_memoriesdeath_decor_scene2_stone_" + std::to_string(i + 1); }

// --- Words

struct Speaker {
  Vec cloud;
  double side;  // -1 turns the cloud's tail to the right
};
constexpr Speaker HEADMAN{{500, 150}, 1}, SUYIN{{690, 170}, -1}, LEAVING{{650, 170}, 1};

Step Hush() {
  const Condition speaking([](Level& level) { return level.scene.Get(CLOUD).alp > 0; });
  return If(speaking, {FadeSoftly(CLOUD, 0, FADE_SECONDS)});
}

// The cloud stays until somebody else speaks.
Step BeginToSpeak(const Speaker& who, int action, int phrase) {
  const std::string text =
      "str_memoriesdeath_phrase_" + std::to_string(action) + "_" + std::to_string(phrase);
  return InOrder({Hush(), Move(CLOUD, who.cloud, 0),
                  Put("spr_memoriesdeath_dialogue_cloud", {.scale_x = who.side}),
                  Put("txt_memoriesdeath_phrase_1", {.text = text}), FadeSoftly(CLOUD, 1, FADE_SECONDS)});
}

Step Speak(const Speaker& who, int action, int phrase) {
  return InOrder({BeginToSpeak(who, action, phrase), Wait(PAUSE_SECONDS)});
}

Step Question(int action, int answers, Vec at) {
  Steps steps = {Move(QUESTION, at, 0)};
  for (int n = 1; n <= MOST_ANSWERS; ++n) {
    const std::string words = "txt_memoriesdeath_chose_" + std::to_string(n);
    const std::string text = "str_memoriesdeath_chose_" + std::to_string(action) + "_" + std::to_string(n);
    steps.push_back(n <= answers ? InOrder({Show(AnswerPlate(n)), Put(words, {.alp = 1, .text = text})})
                                 : InOrder({Hide(AnswerPlate(n)), Hide(words)}));
  }
  steps.push_back(FadeSoftly(QUESTION, 1, FADE_SECONDS));
  return InOrder(steps);
}

Step Chosen() {
  return Together({PlaySound("aud_clk_answer_option_memoriesdeath"), FadeSoftly(QUESTION, 0, FADE_SECONDS)});
}

// --- Puppets

Step Slide(Name puppet, double x, double seconds) {
  return Animate(puppet, Track::X, {{seconds, x, Curve::EASE_IN_OUT}});
}

Step March(double x, double seconds) {
  const Step pace = Animate(CROWD, Track::Y, {{0.16, -9, Curve::EASE_OUT}, {0.33, 0, Curve::EASE_IN}});
  return Together(
      {PlaySound("aud_crowd_memoriesdeath"), Slide(CROWD, x, seconds), Repeat(3 * seconds, {pace})});
}

// Two knocks: "I am here".
Step JunKnocks() {
  const Step knock = InOrder({Slide(JUN, JUN_AT_DOOR + 9, 0.1), Slide(JUN, JUN_AT_DOOR, 0.3)});
  return InOrder({Slide(JUN, JUN_AT_DOOR, 1.3), ChangePicture(JUN, "puppet-knocking"), Wait(0.4),
                  PlaySound("aud_knock_memoriesdeath"), Repeat(2, {knock}), Wait(0.6),
                  ChangePicture(JUN, "puppet-jun"), Slide(JUN, JUN_IN_CROWD, 1.3), Wait(PAUSE_SECONDS)});
}

Step SheIsSeized() {
  return InOrder(
      {PlaySound("aud_seize_memoriesdeath"),
       Together({Slide(GIRL_IN_WHITE, 970, 0.6), Slide(CROWD, 380, 0.7)}), Shake(GIRL_IN_WHITE, 9, 0.7),
       Together({Slide(GIRL_IN_WHITE, BEFORE_CAVE.x, 1.3), March(CROWD_AT_CAVE, 2)}), Wait(PAUSE_SECONDS)});
}

}  // namespace

Steps Life() {
  Steps steps = {Sway("spr_memoriesdeath_flicker", Track::ALPHA, 0.04, 0.16, 1.3)};
  double seconds = 2.3;
  for (const std::string puppet :
       {"wife", "farmer", "widow", "miller", "headman", "jun", "girl", "white_girl_puppet"}) {
    steps.push_back(Sway("spr_memoriesdeath_" + puppet, Track::ANGLE, -0.014, 0.014, seconds += 0.23));
  }
  return steps;
}

// --- How the stage stands

Steps SetForHouse() {
  return {Show(VILLAGE),
          Hide(HILL),
          ChangePicture(HOUSE, "decor-2"),
          Put(CROWD, {.x = CROWD_GONE, .alp = 1}),
          Hide(GIRL),
          Hide(CLOUD),
          Hide(QUESTION)};
}

Steps SetForCave() {
  Steps steps = {InOrder(SetForHouse()), Hide(VILLAGE),    Show(HILL),
                 Stop(CAVE_MOUTH),       Hide(CAVE_MOUTH), Put(CROWD, {.x = CROWD_AT_CAVE}),
                 GirlStandsBeforeCave()};
  for (int i = 0; const Stone& stone : STONES)
    steps.push_back(Put(StoneName(i++), {.x = stone.lies.x, .y = stone.lies.y, .z = 0, .ang = stone.ang}));
  return steps;
}

Step GirlStandsBeforeCave() {
  return Put(GIRL_IN_WHITE, {.x = BEFORE_CAVE.x, .y = BEFORE_CAVE.y, .z = GIRL_DEPTH, .scale = 1, .alp = 1});
}

Steps SetWalledUp() { return {InOrder(SetForCave()), InOrder(GirlIsLaidIn()), InOrder(StonesFall())}; }

// --- Before her house

Steps CrowdComes() {
  return {PlaySound("aud_act_memoriesdeath"), March(CROWD_AT_HOUSE, 2), Question(1, 2, {480, 450})};
}

Steps CrowdAnswers(int answer) {
  return {Chosen(),
          answer == 1 ? Speak(HEADMAN, 1, 1) : JunKnocks(),
          ChangePicture(HOUSE, "decor-dark"),
          PlaySound("aud_door_memoriesdeath"),
          Put(GIRL, {.x = DOOR}),
          Fade(GIRL, 1, 0.5),
          Slide(GIRL, BEFORE_HOUSE, 1.3),
          Question(2, 2, {675, 450})};
}

Steps GirlAnswers(int answer) {
  return {Chosen(), Speak(SUYIN, 2, answer), Speak(HEADMAN, 3, answer), Hush()};
}

Step PuppetsWithdraw() {
  return Together({Hide(QUESTION), Hide(CLOUD), ChangePicture(HOUSE, "decor-2"), FadeSoftly(CROWD, 0, 0.4),
                   FadeSoftly(GIRL, 0, 0.4)});
}

// --- At the cave

Step LampsGoOut() { return Animate(THEATRE, Track::COLOUR, {{1.5, DARK, Curve::EASE_IN}}); }

Step CrowdAndGirlFade() { return Together({FadeSoftly(CROWD, 0, 1.5), FadeSoftly(GIRL_IN_WHITE, 0, 1.5)}); }

Steps CrowdReturns() {
  return {Put(CROWD, {.x = CROWD_GONE}), PlaySound("aud_act_memoriesdeath"),
          Animate(THEATRE, Track::COLOUR, {{1.5, LIT, Curve::EASE_OUT}}), March(CROWD_AT_CAVE, 2),
          InOrder(AskForHerLastWords())};
}

Steps AskForHerLastWords() { return {Question(4, 3, {675, 450})}; }

Steps LastWords(int answer) {
  const bool runs = answer == 3;
  return {Chosen(),
          runs ? SheIsSeized() : Speak(SUYIN, 4, answer),
          Speak(HEADMAN, 5, runs ? 2 : 1),
          Speak(HEADMAN, 5, 3),
          Hush(),
          Sway(CAVE_MOUTH, Track::ALPHA, 0.15, 0.5, 2)};
}

Steps GirlIsLaidIn() {
  return {Put(GIRL_IN_WHITE, {.x = IN_CAVE.x, .y = IN_CAVE.y}),
          Together({Scale(GIRL_IN_WHITE, IN_CAVE_SCALE, 0.6), Fade(CAVE_MOUTH, 0, 0.3)})};
}

Steps GirlFadesIn() {
  return {Together({FadeSoftly(GIRL_IN_WHITE, 0, FADE_SECONDS), FadeSoftly(QUESTION, 0, FADE_SECONDS),
                    FadeSoftly(CAVE_MOUTH, 0, FADE_SECONDS)}),
          Put(GIRL_IN_WHITE, {.x = IN_CAVE.x, .y = IN_CAVE.y, .scale = IN_CAVE_SCALE}),
          FadeSoftly(GIRL_IN_WHITE, 1, FADE_SECONDS)};
}

// The last is Jun's to lay, so he is there by then.
Steps StonesFall() {
  Steps stones;
  for (int i = 0; const Stone& stone : STONES) {
    const std::string name = StoneName(i++);
    stones.push_back(InOrder({Put(name, {.z = GIRL_DEPTH + i}),
                              Together({Move(name, stone.laid, STONE_SECONDS), Turn(name, 0, STONE_SECONDS)}),
                              PlaySound("aud_stone_memoriesdeath")}));
  }
  return {FadeSoftly(STENCIL, 1, FADE_SECONDS),
          Together({InOrder(stones), InOrder({Wait(1.3), Slide(JUN, JUN_AT_CAVE, 1.2)})}),
          FadeSoftly(STENCIL, 0, FADE_SECONDS)};
}

// When they are gone, it knocks three times.
Steps CrowdLeaves() {
  return {PlaySound("aud_walled_memoriesdeath"), BeginToSpeak(LEAVING, 6, 1), Slide(JUN, JUN_IN_CROWD, 1.2),
          March(CROWD_GONE, 2), Wait(PAUSE_SECONDS)};
}

}  // namespace shadow_play

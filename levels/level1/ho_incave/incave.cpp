// The cave, where the chapter ends. When her keepsakes are gathered Suyin rises. She strikes at once at a player whom
// she does not trust; anybody else gets a battle of two rounds. Each of the three outcomes has its film and its token.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/seek.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/story.h"
#include "levels/level1/ho_incave/battle.h"
#include "levels/level1/level1.h"

using namespace level1::cave;

namespace {

constexpr int LEAST_TRUST = 5;
constexpr double FLIGHT_SECONDS = 1.666;  // of a seal, to the list

constexpr const char* VEIL = "spr_incave_veil";  // her mood, over the cave
constexpr const char* GHOST = "obj_incave_ghost";
constexpr const char* FIGURE = "spr_incave_ghost";
constexpr const char* WEAPON = "spr_incave_weapon";
constexpr const char* SMOG = "obj_incave_smog";
constexpr const char* CREATURES = "obj_incave_stage2_phobia";
constexpr const char* ATTACK = "spr_incave_attack";

constexpr Colour BLOOD{0.26, 0.01, 0.01};

// --- What the ghost does

Step Rise() {
  return Together({Fade(GHOST, 1, 1.4), Move(GHOST, {486, 686}, 2, Curve::EASE_OUT), Fade(VEIL, 0.62, 2),
                   Sway("obj_incave_ghost_hover", Track::Y, 0, -12, 3.2)});
}

Step CallCreatures() {
  const auto crawl = [](const std::string& creature, double x) {
    return InOrder({ByPhobia(Fear::CREATURES, "insects",
                             [&](auto& fear) -> Steps { return {ChangePicture(creature, fear)}; }),
                    Loop(creature), Move(creature, {x, 616}, 1.3, Curve::EASE_OUT),
                    Sway(creature, Track::X, x, x + 24, 1.6)});
  };
  return Together({ChangePicture(FIGURE, "ghost_hands"), Fade(CREATURES, 1, 0.3),
                   crawl("anm_incave_creature1", 270), crawl("anm_incave_creature2", 730)});
}

Step DrawWeapon() {
  return InOrder(
      {PlaySound("aud_phase_two_spiders_incave"), ChangePicture(FIGURE, "ghost_armed"),
       ByPhobia(Fear::WEAPONS, "knifes",
                [](auto& fear) -> Steps {
                  return {ChangePicture(WEAPON, fear), Put(WEAPON, {.ang = fear == "guns" ? 0 : -1.25})};
                }),
       Fade(WEAPON, 1, 0.9)});
}

// Out of the depth of the cave, into the player's face.
Step Lunge(const std::string& picture) {
  return Together({ChangePicture(ATTACK, picture), Shake("ho_incave", 14, 0.7),
                   Animate(ATTACK, Track::SCALE, {{0, 0.3}, {0.2, 1.1, Curve::EASE_IN}, {0.9, 1.3}}),
                   Animate(ATTACK, Track::ALPHA, {{0.08, 1}, {0.6, 1}, {0.9, 0}})});
}

Steps SendCreature() {
  return {PlaySound("aud_waiting_attack_incave"), ChangePicture(FIGURE, "ghost_strikes"),
          ByPhobia(Fear::CREATURES, "insects", [](auto& fear) -> Steps { return {Lunge(fear + "_lunge")}; }),
          ChangePicture(FIGURE, "ghost_hands")};
}

Steps UseWeapon() {
  return {Scale(GHOST, 1.35, 0.3, Curve::EASE_IN),
          ByPhobia(Fear::WEAPONS, "knifes",
                   [](auto& fear) -> Steps {
                     if (fear == "guns") return {PlaySound("aud_cave_shot"), Lunge("muzzle")};
                     return {PlaySound("aud_cave_stab"), Turn(WEAPON, 0.7, 0.1),
                             Together({Lunge("slash"), Turn(WEAPON, -1.25, 0.9)})};
                   }),
          Scale(GHOST, 1, 0.3)};
}

Step Wince() {
  return Together(
      {Shake(FIGURE, 9, 0.6), Animate("spr_incave_damage", Track::ALPHA, {{0.1, 0.8}, {0.8, 0}})});
}

// --- The search and the two rounds

// While a seal flies, nothing else can be picked, but the ghost goes on fighting. The last one ends the battle at once, and
// the film begins before the stones fall.
Steps PickSeal(const std::string& name) {
  const Step hold = Do([](Level& level) { level.input_lock.LockFor(FLIGHT_SECONDS); });
  return {PlaySound("aud_clk_rght_sing_incave"),
          If(Completed(3),
             {LeaveGhost(0), Meanwhile({Wince()}),
              Meanwhile({Wait(FLIGHT_SECONDS), PlaySound("aud_stones_crash")}), Wait(0.3)},
             {hold, Together({Wince(), FlyToList(name)})})};
}

Condition IsTrusted() {
  return Any({InReplay(), Condition([](Level& level) {
                return Read(level.traits.Values(), "girl_in_white", LEAST_TRUST) >= LEAST_TRUST;
              })});
}

// In here she has a voice, and her own face beside the words.
Step SheSpeaks() {
  return Do([](Level& level) {
    level.notes.ShowBbt("sub_incave_stage2_ghost_voice", {.icon = "assets/levels/level1/ho_incave/voice"});
  });
}

// Nothing can be picked before it shows what is asked for.
Step ListComes() { return Wait(0.4); }

Handling FirstRound() {
  return {.name = "stage2",
          .needs = {Completed(1), IsTrusted()},
          .play = {LeaveGhost(1), PlaySound("aud_phase_two_incave"),
                   Together({Rise(), InOrder({Wait(1.1), Fade("obj_incave_hp", 1, 1.5)})}), SheSpeaks(),
                   PlayVoice("aud_girl_in_cave_voc"), Fade("obj_incave_stage2", 1, 2), Wait(2.62),
                   Say("bbt_incave_after_ghost_voice"), PlaySound("aud_phase_two_spiders_incave"),
                   CallCreatures()},
          .lasting = {If(Reached(2),
                         {Rise(), Show("obj_incave_hp"), Show("obj_incave_stage2"), CallCreatures()})},
          .after = {ListComes()}};
}

Names SealsOf(int stage) {
  Names seals;
  for (int number = 1; number <= SEALS_A_ROUND; ++number) seals.push_back(TaskName(stage, number));
  return seals;
}

Handling SecondRound() {
  const Step change =
      Together({Fade("obj_incave_stage2", 0, 0.3), Fade(CREATURES, 0, 0.3), Tint(VEIL, BLOOD, 1)});
  return {.name = "stage3",
          .behind = SealsOf(2),
          .play = {LeaveGhost(0.5), PlaySound("aud_minus_one_hp_incave"), Wince(), Wait(0.62), Enable(SMOG),
                   change, Fade("obj_incave_stage3", 1, 0.8), DrawWeapon()},
          .lasting = {If(Reached(3), {Delete(SMOG), change, Show("obj_incave_stage3"), DrawWeapon()})},
          .after = {ListComes()},
          .pause = FLIGHT_SECONDS};
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (int number = 1; number <= KEEPSAKES; ++number) {
    tasks.push_back({.name = TaskName(1, number), .listed = Not(Reached(2))});
  }
  for (const int stage : {2, 3}) {
    for (const std::string& name : SealsOf(stage))
      tasks.push_back({.name = name, .listed = Reached(stage), .play = PickSeal(name)});
  }
  return tasks;
}

// Once she is in the cave, Tess can leave it only on foot.
struct NoTravel {
  void Install(Place& place) const {
    place.OnRefresh([&place] {
      if (!place.IsShown()) return;
      for (const char* room :
           {"mountaintrail", "abandonedvillage", "oldkitchen", "villageplace", "outskirtsvillage"}) {
        place.level.interface.LockMapRoom(room, true);
      }
    });
  }
};

// --- The endings

Steps Film(const std::string& film, const std::string& voice) {
  return {
      Meanwhile({GoDark("incave")}),
      PlayFilm("vid_incave_finalstory_" + film, {.sounds = {"level1/aud_outskirtsvillage_finalstory" + film},
                                                 .voice = "aud_see_outro_" + voice + "_voc"})};
}

// It follows from the finds and the blows, which nothing changes any more.
Row TheEnding() {
  return Ending{.needs = Any({"win_incave", PlayerIsBeaten()}),
                .outcomes = {{3, Completed(3), Film("1_3", "1_3")},
                             {2, PlayerIsBeaten(), Film("1_2", "1_2")},
                             {1, Answered("choice_1_1", 1), Film("1_1_1", "1_1")},
                             {1, {}, Film("1_1_2", "1_1")}}};
}

}  // namespace

Rows level1::InCave() {
  const Condition she_strikes = WasNoted("win_incave", "struck");
  return {
      Exit{"rm_outskirtsvillage"},
      NoTravel(),
      Ambience{"aud_incave_env"},
      Look{{Sway("obj_incave_flames", Track::ALPHA, 0.75, 1, 0.7)}},
      Seek{.tasks = Tasks(),
           .handlings = {{.name = "enter", .play = {Do(ExpectTheWorst), Say("bbt_incave_first")}},
                         FirstRound(),
                         SecondRound()},
           .rests = PlayerIsBeaten(),
           .list = {.pictures = true, .words_while = Not(Reached(2))},
           .lasting = {GoDark("incave")}},
      Visit{.begins = {HideBar()}},
      ThinkOf({"bones", "stones", "candles"}, Not(Reached(2))),
      Battle(
          {If(Reached(3), {PlaySound("aud_waiting_attack2_incave"), InOrder(UseWeapon())}, SendCreature())}),
      // Whoever leaves the game while she strikes is spared the rest, but not the ending.
      Due{.needs = {Completed(1), Not(IsTrusted()), Not(Reached(2)), Not(she_strikes)},
          .play = {TakeNote("win_incave", "struck"), Rise(), DrawWeapon(), InOrder(UseWeapon()),
                   Together({Lunge("ghost_face"), InOrder({Wait(0.4), GoDark("incave")})})}},
      Due{.needs = {she_strikes, Not("win_incave")}, .play = {SetDone("win_incave")}},
      Due{.needs = {InReplay(), PlayerIsBeaten()},
          .play = {FadeSoftly("spr_incave_dark", 1, 0.5), SetDone("win_incave")}},
      TheEnding(),
  };
}

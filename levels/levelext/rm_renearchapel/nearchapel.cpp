// The keepers' chapel on its hill. Here all that Pell has lost comes apart into three memories, and everything that Eve does
// between tree, tomb and daymark is for one end: to carry them in his own lamp.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_renearchapel/coins.h"

namespace {

// --- The memories. Each hangs in the air, white, blue or yellow, until the lamp takes it in. That shows what it saw.

constexpr const char* LAMP = "inv_vesselofmemories33";

struct Memory {
  std::string place;
  int number;

  std::string Object(const std::string& what) const { return "spr_" + place + "_" + what; }
  std::string Light() const { return Object("memory" + std::to_string(number)); }
  std::string Flame() const { return "flame" + std::to_string(number); }
  // As it is seen from the yard.
  std::string Afar() const { return "spr_renearchapel_memory" + std::to_string(number); }
  // Each time that the lamp is used it comes back, with one more.
  std::string Lamp() const { return Object(Piece(number)); }
  std::string Use() const { return "use_" + Piece(number - 1); }
  std::string Get() const { return "get_" + Piece(number); }

 private:
  static constexpr Numbered Piece{"vesselofmemories", "3"};
};

const Memory WHITE = {"renearchapel", 1}, BLUE = {"gloomytree", 2}, YELLOW = {"tomb", 3};

Steps Gather(const Memory& memory) {
  const std::string vision = memory.Object("vision");
  return {Do([](Level& level) { level.interface.InventoryItemLend(LAMP); }),
          PutDown("vesselofmemories33", memory.Lamp()),
          Together({Scale(memory.Light(), 0.2, 0.9), Fade(memory.Light(), 0, 0.9)}),
          Fade(memory.Object(memory.Flame()), 1, 0.3),
          Put(vision, {.scale = 0.3}),
          Together({Fade(vision, 1, 0.7), Scale(vision, 1, 0.9)}),
          Scale(vision, 1.06, 2.6),
          Fade(vision, 0, 0.8)};
}

// In every lamp that she will hold here the flame burns from now on.
Steps Burns(const Memory& memory) {
  Steps steps = {Show(std::string(LAMP) + "_" + std::to_string(memory.number))};
  for (const Memory& other : {WHITE, BLUE, YELLOW}) steps.push_back(Show(other.Object(memory.Flame())));
  return steps;
}

// `is_new` holds while the new flame is left to be seen.
Rows Gathering(const Memory& memory, const Passing& is_new = {}) {
  return {Use{.item = "vesselofmemories33",
              .event = memory.Use(),
              .play = Gather(memory),
              .lasting = {Delete(memory.Light()), Delete(memory.Afar()), Show(memory.Lamp())},
              .enters = memory.number == 2 ? Always() : Never(),
              .free = memory.number == 3},
          Get{.item = "vesselofmemories33",
              .event = memory.Get(),
              .object = memory.Lamp(),
              .needs = memory.Use(),
              .play = {is_new.Begins()},
              .lasting = Burns(memory),
              .after = {AtLeisure({Wait(memory.number == 3 ? 1 : 0)}), is_new.Ends()},
              .by_itself = true}};
}

// Whichever of them it is, nothing else will hold it.
Rows WantsGlass(const Memory& memory) {
  const std::string place = "obj_" + memory.place + "_" + memory.Use();
  return {InVain("bag", place, "renearchapel_try_bag"),
          InVain("jeweledcup", place, "renearchapel_try_jeweledcup")};
}

// --- The tree holds what people could not let go of

// What the blue light shows of it, as long as it is held; from near, and from the yard.
constexpr const char *SHINE = "spr_gloomytree_shine", *SHINE_AFAR = "spr_renearchapel_shine";

// It would rather have the doll, and lets go of all else for it.
Step Grasp() {
  constexpr const char *BOTTLE = "spr_gloomytree_magicaldeveloper", *TIP = "spr_gloomytree_pyramidtop";
  const auto falls = [](Name thing, Vec to, double ang) {
    const std::string sparkle = "gfx_" + std::string(thing).substr(4);
    return Together(
        {Move(thing, to, 0.5, Curve::EASE_IN), Turn(thing, ang, 0.5), Put(sparkle, {.x = to.x, .y = to.y})});
  };
  return InOrder(
      {ChangePicture("spr_gloomytree_fist1", "zz_gloomytree/hand-open"), falls(BOTTLE, {-176, 196}, 1.4),
       ChangePicture("spr_gloomytree_fist2", "zz_gloomytree/hand-open"), falls(TIP, {182, 196}, 0.2)});
}

// Then its twigs uncurl, one after the other.
Step FallAsleep() {
  return InOrder({Wait(0.6), Fade("spr_gloomytree_lids", 1, 0.9),
                  ChangePicture("spr_gloomytree_fist1", "zz_gloomytree/hand-asleep"), Wait(0.5),
                  ChangePicture("spr_gloomytree_fist2", "zz_gloomytree/hand-asleep")});
}

Rows Tree() {
  constexpr const char *FIST = "spr_gloomytree_fist3", *DOLL = "spr_gloomytree_curseddoll";
  const Step let_go = Together({Move(BLUE.Light(), {4, 26}, 1.2), Move(BLUE.Afar(), {142, 450}, 1.2),
                                Fade(SHINE, 0, 0.4), Fade(SHINE_AFAR, 0, 0.4)});
  const Condition it_holds_on = Not("use_curseddoll");
  const Step clench =
      Together({Shake("spr_gloomytree_fist1", 4), Shake("spr_gloomytree_fist2", 4), Shake(FIST, 4)});
  const Steps clenches = {Say("bbt_gloomytree_use_curseddoll"),
                          PlaySound("aud_hh_use_curseddoll_renearchapel"), clench};
  return {
      Get{.item = "mysteriousrune24", .adds = "mysteriousrune44"},
      Use{.item = "curseddoll",
          .play = {ChangePicture(FIST, "zz_gloomytree/hand-open"), let_go, PutDown("curseddoll", DOLL),
                   ChangePicture(FIST, "zz_gloomytree/hand"), Wait(0.3), Grasp(), FallAsleep()},
          .lasting = {let_go, Show(DOLL), Grasp(), FallAsleep()},
          .wrong = {clench}},
      Remark{.object = "obj_gloomytree_left_fist", .when = it_holds_on, .play = clenches},
      Remark{.object = "obj_gloomytree_right_fist", .when = it_holds_on, .play = clenches},
      Remark{.object = "obj_gloomytree_face",
             .play = {If(it_holds_on, {Say("bbt_gloomytree_face")}, {Say("bbt_gloomytree_asleep")})}},
      While{"use_curseddoll", {Get{"pyramidtop"}, Get{"magicaldeveloper"}}},
      While{"use_curseddoll", Gathering(BLUE)},
      While{"use_curseddoll", WantsGlass(BLUE)},
      ThinkOf({"cage", "veil", "glove", "letters"}),
      While{it_holds_on,
            {InVain("lighter4", "obj_gloomytree_face", "gloomytree_try_lighter4"),
             InVain("lighter4", "obj_gloomytree_letters", "gloomytree_try_lighter4"),
             InVain("lighter4", "obj_gloomytree_use_curseddoll", "gloomytree_try_lighter4"),
             InVain("demonfigurine", "obj_gloomytree_use_curseddoll", "gloomytree_try_demonfigurine"),
             InVain("stoneheart", "obj_gloomytree_use_curseddoll", "gloomytree_try_stoneheart")}},
  };
}

// --- The tomb of Sir Odo, who is only resting his eyes

Rows Tomb(const Passing& flame_is_new) {
  constexpr const char *ARM = "spr_tomb_arm", *SHIELD = "spr_tomb_inlaidshield",
                       *LIGHTER = "spr_tomb_lighter4";
  // By it the memory shines, too.
  const Step light = Together(
      {Fade("spr_tomb_flames", 1, 0.8), Fade("spr_tomb_dark", 0, 1.6), Tint(YELLOW.Light(), {1, 1, 1}, 0.8)});
  // He puts it over his face, against the light.
  const Step rest = InOrder({ChangePicture(ARM, "zz_tomb/arm-bent"),
                             Together({Move(SHIELD, {-166, 12}, 0.9), Scale(SHIELD, 1.4, 0.9)})});
  const Condition has_no_shield = {"use_lighter4_2", Not("use_inlaidshield")};
  const Steps holds_out_his_arm = {Say("bbt_tomb_use_inlaidshield"),
                                   PlaySound("aud_hh_use_inlaidshield_renearchapel"), Rock(ARM, 0.12)};
  return {
      Use{.item = "lighter4",
          .event = "use_lighter4_2",
          .place = "obj_tomb_use_lighter4",
          .play = {PutDown("lighter4", LIGHTER), Wait(0.4), light, Fade(LIGHTER, 0, 0.4)},
          .lasting = {light},
          .thought = "bbt_tomb_use_lighter",
          .wrong = {Rock(ARM, 0.12)}},
      While{"use_lighter4_2",
            {Get{"arrowlever"}, Get{.item = "mysteriousrune34", .adds = "mysteriousrune44"},
             Use{.item = "inlaidshield",
                 .needs = {"get_mysteriousrune24", "get_arrowlever"},
                 .lies = SHIELD,
                 .play = {Wait(0.5), rest},
                 .lasting = {rest},
                 .wrong = {Rock(ARM, 0.12)}}}},
      Remark{.object = "obj_tomb_use_inlaidshield",
             .when = {"use_lighter4_2", Not({"get_mysteriousrune24", "get_arrowlever"})},
             .play = holds_out_his_arm},
      Remark{.object = "spr_tomb_infinitysymbol",
             .when = has_no_shield,
             .play = {Say("bbt_tomb_hour"), Rock(ARM, 0.12)}},
      Remark{.object = "obj_tomb_cup", .when = has_no_shield, .play = {Say("bbt_tomb_cup"), Rock(ARM, 0.12)}},
      ThinkOf({"skull", "quilt"}, has_no_shield),
      ThinkOf({"arms"}, "use_lighter4_2"),
      While{"use_inlaidshield", {Get{.item = "infinitysymbol", .by_itself = true}, Get{"jeweledcup"}}},
      While{{"get_jeweledcup", "get_infinitysymbol"}, Gathering(YELLOW, flame_is_new)},
      ThinkOf("obj_tomb_use_vesselofmemories23", "tomb_use_vesselofmemories23",
              {"use_lighter4_2", Not(YELLOW.Use())}),
      While{"use_lighter4_2", WantsGlass(YELLOW)},
      ThinkOf({"name"}),
      While{"use_lighter4_2",
            {InVain("demonfigurine", "obj_tomb_use_inlaidshield", "tomb_try_demonfigurine"),
             InVain("curseddoll", "obj_tomb_use_inlaidshield", "tomb_try_curseddoll"),
             InVain("stoneheart", "obj_tomb_use_inlaidshield", "tomb_try_stoneheart"),
             InVain("deathsymbol", "obj_tomb_use_inlaidshield", "tomb_try_deathsymbol")}},
      ThinkOf({"odo"}, "use_inlaidshield"),
      ThinkOf({"candles1", "candles2"}, "use_lighter4_2"),
  };
}

// --- The daymark, which pays the keepers of the lamp

const Condition WAGES_ARE_DUE = {{"use_mysteriousrune44", "use_pyramidtop", "use_pyramidclue"},
                                 Not("win_pyramid")};

// They lie behind bars until then.
Step FreeWages() {
  Steps bars;
  for (const char* coin : {"1", "2", "3", "4", "5", "6", "7"})
    bars.push_back(Fade(std::string("spr_pyramid_bars_") + coin, 0, 0.6));
  return Together(bars);
}

Rows Daymark() {
  constexpr const char *SEAL = "spr_pyramid_seal", *TIP = "spr_pyramid_tip", *NOTE = "spr_pyramid_note",
                       *COINS = "obj_pyramid_coins";
  Steps goes_out = {FadeSoftly(NOTE, 0, 1)};
  for (const char* coin : {"1", "2", "3", "4", "5", "6", "7"})
    goes_out.push_back(Animate(std::string("spr_pyramid_light_violet_") + coin, Track::ALPHA,
                               {{0, 1}, {1, 0, Curve::EASE_IN_OUT}}));
  const Steps remark = {Say("bbt_pyramid_start_interactive")};
  const Steps opens = {Together(goes_out), Disable(NOTE), PlaySound("aud_win_pyramid_renearchapel"),
                       Together({Fade("obj_pyramid_shut", 0, 1.2), Fade("obj_pyramid_open", 1, 1.2)})};
  const Steps trembles = {Shake("obj_pyramid_shut", 3)};
  const Steps loosens_bag = {Take("get_bag")};  // with the first stone that is set
  return {
      Get{.item = "bag", .free = true},
      InAnyOrder{.rows = {Use{.item = "mysteriousrune44",
                              .too_early = {Refuse("bbt_pyramid_too_few")},
                              .lies = SEAL,
                              .play = {Turn(SEAL, 1.571, 0.9), Fade(COINS, 1, 0.6)},
                              .lasting = {Show(COINS)},
                              .after = loosens_bag,
                              .wrong = trembles,
                              .enters = Always()},
                          Use{.item = "pyramidtop", .lies = TIP, .after = loosens_bag, .wrong = trembles},
                          Use{.item = "pyramidclue", .lies = NOTE, .wrong = trembles}},
                 .play = {PlaySound("aud_pyramid_bars"), FreeWages()},
                 .lasting = {FreeWages()},
                 .after = remark,
                 .then = {levelext::Wages(opens)}},
      Note{.name = "note",
           .needs = {"use_pyramidclue", Not("win_pyramid")},
           .opened = {If(WAGES_ARE_DUE, remark)},
           .goes_first = true},
      While{"win_pyramid", {Get{.item = "deathsymbol", .by_itself = true}, Get{"inlaidshield"}}},
      ThinkOf({"name"}),
  };
}

// --- The yard

// Out of the air before the chapel's door.
Step GoHome() {
  const auto flies = [](const Memory& memory, Vec home, double seconds) {
    return InOrder({Put(memory.Afar(), {.x = 556, .y = 346}), Fade(memory.Afar(), 1, 0.2),
                    Move(memory.Afar(), home, seconds - 0.2)});
  };
  return Together({flies(WHITE, {560, 498}, 1), flies(BLUE, {141, 362}, 2), flies(YELLOW, {856, 458}, 3)});
}

// What Pell has lost drifts in like a torn sail, in his likeness, and comes apart. The music counts on the seconds.
Step ComeApart() {
  constexpr const char *PELL = "obj_renearchapel_pell", *WHOLE = "spr_renearchapel_pell",
                       *TORN = "spr_renearchapel_pell_torn";
  return InOrder({Hide(WHITE.Afar()), Hide(BLUE.Afar()), Hide(YELLOW.Afar()), Hide(SHINE_AFAR), StopMusic(),
                  PlaySound("aud_lost_memories_mus"), Put(PELL, {.x = 180, .y = 470, .ang = 0}),
                  Together({Fade(PELL, 1, 1.4), Move(PELL, {566, 400}, 3.5), Turn(PELL, 0.12, 3.5),
                            LookAt("rm_renearchapel", {470, 340}, 1.4, 3.5)}),
                  Together({Fade(WHOLE, 0, 1), Fade(TORN, 1, 0.6), Move(PELL, {556, 346}, 1.5),
                            Scale(PELL, {1.5, 0.9}, 1.5)}),
                  Together({Fade(PELL, 0, 1), GoHome(), StepBack("rm_renearchapel", 3)}),
                  Fade(SHINE_AFAR, 1, 0.6), Wait(1.6), PlayMusic()});
}

// Everything blows to the right, and the candles never go out.
Look Wind() {
  Steps steps = {Sway("spr_renearchapel_vane", Track::SCALE, {1, 1}, {0.7, 1}, 1.3),
                 Sway("spr_renearchapel_candles", Track::ALPHA, 0.2, 0.4, 0.4),
                 Sway("spr_gloomytree_veil", Track::SCALE, {0.58, 0.9}, {0.6, 0.76}, 1.1),
                 Sway("spr_tomb_flames", Track::SCALE, {1, 1}, {1.015, 0.985}, 0.3)};
  for (const int thing : {1, 2, 3, 4}) {
    steps.push_back(Sway("spr_renearchapel_kept" + std::to_string(thing), Track::ANGLE, -0.08, -0.34,
                         1.1 + 0.17 * thing));
  }
  for (const std::string place : {"renearchapel_memory1", "renearchapel_memory2", "renearchapel_memory3",
                                  "gloomytree_memory2", "tomb_memory3"}) {
    steps.push_back(Sway("spr_" + place, Track::ANGLE, -0.07, 0.07, 0.7));
  }
  return Look{steps};
}

}  // namespace

Rows levelext::NearChapel() {
  const Passing flame_is_new;
  return {
      Wind(),
      // Once, also for whoever leaves the game meanwhile.
      Due{.event = "see_lost_memories",
          .lasting = {GoHome(), Show(BLUE.Light()), Show(SHINE), Show(SHINE_AFAR), Show(YELLOW.Light())},
          .after = {NameTask("lvl4_4"), ComeApart(), GiveTask("lvl4_4"),
                    Say("bbt_renearchapel_after_lostmemories")}},
      While{"see_lost_memories", Gathering(WHITE)},
      ThinkOf({"bell", "door", "kept", "window", "tower", "anchor", "rope1", "rope2"}),
      While{"see_lost_memories", WantsGlass(WHITE)},
      Zone{.name = "gloomytree", .rows = Tree()},
      Zone{.name = "tomb",
           .until = {YELLOW.Get(), "get_mysteriousrune34", Not(flame_is_new)},
           .rows = Tomb(flame_is_new)},
      Zone{.name = "pyramid", .rows = Daymark()},
      Visit{.begins = {If(WAGES_ARE_DUE, {Say("bbt_pyramid_start_interactive")})}},
      Exit{.to = "rm_gloomycemetery", .until = "see_comeback1"},
  };
}

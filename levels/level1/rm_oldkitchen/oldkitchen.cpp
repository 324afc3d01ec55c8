// The kitchen of Jun's house. The monsters keep the player in it until the shutters are latched and a firework is
// made; much later its stove casts the plate of the gong.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/places/room.h"
#include "levels/level1/level1.h"
#include "levels/level1/rm_oldkitchen/latches.h"

namespace {

Step Flicker(const std::string& flame, double size, double seconds) {
  return Sway(flame, Track::SCALE, {size, size}, {0.92 * size, 1.12 * size}, seconds);
}

// --- The window

Step PassesOutside() {
  const std::string monster = "spr_oldkitchen_monster3";
  return InOrder({
      Show(monster),
      // It stands before the moon.
      Meanwhile(
          {Animate("spr_oldkitchen_beam", Track::ALPHA, {{0.4, 1}, {0.7, 0.15}, {1.4, 0.15}, {1.7, 1}})}),
      Animate(monster, Track::XY,
              {{0.3, {-110, 76}},
               {0.55, {-20, 56}},
               {0.7, {14, 70}},
               {1.4, {18, 72}},
               {1.6, {120, 56}},
               {1.9, {300, 76}}}),
      Hide(monster),
  });
}

Step WaitUntilSeen() {
  return Await([](Level& level, const Action& then) {
    level.room.IsSwitching() ? level.room.BeforeOpen(level.room.GetCurrent(), then) : then();
  });
}

// The task comes out of the black with the room, and does not hold up the monster.
Steps FirstGlimpse() {
  const std::string room = "rm_oldkitchen";
  return {
      If(Not(HasTask("findprotect")), {Meanwhile({GiveTask("findprotect"), Say("bbt_oldkitchen_first")})}),
      WaitUntilSeen(),
      PlaySound("aud_inthehouse_scr"),
      LookAt(room, {484, 384}, 1.2, 0.5),
      PassesOutside(),
      StepBack(room, 1)};
}

Step SlamShutters() {
  return Together({Scale("spr_window_left", {1, 1}, 0.22, Curve::EASE_IN),
                   Scale("spr_window_right", {-1, 1}, 0.22, Curve::EASE_IN)});
}

Steps ComesAtTheWindow() {
  const std::string monster = "spr_window_monster";
  return {
      PlaySound("aud_close_window_oldkitchen"),
      Wait(1),
      Together({Show(monster), Move(monster, {0, 20}, 0.18, Curve::EASE_OUT), Scale(monster, 1.15, 0.18)}),
      Together({Shake("spr_window_lattice", 8, 0.6), Scale(monster, 1.3, 0.7)}),
      SlamShutters(),
      Hide(monster),
      Shake("obj_window_pull", 9, 0.7),
      FadeSoftly("obj_window_items", 1, 0.5),
  };
}

Rows Window() {
  return {Due{.event = "see_scare1",
              .play = ComesAtTheWindow(),
              .lasting = {SlamShutters(), Show("obj_window_items"),
                          ChangePicture("spr_oldkitchen_beam", "beam-thin")},
              .after = {Say("bbt_oldkitchen_window")}},
          level1::WindowLatches()};
}

// --- The stove

constexpr const char* PAPER = "spr_hearth_paper";
constexpr const char* FAN = "spr_hearth_fan";
constexpr const char* SILVER = "spr_hearth_silver";
constexpr const char* SMOULDER = "obj_hearth_smoulder";
constexpr const char* LOGS = "obj_hearth_use_paper";

Steps ReachThroughBars() {
  const std::string forceps = "spr_hearth_forceps";
  return {Together({Fade(forceps, 1, 0.2), Move(forceps, {-250, 200}, 0.4)}),
          Together({Shake("spr_hearth_figurineidol1", 3), Turn(forceps, -0.15, 0.4)}),
          Together({Move(forceps, {-206, 216}, 0.3), Turn(forceps, 0.2, 0.3)}),
          Together({Shake("spr_hearth_charcoal", 3), Fade(forceps, 0, 0.4)})};
}

Step StrikeFlint() {
  const std::string flint = "spr_hearth_flint";
  return InOrder({Fade(flint, 1, 0.1),
                  Repeat(2, {Move(flint, {140, 116}, 0.25), Move(flint, {112, 150}, 0.15)}),
                  Together({Fade(flint, 0, 0.3), Fade(SMOULDER, 1, 0.5)})});
}

Step WaveFan() { return Repeat(3, {Turn(FAN, -0.7, 0.18), Turn(FAN, 0.2, 0.18)}); }

Step Blaze() {
  return Together({Fade("obj_hearth_fire", 1, 0.5), Scale("obj_hearth_fire", 1, 0.9, Curve::EASE_OUT),
                   Fade("spr_hearth_firelight", 1, 0.9), Fade(PAPER, 0, 0.6), Fade(FAN, 0, 0.6),
                   Fade(SMOULDER, 0, 0.3), Show("obj_oldkitchen_fire"), Show("obj_oldkitchen_firelight")});
}

Step CastPlate() {
  const std::string melt = "spr_hearth_melt";
  return InOrder({PlaySound("aud_silver_gong_oldkitchen"), Tint(SILVER, {1, 0.55, 0.25}, 0.7),
                  Together({Scale(SILVER, {1.1, 0.3}, 0.9), Fade(SILVER, 0, 0.9), Fade(melt, 1, 0.9)}),
                  Show("spr_hearth_gongplate"), Wait(0.3), Fade(melt, 0, 1)});
}

Rows Hearth() {
  const Steps rattle = {Shake("spr_hearth_mould", 2)};
  const InAnyOrder fire = {.rows = {Use{.item = "flint",
                                        .event = "use_flint4",
                                        .needs = "use_paper",
                                        .too_early = {Refuse("bbt_hearth_use_flint4_without_paper")},
                                        .play = {StrikeFlint()},
                                        .lasting = {Show(SMOULDER)},
                                        .wrong = rattle,
                                        .enters = Always()},
                                    Use{.item = "fan",
                                        .lies = FAN,
                                        .play = {If(Not("use_flint4"), {WaveFan()})},
                                        .wrong = rattle,
                                        .enters = Always()}},
                           .play = {PlaySound("aud_fire_start_oldkitchen"), WaveFan(), Blaze()},
                           .lasting = {Blaze()}};
  return {
      Use{.item = "forceps", .play = ReachThroughBars(), .wrong = {Shake("spr_hearth_bars", 2)}},
      While{
          "use_forceps",
          {Get{.item = "figurineidol1", .by_itself = true}, Get{.item = "charcoal", .by_itself = true},
           Use{.item = "paper", .lies = PAPER, .wrong = rattle, .enters = Always()},
           InAnyOrder{
               .rows = {fire, Use{.item = "silverbar", .lies = SILVER, .wrong = rattle, .enters = Always()}},
               .play = {CastPlate()},
               .lasting = {Hide(SILVER)},
               .then = {Get{"gongplate"}}}}},
      InVain("wick", LOGS, "hearth_wick", {}, {"use_flint4", "use_fan"}),
      InVain("gunpowderfireworks", LOGS, "hearth_powder", {}, Never()),
      InVain("flint", "obj_hearth_use_forceps", "hearth_bars_flint"),
      ThinkOf({"wok"}),
      Look{{Flicker("spr_hearth_fire", 1, 0.5),
            Sway("spr_hearth_fire_mirrored", Track::ALPHA, 0.1, 0.9, 0.37),
            Sway("spr_hearth_smoulder", Track::ALPHA, 0.5, 1, 1.3)}},
  };
}

// --- The locker

Step OpenLocker() {
  return Together(
      {Fade("obj_locker_fittings", 0, 0.15), Fade("spr_locker_rag", 0, 0.3), SwingDoors("spr_locker", 0.5)});
}

Rows Locker() {
  const Step rattle = Shake("obj_locker_doors", 3);
  return {Get{"forceps"},
          Use{.item = "handlelocker",
              .lies = "spr_locker_handle",
              .play = {rattle, OpenLocker()},
              .lasting = {OpenLocker()},
              .wrong = {rattle}},
          ThinkOf({"drawers"}), ThinkOf({"rag"}, {"get_forceps", Not("use_handlelocker")})};
}

// --- The shelves

constexpr const char* STASH_DOOR = "spr_shelves_stash_door";

// The idols weep red, and it runs down their pedestals to the door.
Step OpenStash() {
  const std::string tears = "spr_shelves_tears";
  return InOrder(
      {PlaySound("aud_blood_open_secret_zz_shelves"),
       Together({Fade(tears, 1, 0.4), Animate(tears, Track::SCALE, {{0, {1, 0.2}}, {1.7, {1, 1}}})}),
       Move(STASH_DOOR, {0, -144}, 1.4)});
}

Use SetIdol(const std::string& number) {
  const std::string item = "figurineidol" + number, idol = "spr_shelves_idol" + number;
  return {
      .item = item, .place = "obj_shelves_use_figurineidol", .lies = idol, .wrong = {Shake(STASH_DOOR, 2)}};
}

Step OpenCasket() { return LiftLid("spr_shelves_lid", "spr_shelves_lid_open", 0.25); }

Rows Shelves() {
  const std::string key = "spr_shelves_key", casket = "obj_shelves_use_littlekey";
  return {
      Get{"winevessel"},
      InAnyOrder{.rows = {SetIdol("1"), SetIdol("2")},
                 .play = {OpenStash()},
                 .lasting = {OpenStash()},
                 .then = {Get{"sulfur"}, Get{"handlelocker"}}},
      // The hint rings the stand that is still empty.
      Look{{If("use_figurineidol1", {Put("obj_shelves_use_figurineidol_thing", {.x = 184})})}},
      Use{.item = "littlekey",
          .play = {PutDown("littlekey", key), Turn(key, 1.4, 0.4), Meanwhile({Fade(key, 0, 0.3)}),
                   Together({OpenCasket(),
                             InOrder({Wait(0.3), Together({Fade("spr_shelves_fan", 1, 0.25),
                                                           Fade("spr_shelves_bell33", 1, 0.25)})})})},
          .lasting = {OpenCasket()},
          .wrong = {Shake("spr_shelves_lid", 2)}},
      While{"use_littlekey", {Get{"fan"}, Get{.item = "bell33", .adds = "bell"}}},
      InVain("scissors", casket, "shelves_casket_scissors"),
      InVain("needlewiththread", casket, "shelves_casket_needle"),
      ThinkOf({"ladle", "steamers", "jars"}),
      ThinkOf("obj_shelves_chillies", "oldkitchen_chillies"),
  };
}

// --- The table

constexpr const char* PESTLE = "spr_kitchentable_pestle";
constexpr const char* POWDERS = "obj_kitchentable_powders";
constexpr const char* MORTAR = "obj_kitchentable_use_charcoal";

Step Grind() {
  const Step round = Together({Animate(PESTLE, Track::X, {{0.3, -34}, {0.6, 34}}),
                               Animate(PESTLE, Track::ANGLE, {{0.3, -0.3}, {0.6, 0.5}})});
  return InOrder({PlaySound("aud_mix_ingredients_kitchentable"),
                  Together({Repeat(4, {round}), Fade(POWDERS, 0, 2.4),
                            Fade("spr_kitchentable_gunpowderfireworks", 1, 2)})});
}

Use Pour(const std::string& item, Colour colour) {
  const std::string poured = "spr_kitchentable_poured_" + item, heap = "spr_kitchentable_" + item;
  const std::string trickle = "obj_kitchentable_trickle";
  return {.item = item,
          .play = {PutDown(item, poured), Put(trickle, {.colour = colour}),
                   Together({Turn(poured, 1.3, 0.4), Fade(trickle, 1, 0.4), Fade(heap, 1, 1)}),
                   Together({Fade(poured, 0, 0.3), Fade(trickle, 0, 0.2)})},
          .lasting = {Show(heap)},
          .wrong = {Turn(PESTLE, 0.3, 0.2), Turn(PESTLE, 0.5, 0.2, Curve::EASE_IN)}};
}

Rows KitchenTable() {
  return {
      Look{{Flicker("spr_kitchentable_flame", 1.1, 0.7)}},
      Get{"figurineidol2"},
      InAnyOrder{.rows = {Pour("potassiumnitrate", {1, 1, 1}), Pour("sulfur", {0.9, 0.8, 0.25}),
                          Pour("charcoal", {0.15, 0.15, 0.17})},
                 .play = {Grind()},
                 .lasting = {Hide(POWDERS)},
                 .then = {Get{.item = "gunpowderfireworks",
                              .area = "obj_kitchentable_gunpowderfireworks",
                              .flies = "assets/levels/level1/level1_inv/gunpowderfireworks"}}},
      InVain("winevessel", MORTAR, "kitchentable_vessel", {}, "get_gunpowderfireworks"),
      InVain("wick", MORTAR, "kitchentable_wick", {}, "get_gunpowderfireworks"),
      ThinkOf({"supper", "candle"}),
  };
}

// The close-up has an outline of its own.
Zone Unframed(const std::string& name, const Rows& rows) {
  return {.name = name, .frame = FrameMode::NOT_FRAME, .rows = rows};
}

}  // namespace

Rows level1::OldKitchen() {
  return {
      Due{.event = "see_monster3", .play = FirstGlimpse()},
      Ambience{.sound = "aud_oldkitchen_env", .after_black = true},
      Visit{.gone = {FallSilent(0.3)}},
      Zone{.name = "window", .rows = Window()},
      Remark{.object = "obj_oldkitchen_loc_first_bbt",
             .when = Not("win_window"),
             .play = {Say("bbt_oldkitchen_loc_first"), If(Not("see_scare1"), {Meanwhile({PassesOutside()})})},
             .cursor = "CURSOR_QUESTION"},
      While{"win_window",
            {Zone{.name = "hearth", .rows = Hearth()}, Unframed("locker", Locker()),
             Zone{.name = "shelves", .rows = Shelves()}, Unframed("kitchentable", KitchenTable())}},
      ThinkOf({"god", "chillies", "chillies_left", "chillies_right", "broom", "lantern", "chalk"},
              "win_window"),
      Exit{.to = "ho_drawes", .needs = "use_handlelocker"},
      // Whoever came in without a part of the firework must be able to fetch it.
      Exit{.to = "rm_abandonedvillage",
           .needs = Not({"get_fireworksrecipe", "get_wick", Not("get_ancientfirework")}),
           .always_lit = true},
      Remark{.object = "grm_oldkitchen_abandonedvillage",
             .play = {Say("bbt_abandonedvillage_az_monstress_1")}},
      ThinkOf({"shutters"}, {"win_window", Not("use_flint2")}),
      ThinkOf("obj_oldkitchen_shutters", "oldkitchen_shutters_quiet", "use_flint2"),
      ThinkOf("gho_oldkitchen_drawes", "oldkitchen_cabinet", "win_drawes"),
      Look{{Flicker("spr_oldkitchen_god_flame", 0.42, 0.9), Flicker("spr_oldkitchen_table_flame", 0.6, 0.7),
            Flicker("spr_oldkitchen_fire", 0.54, 0.5),
            Sway("spr_oldkitchen_firelight", Track::ALPHA, 0.7, 1, 0.6)}},
  };
}

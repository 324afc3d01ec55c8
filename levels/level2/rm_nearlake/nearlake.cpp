// The lake at nightfall. The doctor's crypt and Olivia's bag give the parts of a scoop net, and at last a way to get
// Kayla's phone back from a crow. What happens to the friends meanwhile is in friends.cpp.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "levels/level2/level2.h"
#include "levels/level2/rm_nearlake/friends.h"

namespace {

// --- The crypt

constexpr const char* FOLDED_WING = "spr_crypt_left_wing";
constexpr const char* CACHE_DOOR = "spr_crypt_door";
constexpr const char* CUP = "spr_crypt_cup";

Step SpreadWing() { return Turn(FOLDED_WING, 0, 1.2); }

// The bat asks for its eye first, wherever it is clicked.
Use MendBat(const std::string& item) {
  const std::string part = "spr_crypt_" + item;
  return {.item = item,
          .play = {Bring(item, part), Fade(part, 1, 0.3)},
          .lasting = {Show(part)},
          .thought = NONE,
          .wrong = {If("use_bateye", {Say("bbt_crypt_use_batwing")}, {Say("bbt_crypt_use_bateye")}),
                    Shake(FOLDED_WING, 3)}};
}

Step OpenCache() {
  return InOrder({Show("spr_crypt_metalflower"), Wait(0.5), Scale(CACHE_DOOR, {1, 0.06}, 1.2)});
}

Step BreakCube() {
  constexpr Name cube = "spr_crypt_cube";
  return Together({Move(cube, {230, 210}, 1.3, Curve::EASE_IN), Scale(cube, {1.08, 0.5}, 1.3, Curve::EASE_IN),
                   Animate(cube, Track::ALPHA, {{0.7, 1}, {1.3, 0}}), Fade("spr_crypt_rubble", 1, 0.8),
                   Move(CUP, {300, 240}, 1, Curve::EASE_IN), Turn(CUP, 0.9, 1), Fade(CUP, 0, 1.2)});
}

Steps PourBlood() {
  const std::string vial = "spr_crypt_vial", blood = "spr_crypt_blood";
  return {Fade(vial, 1, 0.2),
          Turn(vial, -2.3, 0.5),
          Show(blood),
          Wait(0.7),
          ChangePicture(CUP, "zz_crypt/cup-full"),
          Together({Fade(blood, 0, 0.2), Fade(vial, 0, 0.3)}),
          Wait(0.6),
          Shake("spr_crypt_cube", 4, 1),
          BreakCube()};
}

Rows Crypt() {
  return {
      Use{.item = "metalflower",
          .play = {Bring("metalflower", "spr_crypt_metalflower"), OpenCache()},
          .lasting = {OpenCache()},
          .wrong = {Shake(CACHE_DOOR, 3)}},
      While{"use_metalflower", {Get{.item = "statuettepart33", .adds = "statuettepart33"}, Get{"net"}}},
      Use{.item = "bloodvial", .play = PourBlood(), .lasting = {BreakCube()}, .wrong = {Shake(CUP, 3)}},
      While{"use_bloodvial", {Get{"hourglass"}, Get{"metalrim"}}},
      InAnyOrder{.rows = {MendBat("batwing"), MendBat("bateye")},
                 .play = {PlaySound("aud_bat_items_zz_crypt"), Wait(0.4), Show("spr_crypt_gamecall"),
                          Show("spr_crypt_bronzekey"), SpreadWing()},
                 .lasting = {SpreadWing()},
                 .then = {Get{"gamecall"}, Get{"bronzekey"}}},
      ThinkOf({"gate", "words", "cogs"}),
      InVain("statuettepart33", "obj_crypt_use_batwing", "crypt_statuettepart"),
      InVain({"glue", "lace", "bloodvial", "staplegun"}, "obj_crypt_use_batwing"),
      InVain("wreath", "zz_crypt", "crypt_wreath"),
  };
}

// --- The barrow

Step OpenBag() {
  const std::string flap = "spr_handbarrow_flap";
  return InOrder({Show("spr_handbarrow_medallion"), Wait(0.5), Fade("spr_handbarrow_medallion", 0, 0.2),
                  Show("obj_handbarrow_contents"),
                  TurnOver(flap, "zz_handbarrow/flap-inside", {1, -0.7}, 0.4)});
}

Rows Handbarrow() {
  constexpr const char* clasp = "obj_handbarrow_use_oliviasmedallion";
  return {
      Get{"glue"},
      Use{.item = "oliviasmedallion",
          .play = {Bring("oliviasmedallion", "spr_handbarrow_medallion"), OpenBag()},
          .lasting = {OpenBag()}},
      Note{.name = "notebook",
           .event = "clk_notehandbarrow",
           .needs = "use_oliviasmedallion",
           .opened = {Say("bbt_handbarrow_clk_note")},
           .lasting = {Move("spr_handbarrow_notebook", {-170, 70}, 0.4)},
           .opening_energy = "clk_notebook_open",
           .closing_energy = "clk_notebook_close",
           .goes_first = true},
      While{"clk_notehandbarrow", {Get{"bloodvial"}, Get{"staplegun"}}},
      ThinkOf({"rope", "jars", "boards"}),
      InVain("metalflower", clasp, "handbarrow_clasp"),
      InVain("deathdate", clasp, "handbarrow_clasp"),
  };
}

// --- The shore

Rows LakeShore() {
  constexpr const char* water = "obj_lakeshore_use_improvisedscoopnet";
  const std::string net = "spr_lakeshore_scoopnet", flotsam = "spr_lakeshore_flotsam";
  return {
      Get{.item = "metalflower", .free = true},
      Look{{Sway(flotsam, Track::ANGLE, -0.03, 0.03, 4)}},
      Use{.item = "improvisedscoopnet",
          .play = {Take("get_metalflower"), Bring("improvisedscoopnet", net),
                   Together({Fade(net, 1, 0.4), Fade(flotsam, 0, 0.9)})},
          .lasting = {Show(net), Delete(flotsam)},
          .after = {GoTo("rm_nearlake")},
          .wrong = {Shake(flotsam, 6, 0.7)}},
      Look{{If("see_phonelost", {Show("spr_lakeshore_phones")})}},
      Look{{If("get_wreath", {Delete(net)})}},
      ThinkOf("obj_lakeshore_water", "lakeshore_deep"),
      ThinkOf({"line"}),
      ThinkOf("obj_lakeshore_line_end", "lakeshore_line", Not("use_improvisedscoopnet")),
      InVain("net", water, "lakeshore_net", "see_phonelost"),
      InVain("metalrim", water, "lakeshore_net", "see_phonelost"),
  };
}

// --- The crow

constexpr const char* CROW = "spr_nearlake_crow";
constexpr const char* PHONE = "spr_nearlake_kaylasphone";

Step FlyOff() {
  return Together(
      {Repeat(6, {ChangePicture(CROW, "crow-up"), Wait(0.12), ChangePicture(CROW, "crow-down"), Wait(0.12)}),
       Move(CROW, {620, 120}, 1.5, Curve::EASE_IN), Scale(CROW, 0.3, 1.5),
       Animate(CROW, Track::ALPHA, {{1.1, 1}, {1.5, 0}})});
}

Rows Crow() {
  constexpr const char* post = "obj_nearlake_use_gamecall";
  return {
      Idle{.least = 2,
           .most = 5,
           .when = Not("use_gamecall"),
           .play = {Turn(CROW, -0.5, 0.15), Turn(CROW, 0, 0.3)}},
      Use{.item = "gamecall",
          .play = {Bring("gamecall", CROW), Wait(1), FlyOff()},
          .lasting = {Delete(CROW)}},
      Get{.item = "kaylasphone", .needs = "use_gamecall", .lasting = {Delete("spr_nearlake_phone_light")}},
      InVain("net", post, "nearlake_crow_net"),
      InVain("improvisedscoopnet", post, "nearlake_crow_net"),
      InVain("oliviasmedallion", post, "nearlake_crow_shiny"),
      InVain("metalflower", post, "nearlake_crow_shiny"),
      InVain("hourglass", post, "nearlake_crow_shiny"),
      InVain("bateye", post, "nearlake_crow_shiny"),
      InVain("bronzekey", post, "nearlake_crow_shiny"),
  };
}

}  // namespace

Rows level2::NearLake() {
  return {
      Visit{.shown = {PlaySound("aud_see_zoom_rm_nearlake")}},
      Look{{Sway("spr_nearlake_window", Track::ALPHA, 0.1, 0.6, 3),
            Sway("spr_nearlake_phone_light", Track::ALPHA, 0.3, 0.9, 1.6),
            If({"see_phonelost", Not(InReplay())}, {Show("obj_nearlake_crown"), Show(PHONE)})}},
      FriendsAtTheLake(),
      While{"choice_2_1",
            {Exit{.to = "rm_cemetery", .until = "get_kaylasphone", .always_lit = true},
             Exit{.to = "rm_cemetery", .gate = NONE}, Zone{.name = "crypt", .rows = Crypt()},
             Zone{.name = "handbarrow", .rows = Handbarrow()},
             Zone{.name = "lakeshore", .frame = FrameMode::NOT_FRAME, .rows = LakeShore()},
             Exit{.to = "ho_inwater", .needs = "use_improvisedscoopnet"}}},
      InVain("bronzekey", "obj_nearlake_boats", "nearlake_bronzekey"),
      While{"see_phonelost", Crow()},
      While{"choice_2_1",
            {ThinkOf({"water", "hospital", "yew"}), ThinkOf("obj_nearlake_gleam", "nearlake_hospital"),
             ThinkOf({"gate"}, "get_kaylasphone"), ThinkOf({"reeds", "boats", "lifebelt"}),
             ThinkOf({"shed", "cans"}, JacobLives()),
             ThinkOf("obj_nearlake_shed", "nearlake_shed_without_him", JacobDied()),
             ThinkOf("obj_nearlake_cans", "nearlake_cans_without_him", JacobDied()),
             ThinkOf("gzz_nearlake_crypt", "crypt_words"),
             ThinkOf("gzz_nearlake_lakeshore", "lakeshore_nets", "get_wreath"),
             InVain("bronzekey", "gzz_nearlake_crypt", "crypt_bronzekey"),
             InVain("wreath", "gzz_nearlake_lakeshore", "nearlake_wreath", {JacobLives(), NoahLives()}),
             InVain("wreath", "gzz_nearlake_lakeshore", "nearlake_one_wreath",
                    Any({JacobDied(), NoahDied()}))}},
  };
}

// The village square, where Suyin shows what was done to her (ghost.cpp). The fountain yields the tea things, the tea
// table her youth, the theatre her death; only then does the fog leave the moon gate.
#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"
#include "levels/level1/level1.h"
#include "levels/level1/rm_villageplace/ghost.h"
#include "levels/level1/rm_villageplace/shadows.h"

namespace {

// --- The shadow theatre

constexpr const char *LANTERN = "spr_shadowplay_lantern", *PUPPET = "spr_shadowplay_puppet";
constexpr const char* LOCK = "spr_shadowplay_lock";
constexpr const char *TACKLE = "obj_shadowplay_use_ancientlock", *HOOK = "obj_shadowplay_use_burninglantern";

// From 0, hanging, to 1, rolled up.
Step RollCanvas(double part, double seconds) {
  return Together({Scale("spr_shadowplay_canvas", {1, 1 - 0.9 * part}, seconds),
                   Move("spr_shadowplay_roller", {0, 120 - 263 * part}, seconds)});
}

// The stone sinks as the canvas rises.
Step Hoist(double part, double seconds) {
  return Together({RollCanvas(part, seconds), Move("obj_shadowplay_tackle", {276, 110 * part}, seconds),
                   Scale("spr_shadowplay_rope", {1, 1 + 0.65 * part}, seconds)});
}

Step LowerLitCanvas() { return Together({Hoist(0, 0.9), Fade("spr_shadowplay_canvas_lit", 1, 1.2)}); }

Step Dangle(Name object) { return Rock(object, 0.14); }

Condition IsStaged() { return {"use_burninglantern", "use_puppet"}; }

Rows ShadowPlay() {
  return {
      Use{.item = "ancientlock",
          .lies = LOCK,
          .play = {Wait(0.3), Hoist(1, 1.4)},
          .lasting = {Hoist(1, 0)},
          .wrong = {Together(
              {Dangle("spr_shadowplay_ring"), InOrder({RollCanvas(0.08, 0.35), RollCanvas(0, 0.25)})})}},
      While{"use_ancientlock",
            {Get{"jadehorn"},
             InAnyOrder{
                 .rows = {Use{.item = "burninglantern",
                              .lies = LANTERN,
                              .play = {Dangle(LANTERN)},
                              .lasting = {Sway("spr_shadowplay_lantern_glow", Track::ALPHA, 0.5, 0.35, 1.3)},
                              .wrong = {Meanwhile({Fade(LANTERN, 0.25, 0.4), Fade(LANTERN, 0, 0.4)})},
                              .enters = Always()},
                          Use{.item = "puppet",
                              .lies = PUPPET,
                              .play = {Dangle(PUPPET)},
                              .wrong = {Shake("spr_shadowplay_troupe", 4, 0.6)},
                              .enters = Always()}},
                 .play = {PlaySound("aud_curtain_down_shadowplay"), LowerLitCanvas(), Wait(0.6)},
                 .lasting = {LowerLitCanvas()}}}},
      InVain("silkscarf", TACKLE, "shadowplay_ring_scarf"),
      InVain("needlewiththread", TACKLE, "shadowplay_ring_thread"),
      InVain("flint", TACKLE, "shadowplay_ring_flint"),
      InVain("candle", HOOK, "shadowplay_hook_candle"),
      ThinkOf("obj_shadowplay_troupe", "shadowplay_use_puppet", {"use_ancientlock", Not("use_puppet")}),
      ThinkOf({"drawers"}),
      ThinkOf({"chest"}, {"use_ancientlock", Not(IsStaged())}),
      InVain("flint", HOOK, "shadowplay_hook_flint"),
  };
}

// --- The fountain

constexpr const char *WATER = "spr_oldfountain_water", *STONE = "spr_oldfountain_stone";
constexpr const char* FLOOD = "obj_oldfountain_scare_water";

// A face gathers in the water beside the moon, and comes out of it.
Steps WaterScare() {
  const Name face = "spr_oldfountain_face";
  return {PlaySound("aud_firstclick_zz_oldfountain"),
          Fade(face, 0.3, 1.5),
          Put("pfx_oldfountain_splash", {.active = true}),
          Together({Fade(face, 1, 0.08), Tint(face, {1, 1, 1}, 0.1), Scale(face, 1.1, 0.14, Curve::EASE_OUT),
                    Move(face, {0, 10}, 0.14, Curve::EASE_OUT)}),
          Shake(face, 12, 0.8),
          Together({Fade(face, 0, 0.25), Scale(face, {0.4, 0.2}, 0.25), Move(face, {30, 110}, 0.25)})};
}

Steps Drain() {
  const Name chisel = "spr_oldfountain_chisel";
  return {PutDown("chisel", chisel),
          Repeat(3, {Move(chisel, {236, -122}, 0.08), Meanwhile({Shake(STONE, 3, 0.15)}),
                     Move(chisel, {250, -136}, 0.2)}),
          Together({Fade(chisel, 0, 0.3), Move(STONE, {180, -30}, 0.3, Curve::EASE_IN),
                    Turn(STONE, -0.8, 0.3), Fade(STONE, 0, 0.4)}),
          Together({Move(WATER, {0, 90}, 2), Scale(WATER, {1, 0.85}, 2), Fade(WATER, 0, 2)})};
}

// The saved state lists the finds once more, by their numbers alone.
Step CountIn(int thing) {
  return Do([thing](Level& level) {
    Value& numbers = level.kx_global["zz_oldfountain_task_find_nums"];
    if (!level.progress.Saved("win_oldfountain", "found")) numbers = Value::array();
    numbers.push_back(thing);
  });
}

Seek LuckyThings() {
  Seek seek = {.needs = "use_chisel", .tasks = {}, .lasting = {Fade("spr_oldfountain_leaves", 0, 0.6)}};
  for (int i = 1; i <= 7; ++i) {
    const std::string name = std::to_string(i);
    seek.tasks.push_back({.name = name, .object = "spr_mho_oldfountain_" + name, .before = {CountIn(i)}});
  }
  return seek;
}

Rows OldFountain() {
  return {
      Get{"bowl"},
      Click{.event = "see_scare_in_water",
            .object = FLOOD,
            .needs = Not("use_chisel"),
            .play = WaterScare(),
            .after = {Say("bbt_villageplace_scare_whater")},
            .optional = true,
            .free = true},
      Use{.item = "chisel",
          .play = Drain(),
          .lasting = {Delete(WATER), Delete(STONE), Delete("spr_villageplace_water")},
          .wrong = {Shake(STONE, 3)}},
      LuckyThings(),
      Get{.item = "kettle", .needs = "win_oldfountain", .by_itself = true},
      ThinkOf({"lamp"}, {"see_scare_in_water", Not("use_chisel")}),
      ThinkOf({"carp"}),
      InVain("flint", "obj_oldfountain_use_chisel", "oldfountain_drain_flint"),
  };
}

// --- The tea house

Rows TeaHouse() {
  const Step warm = Fade("spr_teahouse_embers", 1, 0.8);
  return {
      Get{"ancientcoin"},
      Use{.item = "kettle", .lies = "spr_teahouse_kettle", .play = {warm}, .lasting = {warm}},
      Use{.item = "bowl", .lies = "spr_teahouse_bowl"},
      ThinkOf({"window", "scroll", "tins"}),
      InVain("flint", "obj_teahouse_use_kettle", "teahouse_stove_flint"),
      InVain("candle", "obj_teahouse_use_kettle", "teahouse_stove_flint"),
  };
}

// --- The pagoda

constexpr const char *WEB = "spr_miniaturepagoda_web", *SEAT = "spr_miniaturepagoda_seat";
constexpr const char* PAPER = "spr_miniaturepagoda_paper";
constexpr const char *WEBBED = "obj_miniaturepagoda_use_teabrush",
                     *DOORS = "obj_miniaturepagoda_use_stonedragon";

Steps SweepWeb() {
  const Name brush = "spr_miniaturepagoda_brush";
  return {PutDown("teabrush", brush),
          Together(
              {Fade(WEB, 0, 1.4), Repeat(2, {Move(brush, {50, -130}, 0.35), Move(brush, {-90, -90}, 0.35)})}),
          Fade(brush, 0, 0.3)};
}

Step OpenDoors() { return InOrder({Fade(SEAT, 0, 0.3), SwingDoors("spr_miniaturepagoda")}); }

Rows MiniaturePagoda() {
  return {
      Get{"oldsnake"},
      Look{{Sway("spr_miniaturepagoda_oldsnake", Track::ANGLE, -0.04, 0.06, 3.4)}},
      Use{.item = "teabrush", .play = SweepWeb(), .lasting = {Delete(WEB)}, .wrong = {Shake(WEB, 4, 0.7)}},
      While{"use_teabrush", {Get{"candle"}, Get{"needlewiththread"}}},
      ThinkOf({"talisman", "incense"}),
      InVain("flint", "obj_miniaturepagoda_incense", "miniaturepagoda_incense_flint"),
      InVain("silkscarf", WEBBED, "miniaturepagoda_web_scarf"),
      InVain("flint", WEBBED, "miniaturepagoda_web_flint"),
      InVain("coilsnake", DOORS, "miniaturepagoda_doors_reel"),
      Use{.item = "stonedragon",
          .lies = "spr_miniaturepagoda_dragon",
          .play = {Turn(SEAT, 3.14, 1), OpenDoors()},
          .lasting = {OpenDoors()},
          .wrong = {Shake(SEAT, 3)}},
      Note{.name = "paper",
           .event = "clk_readnote",
           .needs = "use_stonedragon",
           .opened = {PlaySound("aud_note_villageplace"), Say("bbt_villageplace_clk_note")},
           .lasting = {Put(PAPER, {.x = 44, .y = 104, .z = 1, .scale = 0.42, .ang = 0.06})},
           .at_opening = true,
           .free = false,
           .closing_energy = "clk_note_big"},
      While{"clk_readnote", {Get{"strangeskull"}, Get{"scissors"}}},
  };
}

// --- The plum tree

constexpr const char *KITE = "spr_villageplace_kite", *BUNDLE = "spr_villageplace_bundle";
constexpr const char* AT_BUNDLE = "obj_villageplace_use_kite";

Step KiteClimbs() {
  return Together({Fade(KITE, 1, 0.3), Scale(KITE, 0.62, 2.4),
                   Animate(KITE, Track::XY,
                           {{0.9, Vec{640, 340}, Curve::EASE_OUT},
                            {1.7, Vec{520, 110}, Curve::EASE_IN_OUT},
                            {2.4, Vec{388, 150}, Curve::EASE_IN}}),
                   Animate(KITE, Track::ANGLE, {{0.6, 0.4}, {1.6, -0.5}, {2.2, -0.7}, {2.4, -0.1}})});
}

// Something up there catches the light as one comes into the square, and then every now and then.
void Glint(Level& level) {
  if (level.progress.IsEventDone("use_kite")) return;
  const double pause = level.engine.device.Random(10, 20);
  level.stage.PlayBeside(
      {Animate("pfx_villageplace_use_kite_sparkle", Track::ALPHA, {{0.4, 1}, {2, 1}, {2.6, 0}})},
      [=, &level] { level.delays.PlayTimer([&level] { Glint(level); }, pause); });
}

Rows PlumTree() {
  return {
      Visit{.begins = {Sway(BUNDLE, Track::ANGLE, -0.08, 0.1, 3.2), Do(Glint)}},
      Use{.item = "kite",
          .play = {KiteClimbs(), Move(BUNDLE, {322, 436}, 0.7, Curve::EASE_IN)},
          .lasting = {KiteClimbs(), Sway(KITE, Track::ANGLE, -0.1, 0.06, 2.6), Delete(BUNDLE),
                      Show("spr_villageplace_cloth")}},
      InVain("scissors", AT_BUNDLE, "villageplace_bundle_scissors"),
      InVain("coilsnake", AT_BUNDLE, "villageplace_bundle_reel"),
      ThinkOf({"bench"}),
      Get{.item = "bell23", .needs = "use_kite", .adds = "bell"},
      Get{.item = "bottlepaint", .needs = "use_kite"},
      Look{{If({"get_bell23", "get_bottlepaint"}, {Delete(KITE)})}},
  };
}

// --- The moon gate

Rows MoonGate() {
  const Name left = "spr_villageplace_fog_left", right = "spr_villageplace_fog_right";
  const Step thread = Fade("spr_villageplace_thread", 1, 1.2);
  return {
      Look{{Sway(left, Track::ANGLE, -0.3, 0.3, 11), Sway(right, Track::ANGLE, 0.3, -0.3, 8)}},
      Due{.event = "see_waythroughthefog",
          .needs = "win_memoriesdeath",
          .play = {Together({Move(left, {520, 400}, 3), Move(right, {790, 400}, 3), Fade(left, 0.3, 3),
                             Fade(right, 0.3, 3), InOrder({Wait(2), thread})}),
                   Together({FadeSoftly(left, 0, 0.3), FadeSoftly(right, 0, 0.3)})},
          .lasting = {Delete(left), Delete(right), thread},
          .after = {Say("bbt_villageplace_after_anim_fog")},
          .after_black = true},
      Exit{.to = "rm_outskirtsvillage", .needs = "see_waythroughthefog", .glows = false},
      Remark{.object = "grm_villageplace_outskirtsvillage",
             .play = {Say("bbt_villageplace_fog")},
             .cursor = "CURSOR_QUESTION"},
  };
}

}  // namespace

Rows level1::VillagePlace() {
  const Name footlight = "spr_villageplace_mg_memoriesdeath";
  return {
      Exit{.to = "rm_abandonedvillage"},
      Ambience{.sound = "aud_villageplace_env", .after_black = true},
      Visit{.gone = {FallSilent(0.3)}},
      GhostInTheSquare(),
      Own<ShadowsInTheFog>(),
      ThinkOf({"moon", "lantern", "stonelantern", "drum", "wish"}),
      InVain("flint", "obj_villageplace_stonelantern", "villageplace_stonelantern_flint"),
      InVain("candle", "obj_villageplace_stonelantern", "villageplace_stonelantern_candle"),
      Zone{.name = "shadowplay", .rows = ShadowPlay()},
      Zone{.name = "oldfountain", .rows = OldFountain()},
      Zone{.name = "teahouse", .rows = TeaHouse()},
      Zone{.name = "miniaturepagoda", .rows = MiniaturePagoda()},
      Exit{.to = "mg_memoriesdeath", .needs = IsStaged()},
      ThinkOf("gmg_villageplace_memoriesdeath", "villageplace_theatre", "win_memoriesdeath"),
      ThinkOf("gzz_villageplace_teahouse", "villageplace_teahouse", "dlg_ghost3"),
      Look{{If(IsStaged(), {Sway(footlight, Track::ALPHA, 0.4, 0.3, 1.7)})}},
      MoonGate(),
      PlumTree(),
  };
}

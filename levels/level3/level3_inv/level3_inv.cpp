// The composite items of Mercy: what goes into each, and what comes of it.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "levels/level3/level3.h"

namespace {

// --- The blade

constexpr const char *BLADE = "spr_bluntblade_sharpenedmachete", *EDGE = "spr_bluntblade_clear";
constexpr const char *STONE = "spr_bluntblade_stone", *SPARKS = "spr_bluntblade_sparks";

Step WrapGrip() {
  return InOrder({Fade("spr_bluntblade_belt_1", 1, 0.35), Fade("spr_bluntblade_belt_2", 1, 0.35),
                  Fade("spr_bluntblade_belt_3", 1, 0.35), Fade("spr_bluntblade_buckle", 1, 0.3)});
}

Step Whet() {
  const Step stroke =
      InOrder({Together({Move(STONE, {210, 40}, 0.45), Flash(SPARKS, 0.45)}), Move(STONE, {-40, 30}, 0.3)});
  return InOrder({Together({Repeat(3, {stroke}), Fade(EDGE, 1, 2.2)}), Fade(STONE, 0, 0.3)});
}

Panel Blade() {
  return {.item = "bluntblade",
          .rows = {
              Use{.item = "strap",
                  .play = {Bring("strap", "spr_bluntblade_belt_2"), WrapGrip()},
                  .lasting = {WrapGrip(), Show("inv_bluntblade_strap")},
                  .wrong = {Rock(BLADE, 0.03)}},
              Use{.item = "grindstone",
                  .play = {PutDown("grindstone", STONE), Whet()},
                  .lasting = {Show(EDGE), Show("inv_bluntblade_use_grindstone")},
                  .wrong = {Rock(BLADE, -0.03)}},
              Get{.item = "sharpenedmachete", .area = "obj_bluntblade_hint", .free = true},
          }};
}

// --- The ladder: screws and screwdriver lie beside it until both are there.

constexpr const char *BOX = "spr_brokenladder_box", *SCREWDRIVER = "spr_brokenladder_screwdriver";

std::string OfRung(const std::string& part, int rung) {
  return "spr_brokenladder_" + part + "_" + std::to_string(rung);
}

Step DriveHome(const std::string& screw, Vec at) {
  return InOrder({Together({Move(SCREWDRIVER, at, 0.25), Fade(screw, 1, 0.25)}),
                  Together({Turn(screw, 6, 0.25), Shake(SCREWDRIVER, 2, 0.25)})});
}

Step MendLadder() {
  Steps steps = {PlaySound("aud_screwing_brokenladder")};
  for (int rung = 1; rung <= 3; ++rung) {
    const double x = 110 * (rung - 2);
    steps.push_back(InOrder({Together({Move(OfRung("rung", rung), {x, 0}, 0.3),
                                       Turn(OfRung("rung", rung), 0, 0.3), Turn(SCREWDRIVER, 0, 0.3)}),
                             DriveHome(OfRung("far_screw", rung), {x, -72}),
                             DriveHome(OfRung("near_screw", rung), {x, 72})}));
  }
  return InOrder({InOrder(steps), Together({Fade(SCREWDRIVER, 0, 0.3), Fade(BOX, 0, 0.3)})});
}

Panel Ladder() {
  const Step rattle =
      Together({Shake(OfRung("rung", 1)), Shake(OfRung("rung", 2)), Shake(OfRung("rung", 3))});
  return {.item = "brokenladder",
          .rows = {
              InAnyOrder{.rows = {Use{.item = "screws",
                                      .lies = BOX,
                                      .lasting = {Show("inv_brokenladder_screws")},
                                      .wrong = {rattle}},
                                  Use{.item = "screwdriver",
                                      .lies = SCREWDRIVER,
                                      .lasting = {Show("inv_brokenladder_screwdriver")},
                                      .wrong = {rattle}}},
                         .play = {Show("inv_brokenladder_screws"), Show("inv_brokenladder_screwdriver"),
                                  MendLadder()},
                         .lasting = {MendLadder(), RepaintItem("brokenladder", "ladder")}},
              Misuse{"strap", "obj_brokenladder_use_screws", {Refuse("bbt_brokenladder_strap"), rattle}},
              Get{.item = "ladder", .area = "obj_brokenladder_get_brokenladder", .free = true},
          }};
}

// --- The revolver

constexpr const char *REVOLVER = "spr_brokenrevolver_chargedrevolver", *HAMMER = "spr_brokenrevolver_hammer";
constexpr const char *CYLINDER = "spr_brokenrevolver_cylinder", *TRIGGER = "spr_brokenrevolver_trigger";
constexpr const char* CHAMBERS = "spr_brokenrevolver_chambers";

Step LoadChambers() {
  Steps steps = {Together({Fade(CYLINDER, 0, 0.3), Fade(CHAMBERS, 1, 0.3)}), Bring("bullets", CHAMBERS)};
  for (int round = 1; round <= 6; ++round)
    steps.push_back(Fade("spr_brokenrevolver_round_" + std::to_string(round), 1, 0.2));
  return InOrder({InOrder(steps), Turn(CHAMBERS, 6.3, 0.7, Curve::EASE_OUT),
                  Together({Fade(CHAMBERS, 0, 0.3), Fade(CYLINDER, 1, 0.3)})});
}

Step Cock() { return Together({Fade("spr_brokenrevolver_rims", 1, 0.2), Turn(HAMMER, -0.55, 0.3)}); }

Panel Revolver() {
  const Step pull = Animate(TRIGGER, Track::ANGLE, {{0.3, 0.4}, {0.45, 0}});
  const Step snap = Animate(HAMMER, Track::ANGLE, {{0.3, -0.55}, {0.35, 0}});
  return {.item = "brokenrevolver",
          .rows = {
              Use{.item = "revolvercylinder",
                  .lies = CYLINDER,
                  .play = {Shake(CYLINDER, 2)},
                  .lasting = {Show("inv_brokenrevolver_cylinder")},
                  .wrong = {Rock(REVOLVER, 0.03)}},
              Use{.item = "revolvertrigger",
                  .lies = TRIGGER,
                  .play = {pull},
                  .lasting = {Show("inv_brokenrevolver_revolvertrigger")},
                  .wrong = {Rock(REVOLVER, -0.03)}},
              Use{.item = "bullets",
                  .needs = {"use_revolvercylinder", "use_revolvertrigger"},
                  .play = {LoadChambers(), Cock()},
                  .lasting = {Cock()},
                  .wrong = {Together({pull, snap})}},
              Get{.item = "chargedrevolver", .area = "obj_brokenrevolver_revolver", .free = true},
          }};
}

// --- The Singer's purse

constexpr const char* MEDALLION = "spr_reticule_medallion";
constexpr const char *PERFUME = "spr_reticule_perfume", *BONE = "spr_reticule_coloredbone4";

Step OpenPurse() {
  return InOrder(
      {Together({Move("spr_reticule_left_clasp", {-12, -122}, 0.5),
                 Move("spr_reticule_right_clasp", {12, -42}, 0.5), Scale("spr_reticule_mouth", 1, 0.5)}),
       Show(PERFUME), Show(BONE), Together({Move(PERFUME, {-36, -84}, 0.6), Move(BONE, {74, -84}, 0.7)})});
}

Panel Purse() {
  const Condition emptied = {"get_perfume", "get_coloredbone45"};
  const Step use_up =
      If(emptied, {Do([](Level& level) { level.interface.InventoryItemRemove("inv_reticule"); })});
  return {.item = "reticule",
          .until = Never(),  // only the bone, taken last, closes it
          .rows = {
              Use{.item = "oldmedallion",
                  .lies = MEDALLION,
                  .play = {Wait(0.2), OpenPurse()},
                  .lasting = {OpenPurse(), ChangePicture("inv_reticule", "reticule_open"),
                              Show("inv_reticule_perfume"), Show("inv_reticule_bones")},
                  .wrong = {Rock("obj_reticule_purse", 0.04)}},
              InVain({"protectivetalisman1", "mirror"}, "obj_reticule_use_oldmedallion"),
              Get{.item = "perfume", .lasting = {Delete("inv_reticule_perfume"), use_up}},
              Get{.item = "coloredbone4",
                  .event = "get_coloredbone45",
                  .lasting = {Delete("inv_reticule_bones"), use_up},
                  .after = {If(emptied, {CloseZone()})},
                  .adds = "coloredbone55"},
          }};
}

// --- The camera

constexpr const char *BATTERY = "spr_dischargedcamera_battery", *LAMP = "spr_dischargedcamera_lamp";

Step PowerUp() {
  return InOrder({Move(BATTERY, {206, 40}, 0.35, Curve::EASE_IN), Wait(0.3), Fade(LAMP, 1, 0.1),
                  Fade("spr_dischargedcamera_screen", 1, 0.6)});
}

Panel Camera() {
  return {.item = "dischargedcamera",
          .rows = {
              Use{.item = "videocamerabattery",
                  .lies = BATTERY,
                  .play = {PowerUp()},
                  .lasting = {PowerUp(), ChangePicture("inv_dischargedcamera", "videocamera2")},
                  .wrong = {Repeat(
                      2, {Animate("spr_dischargedcamera_flat", Track::ALPHA, {{0.1, 1}, {0.35, 0.5}})})}},
              Get{.item = "videocamera2", .free = true},
          }};
}

// --- The pumpkin: knife and drawing lie beside it until both are there.

constexpr const char* PUMPKIN = "spr_pumpkin_pumpkinhead";
constexpr const char *KNIFE = "spr_pumpkin_knife", *DRAWING = "spr_pumpkin_drawing";

// The knife goes round the corners as the hand of a clock does, and the hole opens behind it.
Step CutOut(Name hole, const std::vector<Vec>& corners) {
  Steps steps = {Together({Move(KNIFE, corners.back(), 0.3), Turn(KNIFE, 0, 0.3)})};
  double done = 0;
  for (const Vec corner : corners) {
    steps.push_back(Move(KNIFE, corner, 0.25));
    steps.push_back(Put(hole, {.sweep = ++done / double(corners.size())}));
  }
  return InOrder(steps);
}

Step Carve() {
  return InOrder({PlaySound("aud_use_cutting_pumpkin"),
                  CutOut("spr_pumpkin_left_eye", {{-30, 6}, {-122, 4}, {-76, -62}}),
                  CutOut("spr_pumpkin_right_eye", {{122, 4}, {30, 6}, {76, -62}}),
                  CutOut("spr_pumpkin_grin", {{128, 50}, {0, 140}, {-128, 50}, {0, 10}}),
                  Together({Fade(KNIFE, 0, 0.3), Fade(DRAWING, 0, 0.6), Fade("spr_pumpkin_lit", 1, 0.6)})});
}

Panel Pumpkin() {
  return {.item = "pumpkin",
          .rows = {
              InAnyOrder{.rows = {Use{.item = "knife",
                                      .lies = KNIFE,
                                      .lasting = {Show("inv_pumpkin_blade")},
                                      .wrong = {Shake(PUMPKIN, 3)}},
                                  Use{.item = "headdrawing",
                                      .lies = DRAWING,
                                      .lasting = {Show("inv_pumpkin_note")},
                                      .wrong = {Rock(PUMPKIN, 0.04)}}},
                         .play = {Show("inv_pumpkin_blade"), Show("inv_pumpkin_note"), Carve()},
                         .lasting = {Carve(), RepaintItem("pumpkin", "pumpkinhead")}},
              Misuse{"poker", "obj_pumpkin_use_knife", {Refuse("bbt_pumpkin_poker"), Rock(PUMPKIN, 0.04)}},
              Get{.item = "pumpkinhead", .free = true},
          }};
}

// --- The tin tractor

constexpr const char *AXLE = "obj_brokentractor_axle", *WHEEL = "spr_brokentractor_wheel";
constexpr const char *PIPE = "spr_brokentractor_pipe", *CABIN = "spr_brokentractor_cabin";

Use TractorPart(const std::string& item, const std::string& picture, Name layer, const Step& fit) {
  return {
      .item = item, .lies = picture, .play = {fit}, .lasting = {fit, Show(layer)}, .wrong = {Shake(AXLE, 3)}};
}

Panel Tractor() {
  Use roof = TractorPart("tractorcabin", CABIN, "inv_brokentractor_cabine",
                         Move(CABIN, {-88, -54}, 0.3, Curve::EASE_IN));
  roof.thought = NONE;  // it comes when the rattle is over
  roof.wrong.push_back(Say("bbt_brokentractor_use_tractorcabin"));
  return {.item = "brokentractor",
          .rows = {
              TractorPart("tractorwheel", WHEEL, "inv_brokentractor_wheel",
                          Together({Turn(WHEEL, 0, 0.5), Turn(AXLE, 0, 0.5)})),
              TractorPart("tractortube", PIPE, "inv_brokentractor_tube",
                          Move(PIPE, {100, -104}, 0.3, Curve::EASE_IN)),
              roof,
              Get{.item = "toytractor", .area = "obj_brokentractor_tractor", .free = true},
          }};
}

}  // namespace

Rows level3::Items() { return {Revolver(), Tractor(), Camera(), Blade(), Purse(), Ladder(), Pumpkin()}; }

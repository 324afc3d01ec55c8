// The composite items of Aldmere: what goes into each, and what comes of it.
#include "game/content/director.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "levels/level2/level2.h"
#include "levels/level2/level2_inv/panels.h"

namespace {

// --- The sealed box

constexpr const char *KNIFE = "spr_sealedbox_knife", *CUT = "spr_sealedbox_cut";
constexpr const char *FAR_FLAP = "spr_sealedbox_far_flap", *NEAR_FLAP = "spr_sealedbox_near_flap";

Step CutTape() {
  return InOrder({PutDown("paperknife", KNIFE), Together({Move(KNIFE, {200, -10}, 0.9), Scale(CUT, 1, 0.9)}),
                  Fade(KNIFE, 0, 0.25)});
}

Step OpenBox() {
  return InOrder({Hide(CUT), TurnOver(FAR_FLAP, "box/flap_inside", {1, -0.8}),
                  TurnOver(NEAR_FLAP, "box/flap_inside", {1, 0.6})});
}

Panel Box() {
  const auto lies_in_icon = [](const char* taken, Name layer) {
    return If({"use_paperknife", Not(taken)}, {Show(layer)}, {Hide(layer)});
  };
  return {.item = "sealedbox",
          .closing_energy = "get_filmreel_and_boxkey",
          .rows = {
              Use{.item = "paperknife",
                  .play = {CutTape(), OpenBox()},
                  .lasting = {OpenBox(), ChangePicture("inv_sealedbox", "sealedbox_open")},
                  .wrong = {Meanwhile({Shake("obj_sealedbox_box", 6)})}},
              Get{"boxkey"},
              Get{"filmreel"},
              ThinkOf({"clip"}, Not("use_paperknife")),
              ThinkOf("obj_sealedbox_clip", "sealedbox_clip_idle", "use_paperknife"),
              ThinkOf({"pencil"}),
              Look{{lies_in_icon("get_boxkey", "inv_sealedbox_key"),
                    lies_in_icon("get_filmreel", "inv_sealedbox_filmreel")}},
          }};
}

// --- The statuette: pieces and glue lie beside it until both are there.

constexpr const char *ROBE = "spr_brokenstatuette_robe", *ANGEL = "spr_brokenstatuette_angelstatuette";
constexpr const char *TUBE = "spr_brokenstatuette_tube", *GLUE = "spr_brokenstatuette_glue";
constexpr const char* GLOW = "spr_brokenstatuette_glow";

struct Piece {
  Name picture;
  Vec home;
};
constexpr Piece PIECES[] = {{"spr_brokenstatuette_left_wing", {-98, -44}},
                            {"spr_brokenstatuette_right_wing", {98, -44}},
                            {"spr_brokenstatuette_head", {0, -146}}};

Step LayOutPieces() {
  Steps steps;
  for (const Piece& piece : PIECES) steps.push_back(Fade(piece.picture, 1, 0.3));
  return InOrder(steps);
}

Step MendAngel() {
  Steps steps = {Together({Fade(TUBE, 1, 0.2), Move(TUBE, {104, -170}, 0.5), Turn(TUBE, 3.1, 0.5)}),
                 Together({Move(TUBE, {-10, -170}, 0.9), Fade(GLUE, 1, 0.9)}), Fade(TUBE, 0, 0.25)};
  for (const Piece& piece : PIECES)
    steps.push_back(Together({Move(piece.picture, piece.home, 0.5), Turn(piece.picture, 0, 0.5)}));
  return InOrder({InOrder(steps), Fade(ANGEL, 1, 0.5), Fade("obj_brokenstatuette_broken", 0, 0.2)});
}

Panel Statuette() {
  const Step glow = InOrder({Fade(GLOW, 1, 0.25), Together({Rock(ROBE, 0.02), Fade(GLOW, 0, 0.7)})});
  return {
      .item = "brokenstatuette",
      .rows = {
          InAnyOrder{
              .rows = {Use{.item = "statuettepart33",
                           .play = {LayOutPieces()},
                           .lasting = {LayOutPieces(), Show("inv_brokenstatuette_statuettepart33")},
                           .wrong = {glow}},
                       Use{.item = "glue",
                           .play = {If(Not("use_statuettepart33"),
                                       {PlaySound("aud_use_glue_brokenstatuette"), PutDown("glue", TUBE)})},
                           .lasting = {Show(TUBE), Show("inv_brokenstatuette_glue")},
                           .wrong = {PlaySound("aud_hh_use_statuettepart33_brokenstatuette"), glow}}},
              .play = {Delete("obj_brokenstatuette_use_statuettepart33"),
                       Delete("obj_brokenstatuette_use_glue"), PlaySound("aud_statuette_brokenstatuette"),
                       AtLeisure({MendAngel()})},
              .lasting = {MendAngel(), RepaintItem("brokenstatuette", "angelstatuette")}},
          Get{.item = "angelstatuette", .free = true},
      }};
}

// --- The cane: the lace ties the rim to it, the staples hold the net to the rim. What comes early lies beside it.

constexpr const char *CANE = "spr_cane_improvisedscoopnet", *LACE = "spr_cane_lace", *RIM = "spr_cane_rim",
                     *KNOT = "spr_cane_knot";
constexpr const char *NET = "spr_cane_net", *BAG = "spr_cane_bag", *STAPLER = "spr_cane_stapler";
constexpr const char* STAPLES = "spr_cane_staples";

Step TieRim() {
  return InOrder(
      {PlaySound("aud_use_lace_cane"), Move(LACE, {60, -56}, 0.5),
       Together({Turn(LACE, 6.3, 0.8), Scale(LACE, 0.3, 0.8), Fade(LACE, 0, 0.8), Fade(KNOT, 1, 0.8)})});
}

Step StapleNet() {
  Steps steps = {PlaySound("aud_use_net_cane"), Move(NET, {170, -50}, 0.5),
                 Together({Fade(NET, 0, 0.5), Fade(BAG, 1, 0.5), Scale(BAG, 1, 0.7, Curve::EASE_OUT)}),
                 PlaySound("aud_use_staplegun_cane")};
  // Round the rim, as the hand of a clock goes.
  const Vec stops[] = {{286, -112}, {190, -48}, {96, -108}, {190, -172}};
  double done = 0;
  for (const Vec stop : stops) {
    done += 1.0 / std::size(stops);
    steps.push_back(
        InOrder({Move(STAPLER, stop, 0.3), Put(STAPLES, {.sweep = done}), Shake(STAPLER, 5, 0.15)}));
  }
  return InOrder({InOrder(steps), Fade(STAPLER, 0, 0.3)});
}

Panel Cane() {
  const Step loose_rim = Rock(RIM, 0.05);
  const InAnyOrder bag = {.rows = {Use{.item = "net",
                                       .lies = NET,
                                       .lasting = {Show("inv_cane_net")},
                                       .wrong = {Meanwhile({Together({loose_rim, Shake(STAPLER)})})}},
                                   Use{.item = "staplegun",
                                       .lies = STAPLER,
                                       .lasting = {Show("inv_cane_staplegun")},
                                       .wrong = {Meanwhile({Together({loose_rim, Shake(NET)})})}}},
                          .play = {StapleNet()},
                          .lasting = {StapleNet(), RepaintItem("cane", "improvisedscoopnet")}};
  return {.item = "cane",
          .rows = {
              InAnyOrder{
                  .rows = {Use{.item = "lace",
                               .place = "obj_cane_use_cord",
                               .lies = LACE,
                               .lasting = {Show("inv_cane_lace")},
                               .wrong = {Meanwhile({If("use_metalrim", {loose_rim}, {Rock(CANE, 0.03)})})}},
                           Use{.item = "metalrim",
                               .place = "obj_cane_use_rim",
                               .lies = RIM,
                               .lasting = {Show("inv_cane_metalrim")},
                               .wrong = {Meanwhile({Together({Rock(CANE, 0.03), Shake(LACE)})})}}},
                  .play = {TieRim()},
                  .lasting = {TieRim(), Hide("inv_cane_lace"), Show("inv_cane_knot")},
                  .then = {bag}},
              Get{.item = "improvisedscoopnet", .area = "obj_cane_improvisedscoopnet", .free = true},
          }};
}

// --- The flat phone: the plaster mends the power bank's cable.

constexpr const char* BANK = "obj_dischargedphone_powerbank";
constexpr const char *PLASTER = "spr_dischargedphone_bandaid", *CABLE = "spr_dischargedphone_cable";
constexpr const char *TORCH = "spr_dischargedphone_torch", *SPARK = "spr_dischargedphone_spark";

Step Charge() {
  return InOrder(
      {PlaySound("aud_charge_dischargedphone"),
       Together({Move(PLASTER, {150, 150}, 0.5), Turn(PLASTER, 2.2, 0.5)}),
       Together({Scale(PLASTER, 0.3, 0.4), Fade(PLASTER, 0, 0.4), Fade("spr_dischargedphone_patch", 1, 0.4)}),
       Together({Fade(CABLE, 0, 0.4), Fade("spr_dischargedphone_plugged", 1, 0.4)}), Wait(0.3),
       Fade("spr_dischargedphone_awake", 1, 0.6), Wait(0.4), Fade(TORCH, 1, 0.15)});
}

// It hangs on the phone and goes where that goes, but costs energy of its own. Left for lack of that, it is only taken by
// closing the panel.
struct PowerBank {
  void Install(Place& place) const {
    const std::string event = "get_powerbank";
    const HintRecord hint = {.type = HintRecord::Type::GET, .get_obj = "spr_int_deploy_inv_close"};
    place.Add({event, "get_flashlight", {Hide(BANK)}, hint});
    const Action take = [event, &level = place.level] {
      level.stage.PlayBeside({PlaySound("aud_get_inv_sfx")});
      level.director.Finish(event);
    };
    place.level.director.takings[event] = {
        take, [event, &energy = place.level.energy] { return energy.PayFor(event, event); }, {}};
  }
};

Panel FlatPhone() {
  const Step spark = Animate(SPARK, Track::ALPHA, {{0.05, 1}, {0.15, 0.2}, {0.22, 1}, {0.45, 0}});
  return {.item = "dischargedphone",
          .rows = {
              InAnyOrder{.rows = {Use{.item = "damagedpowerbank",
                                      .lies = BANK,
                                      .play = {spark},
                                      .lasting = {Show("inv_dischargedphone_powerbank")},
                                      .wrong = {Meanwhile({Animate("spr_dischargedphone_flat", Track::ALPHA,
                                                                   {{0.1, 1}, {0.4, 1}, {0.7, 0.6}})})}},
                                  Use{.item = "bandaid",
                                      .lies = PLASTER,
                                      .lasting = {Show("inv_dischargedphone_bandaid")},
                                      .wrong = {Meanwhile({spark})}}},
                         .play = {Charge()},
                         .lasting = {Charge(), RepaintItem("dischargedphone", "flashlight")}},
              Get{.item = "flashlight",
                  .area = "obj_dischargedphone_flashlight",
                  .lasting = {Hide(TORCH)},
                  .after = {TakeAtCost("get_powerbank")}},
              PowerBank{},
          }};
}

}  // namespace

Rows level2::Items() { return {Box(), Statuette(), Cane(), KaylasPhone(), FlatPhone(), Folder()}; }

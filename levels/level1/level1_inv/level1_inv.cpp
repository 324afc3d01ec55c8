// The six composite items of the mountain village: what goes into each, and what comes of it.
#include "game/content/gestures.h"
#include "game/content/rows.h"
#include "game/help/tutorial.h"
#include "levels/level1/level1.h"

namespace {

// Takes `seconds` plus 0.15 in all, since the particles are faded out before the next step begins.
Step Spill(Name particles, double seconds) {
  return InOrder({Show(particles), Wait(seconds), Fade(particles, 0, 0.15)});
}

// --- The compass: water, bark and needle lie on one another. What comes early waits beside the case.

constexpr const char *CASE = "spr_basecompass_selfmadecompass", *LID = "spr_basecompass_lid",
                     *NOTE = "spr_basecompass_note";
constexpr const char *WATER = "spr_basecompass_water", *BOTTLE = "spr_basecompass_bottle";
constexpr const char *BARK = "spr_basecompass_bark", *NEEDLE = "spr_basecompass_needle";

Step OpenCase() {
  // The lid seems to turn over: it is squeezed to 0.04 of its height, changes its picture while it
  // is almost a line, and grows back. The halves take 0.4 each, which fills the 0.8 of the slide
  // below.
  const Step turn_over =
      InOrder({Scale(LID, {1, 0.04}, 0.4), ChangePicture(LID, "compass/lid_inside"), Scale(LID, 1, 0.4)});
  // The case moves to the left and the places are put after it, so a new position for the case
  // needs one for them too.
  return InOrder({Move(LID, {0, -40}, 0.2),
                  Together({turn_over, Move(LID, {165, 80}, 0.8), Move(CASE, {-150, -50}, 0.8)}),
                  Put("obj_basecompass_places", {.x = -150, .y = -40}),
                  Together({Fade(NOTE, 1, 0.2), Scale(NOTE, 1, 0.6), Move(NOTE, {165, -30}, 0.6)})});
}

Step FillBowl() { return Together({Fade(WATER, 1, 0.5), Scale(WATER, 1, 1.3, Curve::EASE_OUT)}); }

Step FloatBark() {
  return InOrder({PlaySound("aud_use_piecebark_basecompass"),
                  Together({Move(BARK, {0, 2}, 0.6), Turn(BARK, -0.7, 0.6)}), Turn(BARK, -0.5, 0.4)});
}

Step FloatNeedle() {
  return InOrder({PlaySound("aud_use_arrowcompass_basecompass"), Move(NEEDLE, {0, -2}, 0.5),
                  Together({Turn(NEEDLE, 0.3, 0.7), Turn(BARK, -1.3, 0.7)}),
                  Together({Turn(NEEDLE, 0.7, 0.6), Turn(BARK, -0.9, 0.6)})});
}

Step BarkWaits() {
  return InOrder({PlaySound("aud_use_piecebark_basecompass"), Move(BARK, {-60, 214}, 0.5)});
}

Step NeedleWaits() {
  return InOrder({PlaySound("aud_use_arrowcompass_basecompass"), Move(NEEDLE, {104, 224}, 0.5)});
}

Panel Compass() {
  // Two pairs are nested: water and bark make the raft, and the raft and the needle make the
  // compass. Each pair plays its own step when its second half is done, so the three can come in
  // any order and the needle still floats last. With needle, water, bark, the needle waits, the
  // water fills the bowl, and the bark sets off FloatBark and then FloatNeedle.
  const Use water = {
      .item = "waterinbottle",
      .play = {PlaySound("aud_use_waterinbottle"), PutDown("waterinbottle", BOTTLE), Turn(BOTTLE, -1.7, 0.4),
               Together({Spill("pfx_basecompass_pour", 1.2), FillBowl()}), Fade(BOTTLE, 0, 0.3)},
      .lasting = {FillBowl()}};
  // Bark that finds water goes straight on to FloatBark, so only early bark is laid aside in the
  // play. The lasting step puts it aside in either case, and the raft's own lasting step brings it
  // onto the water.
  const Use bark = {.item = "piecebark",
                    .lies = BARK,
                    .play = {If(Not("use_waterinbottle"), {BarkWaits()})},
                    .lasting = {BarkWaits()}};
  const InAnyOrder raft = {.rows = {water, bark}, .play = {FloatBark()}, .lasting = {FloatBark()}};
  // The needle is laid aside unless water and bark are both there, that is, unless it comes last.
  const Use needle = {.item = "arrowcompass",
                      .lies = NEEDLE,
                      .play = {If(Not({"use_waterinbottle", "use_piecebark"}), {NeedleWaits()})},
                      .lasting = {NeedleWaits()}};
  return {
      .item = "basecompass",
      .rows = {
          Due{.play = {ShowTutorial(Tutorial::PANEL)}},
          Click{.event = "clk_opencap",
                .object = "obj_basecompass_clk_waterinbottle",
                .play = {PlaySound("aud_clk_basecompass"), OpenCase()},
                .lasting = {OpenCase()},
                .free = true},
          // Around the shut case a click tells as much as in the open one.
          Remark{.object = "obj_basecompass_use_waterinbottle",
                 .when = Not("clk_opencap"),
                 .play = {Say("bbt_basecompass_use_waterinbottle"),
                          PlaySound("aud_hh_use_waterinbottle_basecompass")},
                 .cursor = "CURSOR_USE"},
          While{"clk_opencap",
                {InAnyOrder{.rows = {raft, needle}, .play = {FloatNeedle()}, .lasting = {FloatNeedle()}}}},
          Get{.item = "selfmadecompass", .free = true},
      }};
}

// --- The sphere: the shards sit loosely in the gap until there is resin as well.

constexpr const char *SPHERE = "spr_shatteredsphere_jadesphere", *RESIN = "spr_shatteredsphere_resin";
constexpr const char *CUP = "spr_shatteredsphere_cup", *SHINE = "spr_shatteredsphere_shine";

// `home` is where the shard fits into the gap, without a tilt; `loose` and `tilt` are how it sits
// before the resin holds it.
struct Shard {
  Name picture;
  Vec home, loose;
  double tilt;
};
// SetShards brings them in this order. The first lands at {100, 6} with a tilt of 0.05, and
// MendSphere later presses it home to {90, 10}.
constexpr Shard SHARDS[] = {{"spr_shatteredsphere_shard3", {90, 10}, {100, 6}, 0.05},
                            {"spr_shatteredsphere_shard2", {61, -50}, {71, -60}, 0.02},
                            {"spr_shatteredsphere_shard1", {16, -100}, {22, -116}, -0.03}};

Step SetShards() {
  Steps steps;
  for (const Shard& shard : SHARDS) {
    steps.push_back(Together({Fade(shard.picture, 1, 0.2), Move(shard.picture, shard.loose, 0.45),
                              Turn(shard.picture, shard.tilt, 0.45)}));
  }
  return InOrder(steps);
}

Step MendSphere() {
  // The shards are pressed home all at once, unlike in SetShards. The loose parts are hidden only
  // after the mended sphere has faded in, so that no gap shows between the two.
  Steps press;
  for (const Shard& shard : SHARDS) {
    press.push_back(Together({Move(shard.picture, shard.home, 0.4), Turn(shard.picture, 0, 0.4)}));
  }
  return InOrder({PlaySound("aud_partsnsphere_shatteredsphere"), Together(press),
                  Together({Fade("spr_shatteredsphere_mended", 1, 0.5), Fade(SHINE, 0.7, 0.5)}),
                  Hide("obj_shatteredsphere_loose"), Fade(SHINE, 0, 0.7)});
}

Panel Sphere() {
  // The shards and the resin can come in either order, and the second of them sets off MendSphere.
  // One use of `partsphere33` lays in all three shards.
  return {.item = "shatteredsphere",
          .rows = {
              InAnyOrder{.rows = {Use{.item = "partsphere33",
                                      .play = {SetShards()},
                                      .lasting = {SetShards()},
                                      .wrong = {Rock(SPHERE, 0.08)}},
                                  Use{.item = "reisin",
                                      .play = {PutDown("reisin", CUP), Turn(CUP, -1.1, 0.3),
                                               Together({Move(CUP, {170, -40}, 1.1), Fade(RESIN, 1, 1.1)}),
                                               Fade(CUP, 0, 0.3)},
                                      .lasting = {Show(RESIN)},
                                      .wrong = {Rock(SPHERE, 0.08)}}},
                         .play = {MendSphere()},
                         .lasting = {MendSphere(), ChangePicture("inv_shatteredsphere", "jadesphere")}},
              Get{.item = "jadesphere", .free = true},
          }};
}

// --- The firework: its three parts are laid out, and put together with the last.

constexpr const char *VESSEL = "spr_fireworksrecipe_vessel", *POWDER = "spr_fireworksrecipe_powder";
constexpr const char *WICK = "spr_fireworksrecipe_wick",
                     *FIREWORK = "spr_deploy_inv_fireworksrecipe_ancientfirework";

// The powder is poured and gone before the wick moves, and the vessel stays until both are in.
// Only then does the firework fade in, while the vessel fades out in the same 0.6 seconds.
Step MakeFirework() {
  return InOrder({PlaySound("aud_craft_firework_fireworksrecipe"),
                  Together({Move(POWDER, {132, -200}, 0.6), Turn(POWDER, 0.5, 0.6), Scale(POWDER, 0.8, 0.6)}),
                  Spill("pfx_fireworksrecipe_pour", 1), Fade(POWDER, 0, 0.25), Move(WICK, {180, -176}, 0.5),
                  Together({Move(WICK, {180, -140}, 0.5), Turn(WICK, -4, 0.5), Scale(WICK, 0.3, 0.5)}),
                  Together({Fade(FIREWORK, 1, 0.6), Fade(WICK, 0, 0.3), Fade(VESSEL, 0, 0.6)})});
}

// In the bar the recipe gives way to its parts, and these to the firework, as soon as each is laid down.
Step FireworkInBar(const std::string& item) {
  // The part itself is left out of the test, so the answer is the same whether or not its own use
  // is noted yet. For the wick, the vessel and the powder are asked about: with both, the recipe
  // becomes the firework; otherwise its picture is emptied and the wick's is shown.
  std::vector<Condition> others;
  for (const std::string part : {"winevessel", "gunpowderfireworks", "wick"}) {
    if (part != item) others.emplace_back("use_" + part);
  }
  return If(All(others), {RepaintItem("fireworksrecipe", "ancientfirework")},
            {Put("inv_fireworksrecipe", {.picture = ""}), Show("inv_fireworksrecipe_" + item)});
}

// The bar changes before the part is put down, and the pause lets the last part lie for a moment
// before MakeFirework takes it up.
Use FireworkPart(const std::string& item, const std::string& picture, const Steps& wrong = {}) {
  return {.item = item,
          .place = "obj_deploy_inv_fireworksrecipe_use_" + item,
          .play = {FireworkInBar(item), PutDown(item, picture), Wait(0.3)},
          .lasting = {FireworkInBar(item), Show(picture)},
          .wrong = wrong};
}

// Without the vessel there is nothing to ring, so nothing plays until it has been laid down.
Steps RingsHollow(Name sound) { return {If("use_winevessel", {PlaySound(sound), Rock(VESSEL, 0.1)})}; }

Panel Firework() {
  return {.item = "fireworksrecipe",
          .rows = {
              InAnyOrder{.rows = {FireworkPart("winevessel", VESSEL),
                                  FireworkPart("gunpowderfireworks", POWDER,
                                               RingsHollow("aud_hh_use_gunpowderfireworks_fireworksrecipe")),
                                  FireworkPart("wick", WICK, RingsHollow("aud_hh_use_wick_fireworksrecipe"))},
                         .play = {MakeFirework()},
                         .lasting = {MakeFirework()}},
              Get{.item = "ancientfirework", .object = FIREWORK, .free = true},
          }};
}

// --- The lantern

constexpr const char *DOOR = "obj_brokenlantern_hinge", *OLD_PANE = "spr_brokenlantern_old_pane";
constexpr const char *PANE = "spr_brokenlantern_pane", *CANDLE = "spr_brokenlantern_candle";
constexpr const char *FLINT = "spr_brokenlantern_flint", *FLAME = "spr_brokenlantern_flame";
constexpr const char* LIGHT = "spr_brokenlantern_light";

Step BehindDoor(const Steps& steps) {
  // The negative scale shows the door swung over to the other side of its hinge. The steps run
  // while it stands open, and it is shut behind them, so the lasting states can leave the door
  // out.
  return InOrder({Scale(DOOR, {-0.5, 1}, 0.5), InOrder(steps), Scale(DOOR, 1, 0.4)});
}

Step FitPane() { return Together({Fade(PANE, 1, 0.2), Move(PANE, {84, 0}, 0.6), Turn(PANE, 0, 0.6)}); }
Step SetCandle() { return InOrder({Fade(CANDLE, 1, 0.2), Move(CANDLE, {0, 76}, 0.45, Curve::EASE_IN)}); }
Step Shine() { return Together({Fade("spr_brokenlantern_pane_lit", 0.8, 0.6), Fade(LIGHT, 1, 0.6)}); }

Panel Lantern() {
  // Sparks and shake end together: Spill takes 0.15 + 0.15 seconds, the shake 0.3.
  const Step strike = Together({Shake(FLINT, 10, 0.3), Spill("pfx_brokenlantern_sparks", 0.15)});
  const Step no_light = InOrder({PlaySound("aud_hh_use_candle_brokenlantern"), Rock(CANDLE, 0.06)});
  // The pane and the candle can come in either order, and the flint needs both. The flint has its
  // event spelled out, because the chapter uses it in several places and each use has its own
  // name. Shine follows BehindDoor, so the light goes up once the door is shut.
  return {.item = "brokenlantern",
          .rows = {
              Use{.item = "coloredglass",
                  .play = {PlaySound("aud_clk_remove_glass_brokenlantern"), Shake(OLD_PANE, 3),
                           Together({Move(OLD_PANE, {90, 110}, 0.5, Curve::EASE_IN), Turn(OLD_PANE, 0.2, 0.5),
                                     Fade(OLD_PANE, 0, 0.5)}),
                           PlaySound("aud_use_coloredglass_brokenlantern"), FitPane()},
                  .lasting = {Hide(OLD_PANE), FitPane()},
                  .wrong = {Shake(DOOR, 3)}},
              Use{.item = "candle",
                  .play = {BehindDoor({SetCandle(), Wait(0.2)})},
                  .lasting = {SetCandle()},
                  .wrong = {BehindDoor({Wait(0.3)})}},
              Use{.item = "flint",
                  .event = "use_flint3",
                  .needs = {"use_coloredglass", "use_candle"},
                  .play = {BehindDoor({Fade(FLINT, 1, 0.3), Repeat(2, {strike}),
                                       Together({Fade(FLAME, 1, 0.5), Fade(FLINT, 0, 0.5)})}),
                           Shine()},
                  .lasting = {Show(FLAME), Shine(), Sway(FLAME, Track::SCALE, {1, 0.92}, {0.94, 1.06}, 0.7),
                              Sway(LIGHT, Track::ALPHA, 1, 0.8, 1.3)},
                  .thought = "bbt_brokenlantern_use_candle",
                  .wrong = {no_light},
                  .lights = "get_candle"},  // without one, nobody thinks of the flint
              // It is as dark there behind the smashed pane.
              Remark{.object = "obj_brokenlantern_use_flint3",
                     .when = {"use_candle", Not("use_coloredglass")},
                     .play = {Say("bbt_brokenlantern_use_candle"), no_light},
                     .cursor = "CURSOR_USE"},
              Get{.item = "burninglantern", .free = true},
          }};
}

// --- The kite: the scarf is sewn on as soon as it is cut and the needle is there.

constexpr const char *SCARF = "spr_oldsnake_scarf", *SILK = "spr_oldsnake_silk",
                     *SCISSORS = "spr_oldsnake_scissors";
constexpr const char *SPOOL = "spr_oldsnake_spool", *SEWING_NEEDLE = "spr_oldsnake_needle";
constexpr const char *LOOSE_END = "spr_oldsnake_loose_end", *REEL = "spr_oldsnake_reel";

Step SpreadScarf() { return Together({Fade(SCARF, 1, 0.2), Scale(SCARF, 1, 0.6, Curve::EASE_OUT)}); }

Step CutScarf() {
  // Two snips of 0.12 + 0.13 seconds make 0.5, the time of the move, so the scissors are back at
  // full width at each corner.
  const auto cut_to = [](Vec corner, double heading) {
    return Together({Turn(SCISSORS, heading, 0.15), Move(SCISSORS, corner, 0.5, Curve::LINEAR),
                     Repeat(2, {Scale(SCISSORS, {0.55, 1}, 0.12), Scale(SCISSORS, 1, 0.13)})});
  };
  // The cut goes from the left corner over the top and the right to the bottom, and the headings
  // rise from -0.95 to 4.1 so that the scissors keep turning the same way. The silk is shown
  // before the scarf fades, or neither would be fully there in between.
  return InOrder({Show("inv_oldsnake_oldkite_scissors"), PutDown("scissors", SCISSORS),
                  cut_to({-230, -66}, -0.95), cut_to({0, -146}, 1.25), cut_to({230, -66}, 1.9),
                  cut_to({0, 100}, 4.1), Show(SILK),
                  Together({Fade(SCARF, 0, 0.4), Fade(SCISSORS, 0, 0.4)})});
}

Step Sew() {
  // `part` is how much of the whole seam is sewn when the needle reaches the corner, not the share
  // of this one side: 0.22, 0.5, 0.78 and 1. As with the scissors, two stitches fill the 0.5
  // seconds of the move.
  const auto sew_to = [](Vec corner, double part) {
    return Together({Move(SEWING_NEEDLE, corner + Vec{20, -46}, 0.5, Curve::LINEAR),
                     Animate("spr_oldsnake_stitches", Track::SWEEP, {{0.5, part}}),
                     Repeat(2, {Turn(SEWING_NEEDLE, 0.5, 0.12), Turn(SEWING_NEEDLE, 0, 0.13)})});
  };
  // The sweep is set to 0 first, or the seam could be seen before it is sewn.
  return InOrder({PlaySound("aud_use_needlewiththread_oldsnake"), Put("spr_oldsnake_stitches", {.sweep = 0}),
                  Put("spr_oldsnake_taut", {.alp = 1}),
                  Together({Fade(SEWING_NEEDLE, 1, 0.3), Fade(SPOOL, 0, 0.3), Fade(SILK, 0, 0.3)}),
                  sew_to({230, -66}, 0.22), sew_to({0, 100}, 0.5), sew_to({-230, -66}, 0.78),
                  sew_to({0, -140}, 1), Fade(SEWING_NEEDLE, 0, 0.3)});
}

Step TieLine() { return Together({Fade("spr_oldsnake_line", 1, 0.6), Fade(LOOSE_END, 0, 0.4)}); }

// Sewing needs the cut scarf and the thread, whichever comes last: if it is the thread, its own
// play calls Sew, and if it is the scissors, their `after` does. The Look row holds the sewn state
// once both uses are done, since the lasting steps of neither contain it. The coil depends on none
// of this and can be tied on at any time.
Panel Kite() {
  return {
      .item = "oldsnake",
      .rows = {
          Use{.item = "silkscarf",
              .play = {Bring("silkscarf", SCARF), SpreadScarf()},
              .lasting = {SpreadScarf(), Show("inv_oldsnake_oldkite_silkscarf")},
              .wrong = {Rock("spr_oldsnake_kite", 0.04)}},
          Use{.item = "scissors",
              .needs = "use_silkscarf",
              .too_early = {Wait(0)},  // nothing is said
              .play = {CutScarf()},
              .lasting = {Hide(SCARF), Show(SILK), Hide("inv_oldsnake_oldkite_scissors"),
                          Hide("inv_oldsnake_oldkite_silkscarf"), Show("inv_oldsnake_oldkite_cut_silkscarf")},
              .after = {If("use_needlewiththread", {Sew()})}},
          Use{.item = "needlewiththread",
              .play = {PlaySound("aud_use_silkscarf_oldsnake"), Show("inv_oldsnake_oldkite_threadcoil"),
                       PutDown("needlewiththread", SPOOL), If("use_scissors", {Sew()})},
              .lasting = {Show(SPOOL), Show("inv_oldsnake_oldkite_threadcoil")},
              .wrong = {If("use_scissors", {PlaySound("aud_hh_use_needlewiththread_oldsnake"),
                                            Rock("spr_oldsnake_flap", 0.2)})}},
          Look{{If({"use_scissors", "use_needlewiththread"}, {Sew()})}},
          Use{.item = "coilsnake",
              .play = {Show("inv_oldsnake_oldkite_coilsnake"), PutDown("coilsnake", REEL), TieLine()},
              .lasting = {Show("inv_oldsnake_oldkite_coilsnake"), Show(REEL), TieLine()},
              .wrong = {Rock(LOOSE_END, 0.5)}},
          Get{.item = "kite", .free = true},
      }};
}

// --- The skull

constexpr const char *SKULL = "spr_strangeskull_amuletfrommonsters",
                     *AMULET = "spr_strangeskull_mysteriousamulet";
constexpr const char* GLOW = "spr_strangeskull_glow";
// HangBells goes through them in this order, one after another, while WakeSkull rocks them all at
// once.
constexpr Name BELLS[] = {"spr_strangeskull_bell_2", "spr_strangeskull_bell_3", "spr_strangeskull_bell_1"};

Step SetAmulet() {
  return Together({Fade(AMULET, 1, 0.2), Scale(AMULET, 1, 0.7, Curve::EASE_IN), Turn(AMULET, 0, 0.7)});
}

Step HangBells() {
  Steps steps;
  for (const Name bell : BELLS) steps.push_back(Together({Fade(bell, 1, 0.25), Rock(bell, 0.35)}));
  return InOrder(steps);
}

Step WakeSkull() {
  // The glow ends at 1, where the lasting sway between 1 and 0.65 begins, so there is no jump from
  // one to the other.
  Steps steps = {Fade(GLOW, 1, 1.2), Shake(SKULL, 4, 0.8)};
  for (const Name bell : BELLS) steps.push_back(Repeat(2, {Rock(bell, 0.3)}));
  return InOrder({PlaySound("aud_light_strangeskull"), Together(steps)});
}

Panel Skull() {
  // In the bar each part is seen as soon as it leaves there.
  const auto in_bar = [](const char* other, Name picture) {
    // An amulet set when the bells are already used gives the finished picture, and one set before
    // them gives its own icon; the bells ask about the amulet in the same way. Once both are used
    // either step gives the finished picture, so it does not matter which of them runs last.
    return If(other, {ChangePicture("inv_strangeskull", "amuletfrommonsters")},
              {ChangePicture("inv_strangeskull", picture)});
  };
  const Step amulet = in_bar("use_bell", "skull/icon_amulet"),
             bells = in_bar("use_mysteriousamulet", "skull/icon_bells");
  return {
      .item = "strangeskull",
      .rows = {
          InAnyOrder{.rows = {Use{.item = "mysteriousamulet",
                                  .play = {amulet, SetAmulet()},
                                  .lasting = {amulet, SetAmulet()},
                                  .wrong = {Rock(SKULL, 0.04)}},
                              Use{.item = "bell",
                                  .play = {bells, PlaySound("aud_use_bell33_strangeskull"), HangBells()},
                                  .lasting = {bells, HangBells()},
                                  .wrong = {PlaySound("aud_hh_use_bell33_strangeskull"), Rock(SKULL, 0.04)}}},
                     .play = {WakeSkull()},
                     .lasting = {Sway(GLOW, Track::ALPHA, 1, 0.65, 2.4)}},
          Get{.item = "amuletfrommonsters", .free = true},
      }};
}

}  // namespace

// Each of the six panels ends with the Get that hands out what was made in it.
Rows level1::Items() { return {Compass(), Sphere(), Firework(), Lantern(), Kite(), Skull()}; }

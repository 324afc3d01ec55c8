// The street of Yanling. Three monsters seal its gates and drive Tess into the house; a firework drives them off and
// calls the girl in white, whose heart opens the way. The pig and the lion's jaws wait for things from further on.
#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "levels/level1/level1.h"
#include "levels/level1/rm_abandonedvillage/haunting.h"

namespace {

using namespace level1::haunting;

Step Beat(const std::string& object, double scale) {
  return InOrder({Scale(object, 1.2 * scale, 0.15, Curve::EASE_OUT), Scale(object, scale, 0.45)});
}

// --- The stall

constexpr const char* LOTUS = "spr_tradestall_lotus";
constexpr const char* LID = "spr_tradestall_lid";
constexpr const char* PIG = "spr_tradestall_pig";

Step OpenBox() {
  return InOrder({Show(LOTUS), Turn(LOTUS, 0.785, 0.8),
                  Together({LiftLid(LID, "spr_tradestall_lid_open", 0.3), Fade(LID, 0, 0.3)})});
}

Steps FeedThePig() {
  const std::string coin = "spr_tradestall_coin";
  return {PutDown("ancientcoin", coin), Move(coin, {212, 66}, 0.5, Curve::EASE_IN), Hide(coin),
          Rock(PIG, 0.12), Enable("obj_tradestall_dust")};
}

Row TradeStall() {
  return Zone{
      .name = "tradestall",
      .rows = {
          Get{"woodencup"},
          Use{.item = "bronzelotus",
              .play = {Bring("bronzelotus", LOTUS),
                       Together({OpenBox(),
                                 InOrder({Wait(1.15), Fade("spr_tradestall_fireworksrecipe", 1, 0.25)})}),
                       Wait(0.5)},
              .lasting = {OpenBox()},
              .wrong = {Shake(LID, 3)}},
          While{"use_bronzelotus",
                {Get{.item = "fireworksrecipe", .after = {Say("bbt_tradestall_clk_note")}, .by_itself = true},
                 Get{.item = "partsphere33", .adds = "partsphere33", .free = true}}},
          Use{.item = "ancientcoin",
              .play = FeedThePig(),
              .lasting = {Delete(PIG), Show("spr_tradestall_shards")},
              .after = {Meanwhile({Wait(1.2), Delete("obj_tradestall_dust")})},
              .wrong = {Rock(PIG, 0.07)}},
          While{"use_ancientcoin", {Get{"jadeeye"}, Get{"coloredglass"}}},
          InVain("flint", PIG, "tradestall_pig_flint"),
          ThinkOf({"goods"}),
      }};
}

// --- The gates

constexpr const char *BARRIER = "spr_gates_barrier", *FLOW = "spr_gates_flow";

Step Drip(double down_to) {
  const std::string drop = "spr_gates_drop";
  return InOrder({Put(drop, {.y = 56}), Fade(drop, 1, 0.2),
                  Animate(drop, Track::Y, {{0.3, down_to, Curve::EASE_IN}}), Hide(drop)});
}

// The longest run of it is gone afterwards, and in the bag.
Steps CatchResin() {
  return {PutDown("woodencup", "spr_gates_cup"),
          Together({Repeat(3, {Drip(124)}), Fade(FLOW, 0, 1.57),
                    Animate("spr_gates_reisin", Track::ALPHA, {{0.5, 0}, {1.57, 1}})}),
          Hide("spr_gates_cup"), Take("get_reisin")};
}

Steps SetTheHeart() {
  return {PutDown("beatingheart", "spr_gates_heart"),
          Together({Repeat(3, {Beat("spr_gates_heart", 1)}), Fade("spr_gates_glow", 1, 1.8)}),
          Shake(BARRIER)};
}

Row SealedGates() {
  return Zone{
      .name = "gates",
      .needs = "clk_monsters1",
      .rows = {
          Use{.item = "woodencup", .play = CatchResin(), .lasting = {Delete(FLOW)}, .wrong = {Drip(190)}},
          Get{.item = "reisin", .needs = "use_woodencup", .by_itself = true},
          Use{.item = "beatingheart",
              .play = SetTheHeart(),
              .wrong = {Scale(BARRIER, 0.96, 0.2), Scale(BARRIER, 1, 0.5)}},
          ThinkOf("obj_gates_resin_right", "gates_use_woodencup", Not("use_woodencup")),
          InVain("flint", "obj_gates_use_woodencup", "gates_resin_flint"),
          InVain("flint", "obj_gates_use_beatingheart", "gates_flint"),
      }};
}

// --- The door of the house

constexpr const char* LOCK = "spr_housedoor_ancientlock";

Step OpenDoor() { return SwingDoors("spr_housedoor", 0.8); }

// The lock is in the bag before the door opens, and heard twice as loud as other things.
Steps Unlock() {
  const std::string key = "spr_housedoor_key";
  return {Together({Fade(key, 1, 0.2), Move(key, {-72, 60}, 0.45)}),
          Scale(key, {1, -1}, 0.5),
          Shake(LOCK, 3, 0.2),
          Fade(key, 0, 0.15),
          Together({Move(LOCK, {-70, 200}, 0.35, Curve::EASE_IN), Turn(LOCK, 0.12, 0.35)}),
          Take("get_ancientlock"),
          PlaySound("aud_get_inv_sfx"),
          OpenDoor()};
}

Row HouseDoor() {
  return Zone{.name = "housedoor",
              .rows = {
                  Get{.item = "partsphere23", .adds = "partsphere33"},
                  Use{.item = "housekey", .play = Unlock(), .lasting = {OpenDoor()}, .wrong = {Shake(LOCK)}},
                  Get{.item = "ancientlock", .needs = "use_housekey", .by_itself = true},
                  ThinkOf({"niche"}),
                  InVain("flint", "obj_housedoor_use_housekey", "housedoor_flint"),
              }};
}

// --- The stone lion

constexpr const char* PAW = "spr_ancientstatue_paw";
constexpr const char* JAW = "spr_ancientstatue_jaw";

Step OpenPlinth() {
  return InOrder({Show("spr_ancientstatue_sphere"), Wait(0.3), Move(PAW, {100, 72}, 0.35, Curve::EASE_IN),
                  Scale("spr_ancientstatue_slab", {1, 0}, 1.2)});
}

Step OpenJaws() {
  return InOrder({PlaySound("aud_open_secret_zz_ancientstatue"), Fade("obj_ancientstatue_light", 1, 0.6),
                  Move(JAW, {0, 88}, 1.4)});
}

Row AncientStatue() {
  return Zone{
      .name = "ancientstatue",
      .frame = FrameMode::UNDER_FRAME,
      .rows = {
          Get{"bronzelotus"},
          Use{.item = "jadesphere",
              .play = {Bring("jadesphere", "spr_ancientstatue_sphere"), Show("spr_ancientstatue_housekey"),
                       Show("spr_ancientstatue_wick"), OpenPlinth()},
              .lasting = {OpenPlinth()},
              .wrong = {Move(PAW, {100, 66}, 0.25), Move(PAW, {100, 58}, 0.35)}},
          While{"use_jadesphere", {Get{.item = "housekey", .after = {TakeAtCost("get_wick")}}, Get{"wick"}}},
          InAnyOrder{
              .rows = {Use{.item = "jadehorn", .lies = "spr_ancientstatue_horn", .wrong = {Shake(JAW, 3)}},
                       Use{.item = "jadeeye", .lies = "spr_ancientstatue_eye", .wrong = {Shake(JAW, 3)}}},
              .play = {OpenJaws()},
              .lasting = {OpenJaws()},
              .then = {Get{.item = "chisel", .after = {TakeAtCost("get_silkscarf")}}, Get{"silkscarf"}}},
          ThinkOf("obj_ancientstatue_face", "ancientstatue_use_jadeeye", Not("use_jadeeye")),
          ThinkOf({"jaws"}, Not({"use_jadehorn", "use_jadeeye"})),
      }};
}

// --- The monsters

constexpr const char* AT_THE_GATES = "obj_abandonedvillage_monsters1";
constexpr const char* KNOT = "spr_abandonedvillage_gates_over_1";
constexpr const char* GATES = "obj_abandonedvillage_gates";  // with their sparkles
constexpr const char* STREET = "obj_abandonedvillage_street";
constexpr const char* FIREWORK = "obj_abandonedvillage_firework";

Condition StreetIsHeld() { return {"choice_1_1", Not("see_ghost1")}; }

Click FirstSight() {
  return {.event = "clk_monsters1",
          .object = AT_THE_GATES,
          .play = {PlaySound("aud_clk_monsters1_abandonedvillage"), Pounce(), Fade(KNOT, 1, 3)},
          .lasting = {Hide("spr_abandonedvillage_blind"), Hide("spr_abandonedvillage_deaf"),
                      Hide("spr_abandonedvillage_mute"), Show(KNOT)},
          .after = {Say("bbt_abandonedvillage_monsters1")},
          .free = true};
}

// Whoever carries the cup to the resin disturbs them just as well.
struct CupDisturbsThem {
  void Install(Place& place) const {
    const Click sight = FirstSight();
    const Steps steps = {InOrder(sight.play), SetDone(sight.event), InOrder(sight.after)};
    place.OnDrop([&place, steps](const std::string& item) {
      const bool disturbs = item == "woodencup" && !place.level.progress.IsEventDone("clk_monsters1") &&
                            place.IsDroppedOn(AT_THE_GATES);
      if (disturbs) place.level.stage.Play(steps);
      return disturbs;
    });
  }
};

Step MoveTraits(const TraitChanges& changes) {
  return Do([changes](Level& level) { level.traits.ChoiceSet(changes); });
}

// What the player's answer makes of him, once they have done with him.
Step ShowCharacter() {
  const TraitChanges hides = {{"brave", -1},   {"intelligent", -1},   {"resilient", 1},
                              {"curious", -1}, {"girl_in_white", -1}, {"monsters", 1}};
  const TraitChanges runs = {
      {"brave", 2}, {"intelligent", 1}, {"resilient", 2}, {"curious", 1}, {"girl_in_white", 1}};
  const TraitChanges freezes = {{"brave", -2},   {"intelligent", -2},   {"resilient", -2},
                                {"curious", -2}, {"girl_in_white", -2}, {"monsters", 2}};
  return If(Answered("choice_1_1", 1), {MoveTraits(hides)},
            {If(Answered("choice_1_1", 2), {MoveTraits(runs)}, {MoveTraits(freezes)})});
}

Row Encounter() {
  const Condition ran = Answered("choice_1_1", 2);
  const Step hid = If(Answered("choice_1_1", 1), {PlaySound("aud_anim_scr_choice1_gs")},
                      {PlaySound("aud_anim_scr_choice1_sb")});
  return Due{.event = "choice_1_1",
             .needs = {"get_housekey", "get_wick"},
             .play = {PlaySound("aud_anim_scr_choice1"), Put(GATES, {.alp = 0, .input = false}), CloseIn(),
                      Ask({.event = "choice_1_1",
                           .options = {{}, {}, {}},
                           .default_answer = 3,
                           .free = true,
                           .anew = true,
                           .tutorial = 22}),
                      If(ran, {PlaySound("aud_anim_scr_choice1_rtth")}, {hid}),
                      AtLeisure({If(ran, {Flinch()}, {LeanOver()}), HoldStreet()}),
                      Put(GATES, {.alp = 1, .input = true}), ShowCharacter()},
             .lasting = {HoldStreet()},
             .after = {GiveTask("hidemonsters"), Say("bbt_abandonedvillage_anim_monstress_2_1")}};
}

Steps ComeTooNear() {
  return {If("get_ancientfirework", {Say("bbt_abandonedvillage_use_ancientfirework")},
             {Say("bbt_abandonedvillage_az_monstress_1")}),
          PlaySound("aud_clk_ghosts_rm_abandonedvillage"), Threaten()};
}

Steps LightTheFuse() {
  const std::string flint = "spr_abandonedvillage_flint";
  return {PlaySound("aud_use_flint2_abandonedvillage"),
          Fade(flint, 1, 0.1),
          Repeat(2, {Move(flint, {426, 520}, 0.25), Move(flint, {444, 546}, 0.15)}),
          Enable("obj_abandonedvillage_fuse"),
          PlaySound("aud_abandonedvillage_fuse"),
          Together({Fade(flint, 0, 0.3), ShrinkBack(), Wait(1.5)}),
          Move(FIREWORK, {490, -80}, 0.5, Curve::EASE_IN)};
}

Row Firework() {
  return While{"choice_1_1",
               {Use{.item = "ancientfirework",
                    .place = STREET,
                    .lies = FIREWORK,
                    .thought = NONE,
                    .wrong = ComeTooNear()},
                Use{.item = "flint",
                    .event = "use_flint2",
                    .place = STREET,
                    .needs = "use_ancientfirework",
                    .play = LightTheFuse(),
                    .lasting = {Delete(FIREWORK), Show("spr_abandonedvillage_scorch")},
                    .thought = NONE,
                    .wrong = ComeTooNear()}}};
}

// --- The girl in white

constexpr const char* GHOST = "obj_abandonedvillage_ghost1";
constexpr const char* AT_THE_GHOST = "obj_abandonedvillage_clk_dlg_ghost1";

Steps OfferHeart() {
  const std::string heart = "obj_abandonedvillage_offering";
  return {PlaySound("aud_interactive_begin"),
          PlaySound("aud_abandonedvillage_give_heart"),
          Wait(0.6),
          Together({Fade(heart, 1, 0.8), Scale(heart, 0.6, 0.8)}),
          Together({Move(heart, {512, 380}, 1.6), Scale(heart, 1.3, 1.6)}),
          Repeat(3, {Beat(heart, 1.3), Wait(0.2)})};
}

Row Ghost() {
  return While{
      "use_flint2",
      {Due{.event = "see_ghost1",
           .play = {PlayFilm("vid_abandonedvillage_ghost1",
                             {.sounds = {"aud_abandonedvillage_ghost_appear"}})},
           .lasting = {Delete("obj_abandonedvillage_monsters"), Delete("spr_abandonedvillage_their_fog"),
                       Show(GHOST)},
           .after = {FallSilent(), GiveTask("talkghost"), Say("bbt_abandonedvillage_show_ghost")},
           .after_black = true},
       Click{.event = "dlg_ghost1",
             .object = AT_THE_GHOST,
             .needs = "see_ghost1",
             .play = {Converse("ghost1", {.figure = GHOST, .acts = {{"give_heart", OfferHeart()}}})},
             .lasting = {Show("spr_abandonedvillage_beatingheart")},
             .on_entry = true,
             .after_black = true,
             .free = true},
       Get{.item = "beatingheart",
           .needs = "dlg_ghost1",
           .after = {Meanwhile({Wait(0.82), ShowTutorial(Tutorial::MAP_BUTTON)}),
                     Say("bbt_abandonedvillage_after_ghost1")},
           .by_itself = true},
       Visit{.begins = {If("dlg_ghost1", {ShowTutorial(Tutorial::MAP_BUTTON)})}},
       ThinkOf(AT_THE_GHOST, "abandonedvillage_ghost_waits", {"dlg_ghost1", Not("see_purifiyng")}),
       ThinkOf(AT_THE_GHOST, "abandonedvillage_ghost_invites", {"see_purifiyng", Not("opn_villageplace")}),
       Look{{If("opn_villageplace", {Delete(GHOST)})}}}};
}

// --- The fog

constexpr const char* FAR_FOG = "obj_abandonedvillage_far_fog";
constexpr const char* NEAR_FOG = "obj_abandonedvillage_near_fog";
constexpr const char* MOTES = "obj_abandonedvillage_motes";

Row Purification() {
  const std::string glow = "spr_abandonedvillage_glow", heart = "spr_abandonedvillage_heart";
  const Step open_gates = SwingDoors("spr_abandonedvillage_wing", 2);
  return Due{
      .event = "see_purifiyng",
      .needs = "use_beatingheart",
      .play = {PlaySound("aud_way_opn_rm_abandonedvillage"), Show(heart), Fade(glow, 1, 0.2),
               Repeat(2, {Beat(glow, 1.5)}), Enable(MOTES),
               Together({Scale(glow, 7, 2.5), Fade(glow, 0, 3), Fade(heart, 0, 2.5), Fade(FAR_FOG, 0, 5),
                         Fade(NEAR_FOG, 0, 5), Fade(KNOT, 0, 9), InOrder({Wait(7), open_gates})})},
      .lasting = {Delete(KNOT), Delete(FAR_FOG), Delete(NEAR_FOG), Delete(MOTES), open_gates},
      .after = {Say("bbt_abandonedvillage_after_clear")},
      .after_black = true};
}

Row Drift() {
  return Look{{Sway("spr_abandonedvillage_fog1", Track::X, 420, 520, 17),
               Sway("spr_abandonedvillage_fog2", Track::X, 640, 440, 26),
               Sway("spr_abandonedvillage_fog3", Track::X, 60, 240, 31),
               Sway("spr_abandonedvillage_fog4", Track::X, 980, 820, 23),
               Sway("spr_abandonedvillage_lantern", Track::ANGLE, -0.07, 0.07, 4),
               Sway("spr_abandonedvillage_ghost1", Track::Y, 0, -8, 4), Breathe()}};
}

void ReportArrival(Level& level) {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "start_second_location"}, {"step_number", 46}});
}

}  // namespace

Rows level1::AbandonedVillage() {
  return {
      Due{.event = "opn_abandonedvillage", .play = {Do(ReportArrival)}},
      Ambience{.sound = "aud_abandonedvillage_env", .after_black = true},
      Visit{.ends = {FallSilent(0.3)}},
      Drift(),
      CreatureShadows(),
      MonsterShadows(),
      FirstSight(),
      CupDisturbsThem(),
      While{Not(StreetIsHeld()), {TradeStall(), SealedGates(), AncientStatue()}},
      HouseDoor(),
      // Nothing is to follow her into the house. When its stove burns, she leaves the door open.
      Look{{If({"opn_oldkitchen", Not("use_flint4")}, {Show("obj_abandonedvillage_shut_door")},
               {Hide("obj_abandonedvillage_shut_door")})}},
      // The light of the stove is seen through the open door.
      Look{{If({"use_flint4", "use_fan"},
               {ChangePicture("spr_abandonedvillage_kitchen", "zz_housedoor/kitchen-fire")})}},
      Encounter(),
      Exit{.to = "rm_oldkitchen", .needs = "use_housekey"},
      Firework(),
      Ghost(),
      Purification(),
      ThinkOf({"moon", "lanterns", "window", "stonelantern", "broom"}),
      InVain("flint", "obj_abandonedvillage_lanterns", "abandonedvillage_lanterns_flint"),
      // Also while the monsters hold the street.
      ThinkOf("gzz_abandonedvillage_tradestall", "abandonedvillage_stall",
              {"get_jadeeye", "get_coloredglass"}),
      ThinkOf("gzz_abandonedvillage_ancientstatue", "abandonedvillage_lion", {"get_chisel", "get_silkscarf"}),
      InVain("flint", "obj_abandonedvillage_stonelantern", "abandonedvillage_stonelantern_flint"),
      ThinkOf({"niche"}, "get_partsphere23"),
      Exit{.to = "rm_villageplace", .needs = "see_purifiyng"},
  };
}

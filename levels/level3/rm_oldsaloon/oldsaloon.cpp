// The saloon, where somebody with Alex's face has hanged a dummy. Its four close-ups yield the script of Zud's scene,
// a revolver piece by piece, and at last the camera's battery.
#include <memory>

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/telling/conversations.h"
#include "levels/level3/level3.h"
#include "levels/level3/rm_oldsaloon/games.h"

namespace {

// What is dropped in vain goes back without a word. It stands below all that takes an item.
struct NoRemark {
  void Install(Place& place) const {
    place.OnDrop([](const std::string&) { return true; }, Place::Drop::TOUCHES);
  }
};

// --- The mounted heads

constexpr const char* SHUTTER = "spr_stuffedanimals_panel";
constexpr const char* FLAP = "spr_stuffedanimals_flap";

Step RollUpShutter() { return Scale(SHUTTER, {1, 0.03}, 1.1); }

Step Duel() {
  const std::string bandit = "spr_stuffedanimals_bandit";
  return InOrder({Fade("spr_stuffedanimals_ghosts", 0, 0.2), Wait(0.5),
                  Flash("spr_stuffedanimals_flash", 0.2),
                  Together({Turn(bandit, 1.35, 0.4, Curve::EASE_IN), Move(bandit, {30, 50}, 0.4)}), Wait(0.3),
                  PlaySound("aud_anim_open_box_zz_stuffedanimals"), Scale(FLAP, {1, -0.2}, 0.6)});
}

Use Fit(const std::string& item, const std::string& object, const std::string& held) {
  return {.item = item, .lies = object, .wrong = {Shake(held, 3)}};
}

Rows StuffedAnimals() {
  const InAnyOrder duel = {.rows = {Fit("statuettesheriff", "spr_stuffedanimals_sheriff", FLAP),
                                    Fit("statuettebandit", "spr_stuffedanimals_bandit", FLAP)},
                           .play = {Duel()},
                           .lasting = {Duel()},
                           .then = {Get{"preciousring"}, Get{"revolvertrigger"}}};
  return {
      Get{"dorag"},
      ThinkOf({"horns"}),
      ThinkOf("obj_stuffedanimals_tusker", "stuffedanimals_names"),
      ThinkOf("obj_stuffedanimals_giggles", "stuffedanimals_names"),
      ThinkOf({"shutter"}, Not({"use_stuffedboar", "use_stuffedhyena"})),
      InAnyOrder{.rows = {Fit("stuffedboar", "spr_stuffedanimals_boar", SHUTTER),
                          Fit("stuffedhyena", "spr_stuffedanimals_hyena", SHUTTER)},
                 .play = {PlaySound("aud_open_door_zz_stuffedanimals"), RollUpShutter()},
                 .lasting = {RollUpShutter()},
                 .then = {Get{"oldmedallion"}, Get{"brokenrevolver"}, duel}},
      ThinkOf({"peg"}, "get_dorag"),
      NoRemark{},
  };
}

// --- The dummy

constexpr const char* DRY_BLOOD = "spr_mannequininaloop_blood";
constexpr const char* WET_BLOOD = "spr_mannequininaloop_blood_wet";
constexpr const char* LEFT_HAND = "spr_mannequininaloop_hand_left";
constexpr const char* RIGHT_HAND = "spr_mannequininaloop_hand_right";

Step Clutch() { return Together({Shake(LEFT_HAND, 3), Shake(RIGHT_HAND, 3)}); }

Steps Spray() {
  const std::string bottle = "spr_mannequininaloop_perfume", mist = "spr_mannequininaloop_mist";
  return {TakeAtCost("get_reticule"), Fade(bottle, 1, 0.4),
          Repeat(2, {Put(mist, {.x = 130, .y = 10, .scale = 0.3, .alp = 1}),
                     Together({Move(mist, {10, 120}, 0.5, Curve::EASE_OUT), Scale(mist, 2.4, 0.5),
                               Fade(mist, 0, 0.5)})}),
          Together({Fade(bottle, 0, 0.3), Fade(WET_BLOOD, 1, 0.3), Fade(DRY_BLOOD, 0, 0.8)})};
}

Steps WipeTheCase() {
  const std::string rag = "spr_mannequininaloop_rag";
  return {
      Fade(rag, 1, 0.3),
      Together({Repeat(2, {Move(rag, {-70, 110}, 0.3), Move(rag, {70, 160}, 0.3)}), Fade(WET_BLOOD, 0, 1.2)}),
      Fade(rag, 0, 0.3)};
}

Step OpenCase() {
  return InOrder({Together({Turn(LEFT_HAND, 1, 0.6), Turn(RIGHT_HAND, -1, 0.6)}),
                  Scale("spr_mannequininaloop_lid", {1, 0}, 0.6, Curve::EASE_IN)});
}

Rows Mannequin() {
  const Step rules = Say("bbt_mannequininaloop_interactive");
  return {
      Get{"reticule"},
      Use{.item = "perfume",
          .play = Spray(),
          .lasting = {Delete(DRY_BLOOD), Show(WET_BLOOD)},
          .wrong = {Clutch()}},
      Use{.item = "dorag",
          .event = "use_dorag_2",
          .place = "obj_mannequininaloop_use_dorag",
          .needs = "use_perfume",
          .play = WipeTheCase(),
          .lasting = {Delete(WET_BLOOD)},
          .after = {rules},
          .thought = "bbt_mannequininaloop_use_dorag",
          .wrong = {Clutch()},
          .enters = "use_perfume"},
      Visit{.begins = {If({"use_dorag_2", Not("win_mannequininaloop")}, {rules})}},
      level3::CaseButtons(OpenCase()),
      Paper{.item = "moviescript2",
            .event = "clk_scenario",
            .needs = "win_mannequininaloop",
            .opened = {Say("bbt_mannequininaloop_clk_note")},
            .opening_energy = "clk_scenario_open",
            .closing_energy = "clk_scenario_close",
            .goes_first = true},
      Get{.item = "statuettesheriff", .needs = "win_mannequininaloop"},
      ThinkOf({"face"}),
      ThinkOf("obj_mannequininaloop_rope", "oldsaloon_rope"),
      NoRemark{},
  };
}

// --- The card table

constexpr const char* PALM = "spr_gametable_hand";
constexpr const char* FIST = "spr_gametable_fist";
constexpr const char* RING = "spr_gametable_ring";

Step PayOut() {
  return InOrder({Shake(FIST, 3), Together({Turn(FIST, -0.7, 0.4), Fade("spr_gametable_bullets", 1, 0.4)}),
                  Turn(FIST, 0, 0.3), ChangePicture(FIST, "zz_gametable/hand"), Put(FIST, {.scale_x = -1})});
}

Rows GameTable() {
  return {
      Due{.once = Once{},
          .needs = {Not("get_stuffedhyena"), Not("clk_notegametable")},
          .play = {Say("bbt_gametable_open")}},
      Get{"stuffedhyena"},
      Note{.name = "note",
           .event = "clk_notegametable",
           .opened = {Say("bbt_gametable_note")},
           .lasting = {Put("spr_gametable_note", {.x = -296, .y = -182}),
                       Put("spr_oldsaloon_note", {.x = 24, .y = 410, .scale = 0.4})},
           .goes_first = true},
      // The palm means nothing to one who has not read the note.
      Use{.item = "preciousring",
          .needs = {"clk_notegametable", "get_stuffedhyena"},
          .too_early = {If(Not("clk_notegametable"), {Refuse("bbt_gametable_unread")})},
          .lies = RING,
          .play = {Shake(PALM, 3, 0.5), PlaySound("aud_use_hand_oldsaloon"), level3::DealCards()},
          .lasting = {level3::DealCards(), Show("spr_oldsaloon_ring"), Show("spr_oldsaloon_cards")},
          .wrong = {Together({Shake(PALM), Shake(FIST, 3)})},
          .enters = Always()},
      level3::CardPairs(InOrder({PayOut(), ChangePicture("spr_oldsaloon_cards", "cards-up")})),
      Get{.item = "bullets", .needs = "win_cards"},
      ThinkOf({"face", "bottle", "chips_left", "chips_right"}),
      ThinkOf({"fist"}, Not("win_cards")),
      NoRemark{},
  };
}

// --- The counter

constexpr const char* GLASS = "spr_barcounter_glass";
constexpr const char* BANDIT = "spr_barcounter_statuettebandit";
constexpr const char* SCORPIONS = "spr_barcounter_scorpions";
constexpr const char* CHEST_LID = "spr_barcounter_lid";
constexpr Vec BESIDE_THE_JAR{-156, 96};

Steps SweepTheGlass() {
  const std::string rag = "spr_barcounter_rag";
  return {Fade(rag, 1, 0.3), Move(rag, {-60, 110}, 0.3),
          Together({Move(rag, {-50, 190}, 0.6), Move(GLASS, {-46, 216}, 0.6), Fade(GLASS, 0, 0.7)}),
          Fade(rag, 0, 0.3)};
}

Steps LiftTheBandit() {
  const std::string tongs = "spr_barcounter_tongs";
  const auto carry = [&](Vec to) {
    return Together({Move(BANDIT, to, 0.5), Move(tongs, {to.x, to.y - 76}, 0.5)});
  };
  return {Fade(tongs, 1, 0.3),   Together({Move(tongs, {-238, 50}, 0.5), Shake(SCORPIONS)}),
          carry({-238, -10}),    carry({-166, -6}),
          carry(BESIDE_THE_JAR), Fade(tongs, 0, 0.3)};
}

Step OpenChest() {
  return InOrder({Shake(CHEST_LID, 3), LiftLid(CHEST_LID, "spr_barcounter_lid_open", 0.25)});
}

Rows BarCounter() {
  const Step rules = Say("bbt_barcounter_shots");
  return {
      Use{.item = "dorag",
          .event = "use_dorag_1",
          .place = "obj_barcounter_use_dorag",
          .play = SweepTheGlass(),
          .lasting = {Delete(GLASS)},
          .thought = "bbt_barcounter_use_dorag",
          .wrong = {Shake(GLASS, 2)},
          .enters = Always()},
      While{"use_dorag_1", {Get{"mirror"}, Get{.item = "coloredbone25", .adds = "coloredbone55"}}},
      Idle{.least = 1, .most = 4, .play = {Shake(SCORPIONS, 2, 0.6)}},
      Use{.item = "bonetongs",
          .play = LiftTheBandit(),
          .lasting = {Move(BANDIT, BESIDE_THE_JAR, 0)},
          .wrong = {Shake(SCORPIONS, 6)}},
      Get{.item = "statuettebandit", .needs = "use_bonetongs"},
      Use{.item = "chargedrevolver", .play = {Wait(0)}, .after = {rules}, .wrong = {Shake(CHEST_LID, 3)}},
      Visit{.begins = {If({"use_chargedrevolver", Not("win_shots")}, {rules})}},
      level3::BottleShooting(OpenChest()),
      While{"win_shots",
            {Get{"amonogram"}, Get{.item = "videocamerabattery", .after = {TakeAtCost("get_amonogram")}}}},
      NoRemark{},
  };
}

// --- The saloon itself

constexpr const char* DUMMY = "obj_mannequininaloop_afar";
constexpr const char* FRIGHT = "spr_oldsaloon_fright";
constexpr const char* ZUD = "spr_oldsaloon_zud";
constexpr const char* NIGHT = "spr_oldsaloon_night";

// It drops before the player's face while the room comes to light, and swings back to its place.
Steps Scare() {
  const std::string dark = "spr_oldsaloon_dark";
  return {
      PlaySound("aud_start_rm_oldsaloon"),
      Show(FRIGHT),
      Meanwhile({Fade(NIGHT, 0, 0.25)}),
      Together({Fade(dark, 0.85, 0.15), Move(FRIGHT, {500, 330}, 0.15, Curve::EASE_IN)}),
      Together({Shake(FRIGHT, 16, 0.6), Scale(FRIGHT, 1.25, 0.9, Curve::EASE_OUT)}),
      Together({Scale(FRIGHT, 0.3, 0.4), Move(FRIGHT, {474, 290}, 0.4), Fade(FRIGHT, 0, 0.4),
                Fade(dark, 0, 0.6), Fade(DUMMY, 1, 0.4),
                Animate(DUMMY, Track::ANGLE,
                        {{0, 0.2}, {0.8, -0.1, Curve::EASE_IN_OUT}, {1.6, -0.015, Curve::EASE_IN_OUT}})})};
}

Row TracesOfLu() {
  return Look{{If(
      level3::LuDied(),
      {ChangePicture("spr_oldsaloon_dummy", "dummy-lu"), ChangePicture(FRIGHT, "fright-lu"),
       ChangePicture("zz_mannequininaloop", "zz_mannequininaloop/back-lu"), Show("spr_oldsaloon_blood")})}};
}

// Whoever leaves during the talk finds Zud waiting for a click, and once his scene is shot only the bone that he had.
Rows ZudUnderTheDummy() {
  const std::string bone = "spr_oldsaloon_coloredbone15";
  // It comes out of his hand, or from before him if he is not heard out.
  const Condition skipped([](Level& level) { return level.conversations.WasSkipped(); });
  const Steps gives = {If(skipped, {Put(bone, {.x = 720, .y = 500})}), Take("get_coloredbone15")};
  return {
      Due{.event = "see_scare_3_2",
          .play = Scare(),
          .lasting = {Show(DUMMY), Sway(DUMMY, Track::ANGLE, -0.015, 0.015, 4)},
          .after = {Begin("dlg_zud2")}},
      Click{.event = "dlg_zud2",
            .object = ZUD,
            .needs = {"see_scare_3_2", Not("win_moviescene")},
            .play = {Converse("zud2", {.figure = ZUD, .gives = gives})},
            .after = {Say("bbt_oldsaloon_dlg_zud2"), NameTask("lvl3_7"),
                      Meanwhile({Wait(3), GiveTask("lvl3_7")})},
            .free = true},
      Get{.item = "coloredbone15",
          .needs = Any({"dlg_zud2", "win_moviescene"}),
          .play = {Show(bone)},
          .adds = "coloredbone55",
          .free = true},
  };
}

}  // namespace

Rows level3::OldSaloon() {
  return {
      Visit{.begins = {If(Not("see_scare_3_2"), {Show(NIGHT)})}},
      TracesOfLu(),
      // Once his scene is shot he stands at the pit.
      Look{{If(Any({"win_moviescene", InReplay()}), {Delete(ZUD)},
               {Sway(ZUD, Track::SCALE_Y, 1, 1.006, 3.4)})}},
      ZudUnderTheDummy(),
      ThinkOf(ZUD, "oldsaloon_zud", {"dlg_zud2", Not(level3::LuDied())}),
      ThinkOf(ZUD, "oldsaloon_zud_lu_fell", {"dlg_zud2", level3::LuDied()}),
      Zone{.name = "stuffedanimals", .rows = StuffedAnimals()},
      Zone{.name = "mannequininaloop", .rows = Mannequin()},
      Zone{.name = "gametable", .rows = GameTable()},
      Zone{.name = "barcounter", .rows = BarCounter()},
      ThinkOf({"shadow", "poster", "lamp", "shelf", "oak", "window"}),
      Remark{.object = "obj_oldsaloon_doors", .play = {GoTo("rm_oldstreet")}},
      ThinkOf({"chair", "wheel", "corn"}),
      ThinkOf({"heads"}, {"use_statuettesheriff", "use_statuettebandit"}),
      ThinkOf({"dealer"}, "win_cards"),
      ThinkOf({"dummy"}, "win_mannequininaloop"),
      ThinkOf({"rope"}, "see_scare_3_2"),
      ThinkOf({"counter"}, "win_shots"),
      ThinkOf({"mark"}, Not(level3::LuDied())),
      ThinkOf("obj_oldsaloon_mark", "oldsaloon_blood", level3::LuDied()),
      Exit{"rm_oldstreet"},
      MapLock{"opn_cornfield"},
      NoRemark{},
  };
}

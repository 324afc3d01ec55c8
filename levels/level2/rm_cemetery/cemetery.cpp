// The cemetery, after Olivia's funeral. Jacob shows the call that he has had, and lightning shuts the way behind him.
// Grave, statue, well and altar hand each other what they need for a bucket of water; the rest of their secrets wait
// for things from the lake.

#include "game/content/files.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "levels/level2/level2.h"

namespace {

Condition GateBurns() { return {"see_lightning", Not("use_waterinbucket")}; }

// Whoever needs water looks into every can.
Remark WateringCan(const std::string& can) {
  return {.object = can, .when = GateBurns(), .play = {Say("bbt_cemetery_cans")}};
}

// --- Olivia's grave

constexpr const char* HAND = "obj_grave_hand";
constexpr const char* LID = "spr_grave_lid";
constexpr const char* GHOST = "spr_grave_olivia";

Step Twitch() { return Together({Rock(HAND, -0.14), Shake("spr_grave_earth", 2)}); }

// Whoever reaches for the secateurs is reached for.
Steps HandBreaksOut() {
  const std::string grab = "spr_grave_grab";
  return {
      PlaySound("aud_clk_secateurs_cemetery"),
      Shake("spr_grave_earth", 3, 0.5),
      Show(grab),
      Enable("obj_grave_clods"),
      Together({Move(grab, {30, 330}, 0.16, Curve::EASE_OUT), Scale(grab, 1.15, 0.16, Curve::EASE_OUT),
                Fade("spr_grave_gloom", 0.8, 0.1)}),
      Together(
          {Shake("zz_grave", 12, 0.7), Animate(grab, Track::ANGLE, {{0.2, -0.12}, {0.45, 0.1}, {0.8, 0}})}),
      Together({Move(grab, {190, 240}, 0.4), Scale(grab, 0.36, 0.4), Fade("spr_grave_gloom", 0, 0.4),
                Animate(grab, Track::ALPHA, {{0.3, 1}, {0.4, 0}}),
                Animate(HAND, Track::ALPHA, {{0.3, 0}, {0.4, 1}})}),
      SetDone("see_scare2_2"),
  };
}

// Once it has its finger and a burning candle, the other hand brings up what it has.
Step OtherHandRises() {
  return InOrder(
      {Shake("spr_grave_earth_other", 3, 0.5), Move("obj_grave_otherhand", {0, 0}, 1.2, Curve::EASE_OUT)});
}

Use GiveToHand(const std::string& item, const std::string& event, const std::string& shown,
               const Condition& needs) {
  return {.item = item,
          .event = event,
          .place = "obj_grave_use_hand",
          .needs = needs,
          .lies = shown,
          .play = {Twitch()},
          .thought = "bbt_grave_use_" + item,
          .wrong = {Twitch()},
          .enters = Always()};
}

Step SlideLid(double y) { return Move(LID, {-40, y}, 1); }

Steps OliviaAppears() {
  return {
      PutDown("oliviasphoto", "spr_grave_photo"),
      Together({Fade("spr_grave_gloom", 0.5, 1), Fade(GHOST, 0.92, 1.2)}),
      Wait(2.62),
      Repeat(2, {ChangePicture(GHOST, "zz_grave/olivia-left"), Wait(0.35),
                 ChangePicture(GHOST, "zz_grave/olivia-right"), Wait(0.35)}),
      ChangePicture(GHOST, "zz_grave/olivia"),
      Together({Fade("spr_grave_bateye", 1, 0.8), Fade("spr_grave_mosaicpart14", 1, 0.8)}),
      Wait(1.6),
      Together({Fade("spr_grave_gloom", 0, 1.4), Fade(GHOST, 0, 1.4)}),
  };
}

Rows Grave() {
  Use candle = GiveToHand("candle", "use_candle_2l", "spr_grave_candle", "get_secateurs");
  candle.energy = "candle";
  // It comes as the close-up grows, and only once after each start of the game.
  const Passing thought_of_it;
  return {
      Visit{.begins = {If(Not(Any({thought_of_it, "get_secateurs"})),
                          {Say("bbt_first_opn_zzgrave"), thought_of_it.Begins()})}},
      Get{.item = "secateurs",
          .play = {If(Not("see_scare2_2"), HandBreaksOut())},
          .lasting = {Show(HAND), Delete("obj_grave_clods")},
          .after = {Say("bbt_see_scare2_2")}},
      InAnyOrder{.rows = {GiveToHand("bonefinger", "use_bonefinger", "spr_grave_finger", "get_secateurs"),
                          candle, GiveToHand("lighter", "use_lighter", "obj_grave_flame", "use_candle_2l")},
                 .play = {PlaySound("aud_grave_other_hand"), OtherHandRises()},
                 .lasting = {OtherHandRises()},
                 .then = {Get{.item = "lever", .after = {Take("get_hook")}, .free_when = "get_hook"},
                          Get{.item = "hook", .after = {Take("get_lever")}, .free_when = "get_lever"}}},
      Look{{Sway("spr_grave_flame", Track::SCALE, {0.7, 0.76}, {0.62, 0.64}, 0.5)}},
      Look{{If("use_waterinbucket", {Show("spr_grave_nightfall")})}},

      Use{.item = "deathdate",
          .lies = "spr_grave_date",
          .play = {Wait(0.5), SlideLid(62)},
          .wrong = {Shake(LID, 3)}},
      Look{{If({"use_deathdate", Not("get_oliviasmedallion")}, {SlideLid(62)})}},
      Get{.item = "oliviasmedallion",
          .needs = "use_deathdate",
          .after = {PlaySound("aud_deathdate_slide_off_cemetery"), SlideLid(-16)}},
      Use{.item = "oliviasphoto",
          .needs = Any({Not("use_deathdate"), "get_oliviasmedallion"}),
          .play = OliviaAppears(),
          .lasting = {Show("spr_grave_photo")},
          .after = {Say("bbt_grave_use_oliviasphoto_after_anim")},
          .wrong = {Glimmer("spr_grave_oval")},
          .enters = Always()},
      While{"use_oliviasphoto", {Get{.item = "mosaicpart14", .adds = "mosaicpart44"}, Get{"bateye"}}},

      ThinkOf({"yellow", "card", "chair", "helmet", "lantern"}),
      ThinkOf({"earth"}, Not("see_scare2_2")),
      ThinkOf("obj_grave_earth", "grave_earth_open", "see_scare2_2"),
      ThinkOf({"words"}, Any({Not("use_deathdate"), "get_oliviasmedallion"})),  // the lid slides over them
      ThinkOf("obj_grave_flowers", "grave_bouquets"),
      ThinkOf("obj_grave_use_hand", "grave_hand", {"use_bonefinger", "use_lighter"}),
      ThinkOf("spr_grave_otherhand", "grave_hand_full", {"use_bonefinger", "use_lighter", Not("get_lever")}),
      ThinkOf("spr_grave_otherhand", "grave_other_hand", {"get_lever", "get_hook"}),
      InVain("skullring", "obj_grave_use_hand", "grave_skullring", "get_secateurs"),
      InVain("secateurs", "obj_grave_use_hand", "grave_secateurs", {"get_secateurs", Not("use_bonefinger")}),
      InVain("secateurs", "obj_grave_use_hand", "grave_secateurs_again", "use_bonefinger"),
      InVain({"candle", "lighter"}, "obj_grave_lantern"),
      InVain("secateurs", "zz_grave", "grave_flowers"),
      InVain("skullring", "obj_grave_use_deathdate", "grave_gap"),
      InVain("oliviasmedallion", "obj_grave_use_deathdate", "grave_oliviasmedallion", {}, Never()),
      InVain("lever", "zz_grave", "grave_lever"),
      InVain("hook", "zz_grave", "grave_lever"),
      InVain("oliviasmedallion", "obj_grave_use_oliviasphoto", "grave_oliviasmedallion"),
      InVain({"angelstatuette", "metalflower", "wreath"}, "zz_grave"),
      InVain("waterinbucket", "zz_grave", "grave_waterinbucket", GateBurns()),
      InVain("oliviasphoto", "zz_grave", "grave_use_oliviasphoto"),
  };
}

// --- The mourner

constexpr const char* IVY = "obj_grimstatue_ivy";
constexpr const char* BANDAGE = "spr_grimstatue_bandage";

Steps CutIvy() {
  const std::string tool = "spr_grimstatue_secateurs";
  const auto snip = [&](Vec at) {
    return InOrder({Move(tool, at, 0.3), Meanwhile({Shake(IVY, 3, 0.2)}),
                    Animate(tool, Track::SCALE_X, {{0.1, 0.75}, {0.2, 1}})});
  };
  return {Fade(tool, 1, 0.1), snip({-130, 40}), snip({-10, 110}), snip({110, 50}),
          Together({Fade(tool, 0, 0.2), Move(IVY, {0, 90}, 0.7, Curve::EASE_IN), Fade(IVY, 0, 0.7)})};
}

Step BurnBandage() {
  const std::string fire = "spr_grimstatue_fire";
  return InOrder({PlaySound("aud_anim_zz_grimstatue"), Fade(fire, 1, 0.3),
                  Together({Tint(BANDAGE, {0.1, 0.06, 0.04}, 1),
                            Repeat(3, {Scale(fire, {0.42, 0.66}, 0.2), Scale(fire, {0.5, 0.5}, 0.2)})}),
                  Together({Fade(BANDAGE, 0, 0.4), Fade(fire, 0, 0.4)}), Wait(0.7)});
}

// It has been living under the hood.
Steps LeapFromHood(const std::string& creatures) {
  const std::string beast = "spr_grimstatue_scare_" + creatures, gloom = "spr_grimstatue_gloom";
  return {
      PlaySound("aud_grimstatue_" + creatures),
      Show(beast),
      Together(
          {Scale(beast, 0.95, 0.18, Curve::EASE_IN), Move(beast, {0, -30}, 0.18), Fade(gloom, 0.8, 0.18)}),
      Together({Shake("zz_grimstatue", 12, 0.8), Scale(beast, 1.1, 0.8)}),
      Together({Move(beast, {-80, 700}, 0.3, Curve::EASE_IN), Scale(beast, 1.6, 0.3), Fade(gloom, 0, 0.5)}),
      Hide(beast)};
}

Step OpenRobe() {
  return Together({Scale("spr_grimstatue_left", {0.08, 1}, 1), Scale("spr_grimstatue_right", {0.08, 1}, 1)});
}

Use LayInHand(const std::string& item) {
  const std::string laid = "spr_grimstatue_" + item;
  return {.item = item,
          .place = "obj_grimstatue_use_hands",
          .needs = "use_secateurs",
          .lies = laid,
          .wrong = {Glimmer("spr_grimstatue_palms")}};
}

Rows GrimStatue() {
  const Condition is_shut = Not({"use_hourglass", "use_wreath"});
  return {
      Use{.item = "secateurs", .play = CutIvy(), .lasting = {Delete(IVY)}, .wrong = {Shake(IVY, 3)}},
      While{"use_secateurs", {Get{"skullring"}, Get{"brokenstatuette"}}},
      InAnyOrder{.rows = {LayInHand("hourglass"), LayInHand("wreath")},
                 .play = {BurnBandage(), ByPhobia(Fear::CREATURES, "insects", LeapFromHood),
                          If("use_wreath", {Say("bbt_vid_grimstatue_scare")}),
                          PlaySound("aud_grimstatue_open"), OpenRobe()},
                 .lasting = {Delete(BANDAGE), OpenRobe()},
                 .then = {Get{"batwing"}, Get{"oliviasphoto"}}},
      Look{{If("use_waterinbucket", {Show("spr_grimstatue_nightfall")})}},
      // The hint rings the hand that is still empty.
      Look{{If("use_hourglass", {Put("obj_grimstatue_use_hands_thing", {.x = 112})})}},
      ThinkOf({"crow"}, Not("see_phonelost")),
      ThinkOf("obj_grimstatue_crow", "grimstatue_other_crow", "see_phonelost"),
      ThinkOf({"robe", "bandage"}, is_shut),
      ThinkOf({"words"}, "use_secateurs"),
      ThinkOf("obj_grimstatue_bandage", "grimstatue_over", {"use_hourglass", "use_wreath"}),
      InVain({"bonefinger", "skullring", "lighter"}, "obj_grimstatue_crow"),
      InVain("lighter", "obj_grimstatue_bandage", "grimstatue_bandage_lighter", is_shut),
      InVain("bonefinger", "obj_grimstatue_use_hands", "grimstatue_fingers", "use_secateurs"),
      InVain("skullring", "obj_grimstatue_use_hands", "grimstatue_ring", "use_secateurs"),
      InVain({"candle", "deathdate", "metalflower"}, "obj_grimstatue_use_hands", "use_secateurs"),
  };
}

// --- The well

constexpr const char* CHAIN = "obj_well_chain";
constexpr const char* BLOCK = "spr_well_block";
constexpr const char* STANDING_BUCKET = "spr_well_bucket";

Step PullBlockOut() { return Together({Move(BLOCK, {-186, 194}, 1.1), Turn(BLOCK, -0.12, 1.1)}); }

Step Wind(double y, double seconds) {
  return Together({Move(CHAIN, {0, y}, seconds), Repeat(3, {Scale("spr_well_crank", {1, -1}, seconds / 6),
                                                            Scale("spr_well_crank", {1, 1}, seconds / 6)})});
}

Steps DrawWater() {
  return {
      PlaySound("aud_well_draw"),
      Move(STANDING_BUCKET, {0, -44}, 0.5),
      Together({Hide(STANDING_BUCKET), Show("spr_well_lowered")}),
      Wind(30, 1.5),
      Together({Hide("spr_well_lowered"), Show("spr_well_waterinbucket"), Show("spr_well_cane"), Wait(0.8)}),
      Wind(-196, 1.8),
      Take("get_cane"),
      Take("get_waterinbucket"),
      Wait(1),
  };
}

Steps BlazeBehindWell() {
  return {Show("obj_well_blaze"), Sway("spr_well_fire1", Track::SCALE, {1.25, 1.5}, {1.14, 1.86}, 0.7),
          Sway("spr_well_fire2", Track::SCALE, {-1.06, 1.5}, {-1.18, 1.14}, 0.5),
          Sway("spr_well_firelight", Track::ALPHA, 0.7, 1, 0.6)};
}

Rows Well() {
  constexpr const char* FIRE = "obj_well_fire";
  return {
      Look{{If(GateBurns(), BlazeBehindWell(), {Hide("obj_well_blaze")})}},
      Look{{If("use_waterinbucket", {Show("spr_well_nightfall")})}},
      WateringCan("obj_well_can"),
      Get{.item = "candle", .event = "get_candle_2l"},
      Use{.item = "skullring",
          .lies = "spr_well_skull",
          .play = {Wait(0.5), PullBlockOut()},
          .lasting = {PullBlockOut()},
          .wrong = {Shake(BLOCK, 3)}},
      While{"use_skullring", {Get{"lighter"}, Get{.item = "statuettepart13", .adds = "statuettepart33"}}},
      InAnyOrder{
          .rows = {Use{.item = "hook",
                       .place = "obj_well_use_chain",
                       .lies = "spr_well_hook",
                       .wrong = {Rock(CHAIN, 0.1)}},
                   Use{.item = "bucket",
                       .place = "obj_well_use_chain",
                       .lies = "spr_well_bucket",
                       .wrong = {Rock(CHAIN, 0.1)}}},
          .play = DrawWater(),
          .lasting = {Delete(STANDING_BUCKET)},
          .then = {Get{.item = "cane", .by_itself = true}, Get{.item = "waterinbucket", .by_itself = true}}},
      ThinkOf({"sign", "crank"}),
      ThinkOf(FIRE, "cemetery_use_waterinbucket", GateBurns()),
      InVain({"lever", "lighter"}, "obj_well_use_chain"),
      InVain({"bonefinger", "secateurs"}, "obj_well_use_skullring"),
      // Whoever means the whole well gets the first answer that is true, and these are about the fire.
      InVain("waterinbucket", FIRE, "well_throw", GateBurns()),
      InVain("bucket", FIRE, "cemetery_bucket", GateBurns()),
      InVain("candle", FIRE, "cemetery_candle", GateBurns()),
      InVain("secateurs", FIRE, "cemetery_secateurs", GateBurns()),
      InVain("lever", FIRE, "cemetery_stick", GateBurns()),
  };
}

// --- The doctor's altar

constexpr const char* GRILLE = "spr_altar2_grille";
constexpr const char* PICTURES = "obj_altar2_taskpanel";

Step PullLever() {
  return InOrder({Show("spr_altar2_lever"), Wait(0.3), Turn("spr_altar2_lever", 1.3, 0.6),
                  Move(GRILLE, {0, -346}, 1.5)});
}

Step OpenAltar() {
  return Together({Fade(PICTURES, 0, 0.3), Move("spr_altar2_left", {-156, 0}, 1.4),
                   Move("spr_altar2_right", {156, 0}, 1.4)});
}

Rows Altar() {
  return {
      Use{.item = "lever",
          .play = {Bring("lever", "spr_altar2_lever"), PullLever()},
          .lasting = {PullLever()},
          .thought = "bbt_altar_use_lever",
          .wrong = {Shake(GRILLE, 2)}},
      Seek{.needs = "use_lever",
           .tasks = {{"watch"}, {"spectacles"}, {"thimble"}, {"pen"}, {"dove"}, {"key"}, {"bell"}},
           .list = {.pictures = true, .fades_in = true},
           .play = {OpenAltar()},
           .lasting = {OpenAltar(), Delete("obj_altar2_hidden")}},
      While{"win_altar2",
            {Get{.item = "statuettepart23", .adds = "statuettepart33"}, Get{"bucket"},
             Use{.item = "angelstatuette",
                 .lies = "spr_altar2_angel",
                 .play = {Fade("spr_altar2_shine", 1, 1.2), Shake("spr_altar2_angel", 2, 0.8)},
                 .lasting = {Show("spr_altar2_shine")},
                 .after = {GoTo("mg_boardgame")},
                 .thought = "bbt_altar_use_angelstatuette",
                 .wrong = {Glimmer("spr_altar2_outline")}}}},
      Look{{If("use_waterinbucket", {Show("spr_altar2_nightfall")})}},
      ThinkOf("obj_altar2_cogs", "altar_use_lever", Not("use_lever")),
      ThinkOf("obj_altar2_cogs", "altar_cogs", "use_lever"),
      ThinkOf("obj_altar2_use_lever", "altar_cogs", "use_lever"),
      ThinkOf("obj_altar2_small_doors", "altar_small_doors", Not("use_lever")),
      ThinkOf("obj_altar2_plate", "altar_plate", Not("use_lever")),
      ThinkOf("obj_altar2_left", "altar_shelves", "win_altar2"),
      ThinkOf("obj_altar2_right", "altar_shelves", "win_altar2"),
      InVain("bonefinger", "zz_altar2", "altar_bonefinger", Not("use_lever")),
      InVain("candle", "zz_altar2", "altar_candle", Not("use_lever")),
      InVain("lighter", "zz_altar2", "altar_lighter", Not("use_lever")),
      InVain("hook", "zz_altar2", "altar_hook", Not("use_lever")),
      InVain("secateurs", "zz_altar2", "altar_secateurs", Not("use_lever")),
      InVain("metalflower", "zz_altar2", "altar_metalflower"),
      InVain("statuettepart33", "obj_altar2_use_angelstatuette", "altar_statuettepart", "win_altar2"),
      InVain("batwing", "obj_altar2_use_angelstatuette", "altar_batwing", "use_angelstatuette", Never()),
  };
}

// --- Jacob and Noah

Steps WatchJacobsCall() {
  const std::string lure = "spr_cemetery_phone_glow", phone = "spr_cemetery_phone_big";
  const std::string face = "spr_cemetery_phone_face";
  return {
      Say("bbt_dlg_friends_3_show_phone"),
      Fade(lure, 1, 0.6),
      WaitForClick("obj_cemetery_phone"),
      PlaySound("aud_clk_dlg_phone_video"),
      Together({Hide(lure), Fade(phone, 1, 0.3), Scale(phone, 1, 0.3),
                Fade("spr_cemetery_phone_gloom", 0.85, 0.3), Wait(0.35)}),
      Repeat(2, {Shake(phone, 4, 0.7), Wait(0.4)}),
      Fade("spr_cemetery_phone_omen", 1, 0.4),
      Wait(3),
      Together({Show(face), Shake(phone, 10, 0.5)}),
      Hide(face),
      Together({Fade(phone, 0, 0.3), Scale(phone, 0.2, 0.3), Fade("spr_cemetery_phone_gloom", 0, 0.3)}),
  };
}

Rows Friends() {
  return {
      Due{.event = "opn_cemetery", .after = {GiveTask("tell_friends"), Say("bbt_first_opn_cemetery")}},
      // Jacob does not hear comfort out: the answers are gone at once.
      Click{
          .event = "dlg_friends3",
          .needs = "opn_cemetery",
          .play = {Converse(
              "friends3", {.figure = "obj_cemetery_friends",
                           .acts = {{"watch_call", WatchJacobsCall()},
                                    {"cut_short", {Put("grd_int_dialog_character_choise", {.scale = 0})}}}})},
          .on_entry = true,
          .free = true},
      Look{{Sway("spr_cemetery_jacob", Track::SCALE_Y, 1, 1.006, 3.4),
            Sway("spr_cemetery_noah", Track::SCALE_Y, 1.006, 1, 2.6),
            Sway("spr_cemetery_phone_glow", Track::SCALE, 0.85, 1.15, 0.7)}},
      Look{{If("opn_nearlake", {Delete("spr_cemetery_noah")})}},
      ThinkOf("obj_cemetery_dlg_friends3", "cemetery_noah", {"see_lightning", Not("opn_nearlake")}),
  };
}

// --- The storm

constexpr const char* FIRE = "obj_cemetery_fire";
constexpr const char* GLARE = "obj_cemetery_glare";
constexpr const char* STEAM = "obj_cemetery_steam";

Step Flicker() {
  return InOrder({Sway("spr_cemetery_fire1", Track::SCALE, {0.66, 0.8}, {0.6, 0.98}, 0.7),
                  Sway("spr_cemetery_fire2", Track::SCALE, {-0.56, 0.8}, {-0.62, 0.6}, 0.5),
                  Sway("spr_cemetery_firelight", Track::ALPHA, 0.7, 1, 0.6)});
}

Steps ThrowWater() {
  const std::string bucket = "spr_cemetery_bucketempty", water = "spr_cemetery_splash";
  return {
      StopSound("aud_fire_rm_cemetery", 2),
      Fade(bucket, 1, 0.2),
      Turn(bucket, -0.4, 0.3),
      Turn(bucket, 1.5, 0.2, Curve::EASE_IN),
      Together({Fade(water, 1, 0.1), Scale(water, 1, 0.3, Curve::EASE_OUT)}),
      Enable(STEAM),
      // It goes down at once, and is a while about going out.
      Together({Fade(water, 0, 0.5), Scale(FIRE, {1, 0.5}, 0.7, Curve::EASE_OUT), Turn(bucket, 0, 0.8),
                Move(bucket, {700, 616}, 0.8)}),
      Together({Fade(FIRE, 0, 1.8), Scale(FIRE, {0.8, 0.15}, 1.8), Fade(GLARE, 0, 1.8)}),
      Together({Fade("spr_cemetery_bough", 0, 0.6), Fade("spr_cemetery_ashes", 1, 0.6), Fade(STEAM, 0, 0.6)}),
  };
}

Rows Storm() {
  const std::string flash = "spr_cemetery_flash";
  constexpr const char* FLAMES = "obj_cemetery_use_waterinbucket";
  return {
      Idle{.least = 14,
           .most = 30,
           .play = {Animate(flash, Track::ALPHA, {{0.06, 1}, {0.14, 0.2}, {0.2, 0.8}, {0.7, 0}}),
                    PlaySound("aud_cemetery_far_thunder")}},
      Due{.event = "see_lightning",
          .needs = "dlg_friends3",
          .play = {PlayFilm("vid_cemetery_lightning", {.voice = "aud_lightning_voc"}),
                   PlaySound("aud_fire_rm_cemetery")},
          .lasting = {Delete("spr_cemetery_jacob"), ChangePicture("spr_cemetery_noah", "noah_afraid"),
                      Show("obj_cemetery_struck"), Enable("obj_cemetery_struck"), Flicker()},
          .after = {GiveTask("out_fire"), Say("bbt_cemetery_see_lightning")}},
      WateringCan("obj_cemetery_can"),
      Use{.item = "waterinbucket",
          .needs = "see_lightning",
          .play = ThrowWater(),
          .lasting = {Delete(FIRE), Delete(GLARE), Delete(STEAM), Delete("spr_cemetery_bough"),
                      Show("spr_cemetery_ashes"), ChangePicture("spr_cemetery_noah", "noah_waiting")}},
      Get{.item = "bucketempty", .needs = "use_waterinbucket", .by_itself = true},
      InVain({"bucket", "candle", "secateurs"}, FLAMES, GateBurns()),
      InVain("lever", FLAMES, "cemetery_stick", GateBurns()),
      InVain("waterinbucket", "gzz_cemetery_well", "well_throw", GateBurns()),
      InVain("bateye", "gzz_cemetery_grimstatue", "grimstatue_bateye"),
      InVain("bucketempty", "gzz_cemetery_well", "cemetery_bucketempty"),
  };
}

}  // namespace

Rows level2::Cemetery() {
  return {
      Friends(),
      Storm(),
      Zone{.name = "grave", .rows = Grave()},
      Zone{.name = "grimstatue", .rows = GrimStatue()},
      Zone{.name = "well", .rows = Well()},
      Zone{.name = "altar2", .rows = Altar()},
      // The mosaic is wanted only when there is no way back here, so its ring is never left lying.
      Due{.needs = {"get_bateye", Not("get_mosaicpart14")}, .play = {Take("get_mosaicpart14")}},
      Look{{If("use_hourglass", {Show("spr_cemetery_hourglass")}),
            If("use_wreath", {Show("spr_cemetery_wreath")})}},
      ThinkOf("gzz_cemetery_altar2", "altar_stopped", {"get_deathdate", "get_lace"}),
      ThinkOf({"beech", "yew"}, "see_lightning"),
      ThinkOf({"wall"}, GateBurns()),
      Remark{.object = "obj_cemetery_digger",
             .when = "see_lightning",
             .play = {If(Any({JacobDied(), NoahDied()}), {Say("bbt_cemetery_digger_stays")},
                         {Say("bbt_cemetery_digger")})}},
      ThinkOf({"chairs", "graves_left", "graves", "lamp", "dome", "hospital"}, "see_lightning"),
      Exit{.to = "mg_boardgame", .needs = "use_angelstatuette"},
      Exit{.to = "rm_nearlake", .needs = "use_waterinbucket", .glows = false},
      Exit{.to = "rm_cafe", .gate = NONE},
  };
}

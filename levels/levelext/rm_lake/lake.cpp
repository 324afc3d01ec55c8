// The lake before dawn. It mirrors a morning that is nowhere above it. Here somebody asks Eve what she asks everybody, and
// under seven stones lies the daylight that she once shut away.
#include <memory>

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/content/seek.h"
#include "game/interface/inventory/pickup.h"
#include "game/level.h"
#include "game/player/answers.h"
#include "levels/levelext/levelext.h"

namespace {

// --- The sheep that people count

constexpr const char *CAT = "spr_skullscollection_cat", *CAT_ASLEEP = "spr_skullscollection_cat_asleep";

// It has sat there wide awake, for as long as the count was wrong.
Step CatLiesDown() {
  return InOrder({Move(CAT, {120, 140}, 0.7), Together({Fade(CAT, 0, 0.12), Fade(CAT_ASLEEP, 1, 0.12)})});
}

Rows SkullsCollection() {
  const std::string skull = "spr_skullscollection_animalskull";
  return {
      // A click on the stone round the shelves shuts it, too.
      Visit{.shown = {Put("zz_skullscollection", {.area = Rect{-256, -256, 512, 512}})}},
      Get{"stonetotem"},
      Look{{Sway(CAT_ASLEEP, Track::SCALE, {1, 1}, {1.01, 1.03}, 1.7)}},
      Use{.item = "animalskull",
          .lies = skull,
          // It has been sitting on the ball.
          .play = {Wait(0.5), Rock(CAT, 0.06), Show("spr_skullscollection_glowingball"), CatLiesDown()},
          .lasting = {CatLiesDown()},
          .wrong = {Rock(CAT, 0.05)}},
      Get{.item = "glowingball", .needs = "use_animalskull"},
      Remark{.object = "obj_skullscollection_cat",
             .when = Not("use_animalskull"),
             .play = {Say("bbt_skullscollection_cat"), Rock(CAT, 0.05)}},
      ThinkOf({"cat_asleep"}, "use_animalskull"),
      ThinkOf({"sheep"}),
      While{Not("use_animalskull"),
            {InVain("stonetotem", "obj_skullscollection_use_animalskull", "skullscollection_try_stonetotem"),
             InVain("offering", "obj_skullscollection_cat", "skullscollection_try_offering"),
             InVain("plantpoison", "obj_skullscollection_cat", "skullscollection_try_plantpoison"),
             InVain("stonetotem", "obj_skullscollection_cat", "skullscollection_try_stonetotem"),
             InVain("domesticationscroll", "obj_skullscollection_cat",
                    "skullscollection_try_domesticationscroll")}},
  };
}

// --- The plant with the night cap

constexpr const char *PLANT = "obj_predatoryplants_plant", *JAW = "obj_predatoryplants_jaw";
constexpr const char* HEAD = "spr_predatoryplants_head";

Step PlantNodsOff() {
  return InOrder({Together({Move(PLANT, {110, 34}, 1.3), Turn(PLANT, -0.1, 1.3)}),
                  ChangePicture(HEAD, "zz_predatoryplants/head-asleep"),
                  Together({Turn(JAW, -0.62, 0.8), Turn(HEAD, 0.5, 0.8)})});
}

Step PlantSnaps() {
  return InOrder({Together({Turn(JAW, -0.3, 0.2), Turn(HEAD, 0.2, 0.2)}),
                  Together({Turn(JAW, 0, 0.08, Curve::EASE_IN), Turn(HEAD, 0, 0.08, Curve::EASE_IN)}),
                  Shake(PLANT, 3, 0.2)});
}

Rows PredatoryPlants() {
  const std::string bottle = "spr_predatoryplants_plantpoison";
  return {
      Get{"ancientstaff"},
      Idle{.least = 4, .most = 9, .when = Not("use_plantpoison"), .play = {PlantSnaps()}},
      Look{{If("use_plantpoison", {Sway(PLANT, Track::SCALE, {1, 1}, {1.01, 1.025}, 1.8)})}},
      Use{.item = "plantpoison",
          .play = {PutDown("plantpoison", bottle), Turn(bottle, 1.9, 0.5), Wait(0.7), Fade(bottle, 0, 0.3),
                   PlantNodsOff()},
          .lasting = {PlantNodsOff()},
          .wrong = {PlantSnaps()}},
      Get{.item = "animalskull", .needs = "use_plantpoison"},
      InVain("stonetotem", "obj_predatoryplants_use_plantpoison", "predatoryplants_try_stonetotem"),
      InVain("offering", "obj_predatoryplants_use_plantpoison", "predatoryplants_try_offering"),
      InVain("pickax", "obj_predatoryplants_use_plantpoison", "predatoryplants_try_pickax"),
      InVain("domesticationscroll", "obj_predatoryplants_use_plantpoison",
             "predatoryplants_try_domesticationscroll"),
  };
}

// --- The well

constexpr const char *PICKAXE = "spr_blockedwell_pickax", *LIST = "obj_blockedwell_taskpanel";
constexpr const char *STONES = "obj_blockedwell_stones", *CRUMBS = "spr_blockedwell_crumbs";
constexpr const char* SCROLL = "spr_blockedwell_domesticationscroll";
constexpr const char* OPEN_SCROLL = "anm_blockedwell_func_clk_openingscroll";

Step Unroll() {
  return InOrder({Show(OPEN_SCROLL), Together({Fade(SCROLL, 0, 0.5), Scale(OPEN_SCROLL, {1, 1}, 0.5)})});
}
Step RollUp() { return InOrder({Hide(OPEN_SCROLL), Fade(SCROLL, 1, 0.2)}); }

// The pickaxe comes down on a day's stone. Nothing else can be done meanwhile.
Step Break(const std::string& day) {
  return Await([stone = "spr_blockedwell_" + day](Level& level, Action done) {
    const Object& it = level.scene.Get(stone);
    const Vec at = {it.x, it.y}, hand = {at.x - 96, at.y - 30};
    level.stage.Play(
        {Together({Move(PICKAXE, hand, 0.1), Turn(PICKAXE, -0.7, 0.1)}),
         Turn(PICKAXE, 0.45, 0.1, Curve::EASE_IN), Put(CRUMBS, {.x = at.x, .y = at.y, .scale = 0.5}),
         Show(CRUMBS), Fade(stone, 0, 0.06), Together({Scale(CRUMBS, 1.1, 0.49), Turn(PICKAXE, -0.2, 0.49)})},
        std::move(done));
  });
}

// Nothing is left of the stone itself, so its picture in the list glitters.
Step GlitterInList(const std::string& day) {
  return Do([picture = "spr_blockedwell_taskpanel_" + day](Level& level) {
    const std::string copy = "_found";
    level.scene.Clone(picture, copy, LIST);
    level.scene.Set(picture + copy, {.alp = 1});
    PickUp(level, picture + copy, 1, [&level] { level.stage.PlayBeside({PlaySound("aud_holist_sfx")}); });
  });
}

Seek Stones() {
  Seek seek{.needs = "use_pickax",
            .list = {.pictures = true},
            .play = {Together({Fade(LIST, 0, 1), Scale(STONES, {0.8, 0.7}, 1, Curve::EASE_IN),
                               Fade(STONES, 0, 1), Fade(PICKAXE, 0, 1)})},
            .lasting = {Delete(LIST), Delete(STONES), Delete(PICKAXE)}};
  for (const char* day : {"moon", "fish", "loaf", "hat", "boat", "broom", "sun"}) {
    seek.tasks.push_back(
        {.name = day,
         .before = {PlaySound("aud_clk_pickaxe_lakeext"), Break(day)},
         .play = {Meanwhile({Fade(CRUMBS, 0, 0.3)}), PlaySound("aud_hide_sfx"), GlitterInList(day)}});
  }
  return seek;
}

Step DayComesUp() {
  return InOrder({FallSilent(), PlayFilm("vid_lake_comeback3", {.sounds = {"levelext/aud_lake_comeback3"}}),
                  GoTo("rm_roundroom")});
}

Rows BlockedWell() {
  constexpr const char *CROOK = "spr_blockedwell_defensivestaff", *DAYLIGHT = "spr_blockedwell_daylight";
  return {
      Click{.event = "clk_openingscroll",
            .object = SCROLL,
            .play = {Unroll()},
            .lasting = {Unroll()},
            .after = {Meanwhile({Wait(0.3), Say("bbt_blockedwell_clk_scroll")})}},
      Get{.item = "domesticationscroll",
          .object = "obj_blockedwell_scroll",
          .area = OPEN_SCROLL,
          .needs = "clk_openingscroll",
          .play = {RollUp()},
          .free = true},
      // It is laid down without a sound. Whoever has just knocked on the stones hears no more of that.
      Use{.item = "pickax",
          .play = {StopSound("aud_hh_use_pickax_lake"), Show(PICKAXE)},
          .lasting = {Show(PICKAXE)},
          .wrong = {Shake(STONES, 2)}},
      Stones(),
      // Its list comes when the close-up stands, and goes before it.
      Visit{.ends = {Fade(LIST, 0, 0.1)}},
      Due{.needs = {"use_pickax", Not("win_blockedwell")}, .play = {Meanwhile({Fade(LIST, 1, 0.2)})}},
      InVain("woodenhandle", "obj_blockedwell_use_pickax", "blockedwell_try_woodenhandle"),
      While{"win_blockedwell",
            {Get{"plantpoison"}, Get{.item = "animalfang33", .adds = "animalfang33"},
             Use{.item = "defensivestaff",
                 .play = {PutDown("defensivestaff", CROOK),
                          Together(
                              {Move(CROOK, {-44, 40}, 1.4), Scale(CROOK, 0.5, 1.4), Fade(DAYLIGHT, 1, 1.6)}),
                          Wait(0.4)},
                 .lasting = {Show(DAYLIGHT)},
                 // It does not wait until the well is out of sight.
                 .after = {Meanwhile({CloseZone()}), Begin("see_comeback3")}}}},
  };
}

// --- The third guest asks

constexpr const char *TRAVELLER = "anm_lake_static_anim_traveler", *MIRRORED = "spr_lake_traveler_mirrored";
constexpr const char* GATES = "obj_lake_gates";  // with their sparkles

// Nothing else draws the eye while he is there.
Step ClearTheView() { return InOrder({HideHud(), Hide(GATES)}); }

Step Pose(const std::string& picture) {
  return InOrder({ChangePicture(TRAVELLER, picture), ChangePicture(MIRRORED, picture)});
}

// Two steps towards the shore, and he is gone. In the water, where it is day, he can be seen a little longer.
Steps WalkOff() {
  constexpr double SECONDS = 0.7;
  const auto step = [](Name pose, double x, double there) {
    return InOrder({Pose(std::string(pose)), Together({Move(TRAVELLER, {x, 494}, SECONDS, Curve::LINEAR),
                                                       Move(MIRRORED, {x, 500}, SECONDS, Curve::LINEAR),
                                                       Fade(TRAVELLER, there, SECONDS)})});
  };
  return {Wait(0.2), step("traveller-walks", 424, 1), step("traveller-steps", 410, 0.6),
          step("traveller-walks", 398, 0), Fade(MIRRORED, 0, 1.1)};
}

Due Question() {
  const std::string figure(TRAVELLER);
  // What she said counts only when he has gone, and he goes when the answers have.
  const auto answer = std::make_shared<int>();
  const auto give = [answer](int number) -> Steps {
    return {Do([=](Level&) { *answer = number; }), Wait(0.35)};
  };
  return {
      .event = "choice4_4",
      .needs = "opn_lake",
      .play = {ClearTheView(), PlaySound("aud_traveler_lake_start"), Wait(3.2), Pose("traveller"), Wait(1.4),
               Meanwhile({Fade(MIRRORED, 0, 0.3)}),
               Converse("traveler3", {.event = NONE,
                                      .figure = figure,
                                      .acts = {{"fear", give(1)}, {"send_away", give(2)}, {"ask", give(3)}},
                                      .gives = {Show(GATES), PlaySound("aud_traveler_lake_end"),
                                                Fade(MIRRORED, 0.85, 0.3)}}),
               InOrder(WalkOff()), ShowHud(),
               Do([answer](Level& level) { SaveAnswer(level.progress, "choice4_4", *answer); })},
      .lasting = {Delete(TRAVELLER), Delete(MIRRORED)}};
}

// --- The water, where it is morning

// The ferry comes in as the night goes on.
Look Ferry() {
  constexpr const char* FERRY = "spr_lake_ferry";
  return Look{{If("win_blockedwell", {Put(FERRY, {.x = 532})},
                  {If("get_woodenhandle", {Put(FERRY, {.x = 506})}, {Put(FERRY, {.x = 476})})})}};
}

Look Glitter() {
  constexpr double WHOLE_TURN = 6.2832;
  return Look{{Sway("spr_lake_ferry", Track::ANGLE, -0.015, 0.015, 2.6),
               Sway("spr_lake_glitter1", Track::ALPHA, 0.1, 0.9, 1.7),
               Sway("spr_lake_glitter2", Track::ALPHA, 0.9, 0.1, 2.3),
               Loop("obj_lake_orbit1", Track::ANGLE, {{0, 0}, {3.6, WHOLE_TURN}}),
               Loop("obj_lake_orbit2", Track::ANGLE, {{0, WHOLE_TURN}, {4.7, 0}}),
               Sway("spr_lake_moth1", Track::SCALE, Vec{0.6, 0.6}, Vec{0.24, 0.6}, 0.16),
               Sway("spr_lake_moth2", Track::SCALE, Vec{0.6, 0.6}, Vec{0.24, 0.6}, 0.18)}};
}

}  // namespace

Rows levelext::Lake() {
  const std::string pickaxe = "obj_lake_pickax", iron = "spr_lake_pickhead";
  return {
      Ferry(),
      Glitter(),
      ThinkOf({"sleeper"}),
      Remark{.object = "obj_lake_ferry",
             .play = {If("get_woodenhandle", {Say("bbt_lake_ferry")}, {Say("bbt_lake_ferry_far")})}},
      ThinkOf({"lamp", "slippers", "town", "sun", "lily", "sky"}),
      ThinkOf({"spit"}, "choice4_4"),
      Due{.event = "opn_lake", .after = {ClearTheView(), Meanwhile({Wait(1), Say("bbt_voice_traveller")})}},
      Question(),
      Exit{.to = "rm_mysteriousforest", .until = "see_comeback3"},
      // The cupboard has an outline of its own.
      Zone{.name = "skullscollection", .frame = FrameMode::NOT_FRAME, .rows = SkullsCollection()},
      Zone{.name = "blockedwell", .rows = BlockedWell()},
      Look{{If("use_defensivestaff", {Show("spr_lake_daylight")})}},
      Zone{.name = "predatoryplants", .rows = PredatoryPlants()},
      Use{.item = "woodenhandle",
          .play = {PutDown("woodenhandle", "spr_lake_handle"), Fade(pickaxe, 1, 0.3)},
          .lasting = {Delete("spr_lake_handle"), Delete(iron)},
          .wrong = {Rock(iron, 0.08)}},
      Get{.item = "pickax", .object = pickaxe, .needs = "use_woodenhandle"},
      ThinkOf("obj_lake_use_woodenhandle", "lake_stump", "get_pickax"),
      // It begins behind the close-up, and by itself only for whoever left the game meanwhile.
      Due{.event = "see_comeback3", .needs = "use_defensivestaff", .play = {DayComesUp()}},
      Exit{.to = "rm_roundroom", .needs = "see_comeback3", .gate = NONE},
  };
}

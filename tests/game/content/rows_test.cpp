// The rules of the rows that a walk through the sample level cannot see. They borrow its objects.
#include "game/content/rows.h"

#include <gmock/gmock.h>

#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/planned_module.h"
#include "game/interface/controls/cursors.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "tests/players/player.h"
#include "tests/playing.h"
#include "tests/sample/sample.h"

namespace {

constexpr const char *DOOR = "obj_kitchen_use_key", *ROPE = "obj_kitchen_use_knife";

class RowsTest : public Playing {
 protected:
  // The kitchen with other rows, and their events.
  void Start(Rows (*kitchen)(), const std::string& events, Rows (*items)() = SampleItems) {
    LevelPlan plan = SampleLevel();
    plan.modules.front() = Plan("rm_kitchen", kitchen);
    plan.combination = Plan("sample_inv", items);
    plan.progress = Story("opn_kitchen " + events);
    driver.levels = {plan};
    Open();
    Do("read");
  }
  void Open() {
    ASSERT_EQ(driver.Run("start --edition " + edition + " --profiles " + folder.path() + " sample"), "ok");
  }
  void Reload() {
    driver.Run("close");
    Open();
    Do("read");
  }
  void Drop(const std::string& item, const std::string& place) { Do("drag inv_" + item + " " + place); }
  std::string Thought() { return driver.ShowsThought() ? Do("get txt_int_blackbartext text") : ""; }

  std::string edition = "standard";
};

Row Gift(const std::string& item) { return Get{.item = item, .by_itself = true}; }

Rows RestlessLadder() {
  const std::string ladder = "spr_kitchen_ladder";
  return {
      Idle{.least = 0.3, .most = 0.3, .when = Not("clk_rope"), .play = {Turn(ladder, 0, 0.1)}},
      Click{.event = "clk_rope", .object = ROPE, .play = {Turn(ladder, 1, 0.1), Wait(1)}},
  };
}

TEST_F(RowsTest, NothingMovesByItselfWhilePlaysWhatEndsThat) {
  Start(RestlessLadder, "clk_rope");
  Do({"wait 1", "click " + std::string(ROPE), "wait 1"});
  EXPECT_EQ(level().scene.Get("spr_kitchen_ladder").ang, 1);
}

Rows TwoDues() {
  return {
      Zone{.name = "cupboard", .until = Never(), .rows = {Get{"candle"}}},
      Due{.event = "see_first",
          .needs = "get_candle",
          .play = {Wait(2)},
          .lasting = {Show("spr_kitchen_ladder")}},
      Due{.event = "see_second", .needs = "get_candle", .play = {Wait(2)}},
  };
}

TEST_F(RowsTest, WhatIsDueWaitsUntilItsPlaceIsUncoveredPlaysInOrderAndBeginsAgain) {
  Start(TwoDues, "get_candle see_first see_second");
  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_candle");
  Do("wait 5");
  Do("click obj_int_button_map_button");  // closes the zone
  Do("wait 5");
  ASSERT_EQ(Do("zones") + Do("windows"), "int_map");
  EXPECT_FALSE(IsDone("see_first"));

  driver.Run("click obj_map_btn_close");
  driver.Run("wait 1.5");
  driver.Run("close");
  Open();
  driver.Run("wait 1.8");
  EXPECT_FALSE(IsDone("see_first"));
  EXPECT_EQ(driver.Run("get spr_kitchen_ladder alp"), "ok 0.0");
  driver.Run("wait 1.5");
  EXPECT_TRUE(IsDone("see_first"));
  EXPECT_FALSE(IsDone("see_second"));
  Reload();
  EXPECT_TRUE(IsDone("see_second"));
  EXPECT_EQ(Do("get spr_kitchen_ladder alp"), "1.0");
}

Rows Fault() {
  const Step fails = Do([](Level&) { throw std::runtime_error("no such thing"); });
  return {Click{.event = "clk_ladder", .object = ROPE, .play = {Wait(0.5), fails, Wait(1)}},
          Click{.event = "clk_door", .object = DOOR}};
}

std::vector<std::string> said;

Rows FirstImpressions() {
  const auto remember = [](const std::string& what) { return Do([what](Level&) { said.push_back(what); }); };
  return {Due{.play = {remember("visit")}}, Due{.once = Once{}, .play = {remember("start")}},
          Due{.once = Once{"opn_kitchen", "seen"}, .play = {remember("ever")}}};
}

TEST_F(RowsTest, AFirstImpressionComesOnce) {
  said.clear();
  Start(FirstImpressions, "");
  Do("goto rm_trail");
  Do("goto rm_kitchen");
  EXPECT_THAT(std::exchange(said, {}), testing::ElementsAre("visit", "start", "ever", "visit"));
  Reload();
  EXPECT_THAT(said, testing::ElementsAre("visit", "start"));
}

TEST_F(RowsTest, WhoeverRunsIntoAFaultPlaysOn) {
  Start(Fault, "clk_ladder clk_door");
  driver.Run(std::string("click ") + ROPE);
  EXPECT_EQ(driver.Run("wait 1"), "error: a handler has failed: no such thing");
  EXPECT_FALSE(IsDone("clk_ladder"));
  Do(std::string("click ") + DOOR);
  EXPECT_TRUE(IsDone("clk_door"));
}

Rows SharedPlace() {
  return {Gift("key"), Gift("knife"), Use{.item = "key", .place = DOOR, .thought = "bbt_kitchen_first"},
          Use{.item = "knife", .place = DOOR, .thought = "bbt_kitchen_ladder"}};
}

TEST_F(RowsTest, TwoUsesShareAPlaceInAnyOrderAndItsThoughtIsOfWhatIsLeft) {
  Start(SharedPlace, "get_key get_knife use_key use_knife");
  Do(std::string("click ") + DOOR);
  EXPECT_EQ(Thought(), "bbt_kitchen_first");
  Drop("knife", DOOR);
  EXPECT_EQ(Do("inventory"), "key");
  EXPECT_TRUE(driver.CanPress(DOOR));
  Drop("key", DOOR);
  EXPECT_TRUE(IsDone("use_key") && IsDone("use_knife"));
  EXPECT_FALSE(driver.CanPress(DOOR));
}

Rows Pieces() {
  return {Get{.item = "bit", .object = "spr_kitchen_knife", .adds = "key"},
          Get{.item = "bow", .object = "spr_kitchen_farmer", .adds = "key"}, Use{"key"}};
}

TEST_F(RowsTest, AnItemInPiecesCountsThemAndServesOnlyWhole) {
  Start(Pieces, "get_bit get_bow use_key");
  Do("click spr_kitchen_farmer");
  Reload();
  EXPECT_EQ(Do("get txt_key_count says"), "1");
  Drop("key", DOOR);
  EXPECT_FALSE(IsDone("use_key"));
  Do("click spr_kitchen_knife");
  EXPECT_EQ(Do("inventory"), "key");
  EXPECT_EQ(Do("get txt_key_count says"), "2");
  Drop("key", DOOR);
  Reload();
  EXPECT_TRUE(IsDone("use_key"));
  EXPECT_EQ(Do("inventory"), "");
}

Rows TwoUses() {
  return {Gift("knife"), Use{.item = "knife", .event = "use_rope", .place = ROPE, .play = {Wait(2)}},
          Use{.item = "knife", .event = "use_door", .place = DOOR}};
}

TEST_F(RowsTest, AnItemIsTakenByAPlaceThatItOnlyTouches) {
  Start(TwoUses, "get_knife use_rope use_door");
  const Vec rope = *driver.engine().input.PointOn(ROPE);
  for (const auto& [aside, is_done] : {std::pair{200, false}, {90, true}}) {
    Drop("knife", std::to_string(rope.x + aside) + " " + std::to_string(rope.y));
    EXPECT_EQ(IsDone("use_rope"), is_done) << aside;
  }
}

Rows BelowTheRope() {
  return {Gift("knife"), Use{.item = "knife", .event = "use_rope", .place = ROPE, .play = {Wait(2)}},
          InVain("knife", "gho_kitchen_attic", "kitchen_ladder", Not("see_light"))};
}

TEST_F(RowsTest, ADropOnAThingThatAnswersIsNotMeantForItsNeighbour) {
  Start(BelowTheRope, "get_knife use_rope see_light");
  const std::string below = "816 330";
  Drop("knife", below);
  EXPECT_EQ(Thought(), "bbt_kitchen_ladder");
  EXPECT_FALSE(IsDone("use_rope"));
  Do("give see_light");
  Drop("knife", below);
  EXPECT_TRUE(IsDone("use_rope"));
}

Rows AnswersAnywhere() {
  return {Gift("knife"), Zone{.name = "cupboard",
                              .rows = {Use{.item = "knife", .place = "spr_cupboard_candle"},
                                       InVain("knife", "zz_cupboard", "kitchen_ladder")}}};
}

TEST_F(RowsTest, InACloseUpAnItemIsAlsoTakenBesideItsPlace) {
  Start(AnswersAnywhere, "get_knife use_knife");
  Do("click gzz_kitchen_cupboard");
  const Vec candle = *driver.engine().input.PointOn("spr_cupboard_candle");
  for (const auto& [aside, is_done] : {std::pair{240, false}, {120, true}}) {
    Drop("knife", std::to_string(candle.x + aside) + " " + std::to_string(candle.y));
    EXPECT_EQ(IsDone("use_knife"), is_done) << aside;
    EXPECT_EQ(Thought(), is_done ? "" : "bbt_kitchen_ladder") << aside;
  }
}

TEST_F(RowsTest, AnItemIsSpentWithItsLastUseWhicheverThatIs) {
  Start(TwoUses, "get_knife use_rope use_door");
  Drop("knife", DOOR);
  Reload();
  EXPECT_EQ(Do("inventory"), "knife");
  driver.Run(std::string("drag inv_knife ") + ROPE);
  driver.Run("wait 1");
  EXPECT_EQ(driver.Run("inventory"), "ok");
  Reload();
  Drop("knife", ROPE);
  Reload();
  EXPECT_EQ(Do("inventory"), "");
}

Rows Locked() {
  return {Gift("key"), Gift("knife"),
          InAnyOrder{.rows = {Use{.item = "key", .play = {Wait(1)}}, Use{.item = "knife", .play = {Wait(1)}}},
                     .play = {Wait(2)},
                     .lasting = {Show("spr_kitchen_ladder")},
                     .then = {Exit{"rm_trail"}}}};
}

TEST_F(RowsTest, TheLastOfSeveralStepsSetsSomethingOffThatIsPartOfIt) {
  Start(Locked, "get_key get_knife use_key use_knife opn_trail see_light");
  Drop("knife", ROPE);
  EXPECT_EQ(Do("get spr_kitchen_ladder alp"), "0.0");

  driver.Run(std::string("drag inv_key ") + DOOR);
  driver.Run("wait 2.5");
  Reload();
  EXPECT_EQ(Do("inventory"), "key");
  EXPECT_FALSE(driver.CanPress("grm_kitchen_trail"));

  Drop("key", DOOR);
  Reload();
  EXPECT_EQ(Do("get spr_kitchen_ladder alp"), "1.0");
  EXPECT_TRUE(driver.CanPress("grm_kitchen_trail"));
}

Rows Unframed() {
  return {Gift("key"), Zone{.name = "cupboard",
                            .frame = FrameMode::NOT_FRAME,
                            .rows = {Use{.item = "key", .place = "spr_cupboard_candle"}}}};
}

TEST_F(RowsTest, AZoneHasItsOwnFrameHoweverItIsOpened) {
  Start(Unframed, "get_key use_key");
  for (const char* opens :
       {"click gzz_kitchen_cupboard", "drag inv_key gzz_kitchen_cupboard", "goto zz_cupboard"}) {
    Do(opens);
    EXPECT_EQ(Do("get grd_int_frame_subroom_zz_cupboard visible"), "false") << opens;
    EXPECT_EQ(Do("get pnt_int_frame_subroom_rgt_top_zz_cupboard x"), "168.0") << opens;
    Do("click obj_int_frame_subroom_button_zz_cupboard");
  }
}

Rows TooEarly() {
  return {
      Gift("key"),
      Gift("matches"),
      Get{"knife"},
      Zone{.name = "cupboard",
           .needs = "get_knife",
           .rows = {Use{.item = "key", .place = "spr_cupboard_candle", .keeps = Always()},
                    Use{.item = "candle",
                        .place = "spr_cupboard_letter",
                        .needs = "use_key",
                        .enters = Always()}}},
      Gift("candle"),
      Use{.item = "matches", .event = "use_rope", .place = ROPE, .needs = "get_knife"},
      Use{.item = "matches",
          .event = "use_lock",
          .place = DOOR,
          .needs = "use_rope",
          .too_early = {Refuse("bbt_kitchen_ladder")}},
      Use{.item = "matches", .event = "use_hinge", .place = DOOR, .needs = "get_knife"},
  };
}

TEST_F(RowsTest, ADropCountsOnlyWhereTheGateIsOpenAndTheNeedsAreMet) {
  Start(TooEarly, "get_key get_matches get_knife use_key use_rope use_lock use_hinge get_candle use_candle");
  Drop("key", "gzz_kitchen_cupboard");
  EXPECT_EQ(Do("zones"), "");
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));
  Drop("key", ROPE);
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));
  Drop("matches", ROPE);
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));
  Drop("matches", DOOR);
  EXPECT_EQ(Thought(), "bbt_kitchen_ladder");
  EXPECT_FALSE(IsDone("use_rope") || IsDone("use_lock") || IsDone("use_hinge"));

  Do("click spr_kitchen_knife");
  Drop("matches", DOOR);
  EXPECT_TRUE(IsDone("use_hinge")) << "the use above it, which comes too early, has swallowed the drop";
  Drop("candle", "gzz_kitchen_cupboard");
  EXPECT_EQ(Do("zones"), "zz_cupboard");
  Do("click obj_int_frame_subroom_button_zz_cupboard");
  Drop("key", "gzz_kitchen_cupboard");
  EXPECT_EQ(Do("zones"), "zz_cupboard");
  EXPECT_FALSE(IsDone("use_key"));
  Drop("key", "spr_cupboard_candle");
  Do("click obj_int_frame_subroom_button_zz_cupboard");
  Drop("key", "gzz_kitchen_cupboard");
  EXPECT_EQ(Do("zones"), "zz_cupboard") << "it has been of use there, but is still in the bar";
}

Rows Lacking() {
  return {Gift("key"),
          Gift("candle"),
          Gift("knife"),
          Gift("matches"),
          Use{.item = "key", .place = ROPE},
          Use{.item = "candle", .place = ROPE},
          InVain("knife", ROPE, "kitchen_ladder"),
          InVain("matches", ROPE, "kitchen_first", {"use_key", "use_candle"})};
}

TEST_F(RowsTest, AnAnswerEndsWithTheLastUseOfItsPlaceUnlessItSpeaksOfIt) {
  Start(Lacking, "get_key get_candle get_knife get_matches use_key use_candle");
  driver.Run(std::string("drag inv_knife ") + ROPE);
  EXPECT_TRUE(driver.engine().sound.IsPlaying("assets/levels/common/audio/aud_wrongapply3"));
  Drop("key", ROPE);
  Drop("knife", ROPE);
  EXPECT_EQ(Thought(), "bbt_kitchen_ladder");
  Drop("matches", ROPE);
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));

  Drop("candle", ROPE);
  Drop("knife", ROPE);
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));
  Drop("matches", ROPE);
  EXPECT_EQ(Thought(), "bbt_kitchen_first");
}

Rows OneThing() { return {Zone{.name = "cupboard", .rows = {Get{"candle"}}}}; }

TEST_F(RowsTest, ABackKeyForACloseUpThatHasJustShutByItselfOpensNothing) {
  Start(OneThing, "get_candle");
  Do("click gzz_kitchen_cupboard");
  Ask("click spr_cupboard_candle");
  for (const char* opened : {"", "int_window"}) {
    Ask("wait 0.8");
    Ask("key escape");
    EXPECT_EQ(Ask("zones") + Ask("windows"), opened);
  }
}

Rows LetterThatGoes() {
  return {
      Zone{.name = "cupboard",
           .until = Never(),
           .rows = {Note{.name = "letter",
                         .event = "clk_letter",
                         .play = {AtLeisure({Wait(1)})},
                         .lasting = {Delete("spr_cupboard_letter"), Delete("spr_cupboard_letter_big")}}}}};
}

TEST_F(RowsTest, ALetterThatIsAboutToGoIsNotOpenedAgain) {
  Start(LetterThatGoes, "clk_letter");
  Do({"click gzz_kitchen_cupboard", "click spr_cupboard_letter"});
  Ask("click spr_cupboard_letter_big");
  Ask("wait 0.8");
  Do("click spr_cupboard_letter");
  EXPECT_TRUE(IsDone("clk_letter"));
  EXPECT_TRUE(level().notes.NoteIsClose());
}

Rows TwoResults() {
  return {Panel{.item = "oldlantern",
                .rows = {Use{"candle"}, Get{.item = "lantern", .play = {Wait(0.3)}},
                         Get{.item = "matches", .object = "spr_oldlantern_flame"}}}};
}

// Closing takes the second only when the first was taken by hand.
Rows OneByHand() {
  return {
      Panel{.item = "oldlantern",
            .rows = {Use{"candle"}, Get{.item = "lantern", .at_closing = Never()},
                     Get{.item = "matches", .object = "spr_oldlantern_flame", .at_closing = "get_lantern"}}}};
}

TEST_F(RowsTest, ClosingAPanelTakesWhatLiesReadyInIt) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"), Gift("candle")};
      },
      "get_oldlantern get_candle use_candle get_lantern get_matches", TwoResults);
  Do("click inv_oldlantern");
  Do("click spr_int_deploy_inv_close");
  EXPECT_EQ(Do("inventory"), "oldlantern candle");
  Do("click inv_oldlantern");
  Drop("candle", "obj_oldlantern_use_candle");
  Reload();
  Do("click inv_oldlantern");
  Do("key escape");
  EXPECT_EQ(Do("inventory"), "matches lantern");  // the lantern takes its time
}

TEST_F(RowsTest, APanelShutsTheCloseUps) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"),
                Zone{.name = "cupboard", .until = Never(), .rows = {Get{"candle"}, Get{"matches"}}}};
      },
      "get_oldlantern get_candle get_matches use_candle use_matches get_lantern");
  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_candle");
  Do("click inv_oldlantern");
  EXPECT_EQ(Do("zones"), "");
  Do("click spr_int_deploy_inv_close");
  EXPECT_EQ(Do("zones"), "");
}

TEST_F(RowsTest, AHintShutsThePanelThatLiesOverWhatPlaysByItself) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"), Gift("candle"), Due{.event = "see_first", .needs = "use_candle"}};
      },
      "get_oldlantern get_candle use_candle see_first use_matches get_lantern");
  Do("click inv_oldlantern");
  Drop("candle", "obj_oldlantern_use_candle");
  EXPECT_FALSE(IsDone("see_first"));
  Do("hint");
  EXPECT_TRUE(IsDone("see_first"));
}

TEST_F(RowsTest, AnItemIsHeardWhileItsPanelIsOpen) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"), Gift("candle"), Gift("matches")};
      },
      "get_oldlantern get_candle get_matches use_candle use_matches get_lantern");
  const auto burns = [this] {
    return driver.engine().sound.IsPlaying("assets/levels/common/audio/sample/aud_oldlantern_env");
  };
  Do("click inv_oldlantern");
  Drop("candle", "obj_oldlantern_use_candle");
  EXPECT_FALSE(burns());
  Drop("matches", "obj_oldlantern_use_matches");
  EXPECT_TRUE(burns());
  Do("click spr_int_deploy_inv_close");
  EXPECT_FALSE(burns());
}

TEST_F(RowsTest, APartThatIsUsedBelowAnOpenNotePutsThatAway) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"), Gift("candle")};
      },
      "get_oldlantern get_candle use_candle use_matches get_lantern");
  Do("click inv_oldlantern");
  Do("click spr_oldlantern_label");
  Drop("candle", "obj_oldlantern_use_candle");
  EXPECT_TRUE(IsDone("use_candle"));
  EXPECT_EQ(Do("get spr_oldlantern_label_big alp"), "0.0");
}

TEST_F(RowsTest, ClosingAPanelLeavesWhatTheRowWantsTakenByHand) {
  Start(
      []() -> Rows {
        return {Gift("oldlantern"), Gift("candle")};
      },
      "get_oldlantern get_candle use_candle get_lantern get_matches", OneByHand);
  Do("click inv_oldlantern");
  Drop("candle", "obj_oldlantern_use_candle");
  Do("click spr_int_deploy_inv_close");
  EXPECT_EQ(Do("inventory"), "oldlantern");
  Do("click inv_oldlantern");
  Do("click spr_oldlantern_lantern");
  Do("click spr_int_deploy_inv_close");
  EXPECT_EQ(Do("inventory"), "lantern matches");
}

TEST_F(RowsTest, ANoteWithAnEventCountsOnceItIsClosedAndKeepsItsZoneOpen) {
  Start(
      []() -> Rows {
        return {Zone{.name = "cupboard", .rows = {Get{"candle"}, Note{"letter", "clk_letter"}}}};
      },
      "get_candle clk_letter");
  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_candle");
  Do("click spr_cupboard_letter");
  Reload();
  EXPECT_FALSE(IsDone("clk_letter"));
  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_letter");
  Do("click spr_cupboard_letter_big");
  EXPECT_TRUE(IsDone("clk_letter"));
  EXPECT_EQ(Do("zones"), "");
  Do("click gzz_kitchen_cupboard");  // all is done there, so it is only thought of
  EXPECT_EQ(Do("zones") + Thought(), "bbt_cupboard_over");
}

Rows Costly() {
  return {Click{.event = "clk_farmer", .object = "spr_kitchen_farmer", .play = {Wait(2)}},
          Zone{.name = "cupboard", .rows = {Note{.name = "letter", .event = "clk_letter", .free = false}}}};
}

TEST_F(RowsTest, EnergyIsTakenOnceAndOnlyForWhatWasDone) {
  edition = "free";
  Start(Costly, "clk_farmer clk_letter");
  // Some of it has come back since.
  const auto paid = [this] { return (Phone::MAX_ENERGY - driver.engine().phone.Energy() + 9) / 10; };
  driver.Run("click spr_kitchen_farmer");
  driver.Run("wait 1");
  EXPECT_EQ(paid(), 1);
  Reload();
  EXPECT_EQ(paid(), 0);
  Do("click spr_kitchen_farmer");
  Reload();
  EXPECT_EQ(paid(), 1);

  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_letter");
  Reload();
  EXPECT_EQ(paid(), 1);
  driver.engine().phone.SetEnergy(10);
  Do("click gzz_kitchen_cupboard");
  Do("click spr_cupboard_letter");
  Do("click spr_cupboard_letter_big");
  EXPECT_TRUE(IsDone("clk_letter"));
}

Rows Locks() {
  return {Look{{Disable(DOOR)}}, Get{"knife"}, Exit{.to = "rm_trail", .until = "get_knife"},
          MapLock{Not("clk_farmer")}, Click{.event = "clk_farmer", .object = "spr_kitchen_farmer"}};
}

TEST_F(RowsTest, TheMapRefusesARoomThatIsLockedOrThatNoOpenWayLeadsTo) {
  Start(Locks, "clk_farmer opn_trail see_light get_knife");
  const auto map_leads_to = [this](const std::string& room) {
    Do("click obj_int_button_map_button");
    const bool leads = driver.CanPress("obj_map_place_marker_" + room);
    Do("click obj_map_btn_close");
    return leads;
  };
  Do("click grm_kitchen_trail");
  EXPECT_FALSE(map_leads_to("kitchen"));
  Do("click grm_trail_kitchen");
  EXPECT_TRUE(map_leads_to("trail"));
  Do("click spr_kitchen_farmer");
  Do("click grm_kitchen_trail");
  EXPECT_TRUE(map_leads_to("kitchen"));
  Do("click grm_trail_kitchen");
  Do("click spr_kitchen_knife");
  EXPECT_FALSE(map_leads_to("trail"));
  Reload();
  EXPECT_FALSE(map_leads_to("trail"));
}

TEST_F(RowsTest, ARoomCanDoWithoutTheMapButton) {
  Start(
      []() -> Rows {
        return {Visit{.begins = {HideMapButton()}, .ends = {ShowMapButton()}}, Exit{"rm_trail"}};
      },
      "opn_trail see_light");
  EXPECT_FALSE(driver.CanPress("obj_int_button_map_button"));
  EXPECT_TRUE(driver.CanPress("obj_int_button_menu"));
  Do("goto rm_trail");
  EXPECT_TRUE(driver.CanPress("obj_int_button_map_button"));
}

// The first answer shuts the only way on.
Rows Gamble() {
  return {Due{.event = "choice_door", .play = {Ask({.event = "choice_door", .options = {{}, {}}})}},
          Exit{.to = "rm_trail", .needs = Answered("choice_door", 2)}};
}

TEST_F(RowsTest, APlayerInADeadEndSaysWhatIsInTheWay) {
  Start(Gamble, "choice_door opn_trail see_light");
  Player player(driver, "sample", Player::Style::SOMEHOW);
  EXPECT_THAT([&] { player.PlayToTheEnd(); },
              testing::ThrowsMessage<Player::Stuck>(testing::HasSubstr("see_light: rm_trail is shut")));
  EXPECT_TRUE(IsDone("choice_door"));
}

Rows Busy() {
  return {Click{.event = "clk_farmer", .object = "spr_kitchen_farmer"},
          Remark{.object = "spr_kitchen_knife", .cursor = "CURSOR_HNAD"}};
}

TEST_F(RowsTest, ThePointerShowsWhatAClickWouldDo) {
  Start(Busy, "clk_farmer");
  EXPECT_THAT(driver.TakeTraces(), testing::Contains(testing::HasSubstr("CURSOR_HNAD")));
  const auto shown = [this](const char* cursor) { return driver.engine().cursor() == CursorNumber(cursor); };
  Do("hover spr_kitchen_farmer");
  EXPECT_TRUE(shown("CURSOR_HAND"));
}

struct FarmerGlows {
  void Install(Place& place) const {
    LightUp(place, "spr_kitchen_farmer", "spr_kitchen_ladder", [&level = place.level](bool there) {
      return there && !level.progress.IsEventDone("clk_farmer");
    });
  }
};
Rows FarmerWithALight() {
  return {Click{.event = "clk_farmer", .object = "spr_kitchen_farmer"}, FarmerGlows{}};
}

TEST_F(RowsTest, ALightUnderThePointerGoesOutWhenItsTimeIsOver) {
  Start(FarmerWithALight, "clk_farmer");
  Do("hover spr_kitchen_farmer");
  Do("wait 1");
  EXPECT_EQ(Do("get spr_kitchen_ladder alp"), "1.0");
  Do("click spr_kitchen_farmer");
  Do("wait 1");
  EXPECT_EQ(Do("get spr_kitchen_ladder alp"), "0.0");
}

// He nods while he still waves.
Rows RestlessFarmer() {
  const auto pose = [](const char* picture, double seconds) {
    return TakePose("spr_kitchen_farmer", picture, seconds);
  };
  return {Click{.event = "clk_farmer",
                .object = "spr_kitchen_farmer",
                .play = {Together({pose("ladder", 0.6), InOrder({Wait(0.3), pose("candle", 0.6)})})}}};
}

TEST_F(RowsTest, WhoeverTakesOnePoseInTheMiddleOfAnotherComesToRest) {
  Start(RestlessFarmer, "clk_farmer");
  const std::string at_rest = Do("get spr_kitchen_farmer picture");
  driver.Run("click spr_kitchen_farmer");
  driver.Run("wait 0.4");
  EXPECT_NE(driver.Run("get spr_kitchen_farmer picture"), "ok " + at_rest);
  Do("wait 2");
  EXPECT_EQ(Do("get spr_kitchen_farmer picture"), at_rest);
}

}  // namespace

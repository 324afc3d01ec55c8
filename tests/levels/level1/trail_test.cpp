// What a walk along the mountain trail does not show: wrong moves at the tree, and things that are left lying.
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "tests/playing.h"

using testing::HasSubstr;
using testing::Not;

namespace {

const std::string HALF = "spr_treewithtalismans_ho_obj";

class Trail : public Playing {
 protected:
  void Arrive(const std::string& options = "") { Do({"start " + options + " level1", "read"}); }
  void ClickHalves(std::initializer_list<const char*> halves) {
    for (const char* half : halves) Do({"click " + HALF + half});
  }
  std::string PairsLeft() { return Ask("get txt_zz_treewithtalismans_miniho_counter literal"); }
};

TEST_F(Trail, APairIsTwoClicksInARowAndStaysFound) {
  Arrive();
  Do({"give use_ancienttalisman use_ancientplate", "goto zz_treewithtalismans"});
  ClickHalves({"1_1", "1_1", "1_2", "3_1", "1_1"});
  EXPECT_THAT(PairsLeft(), HasSubstr("5"));
  // The choice outlasts a look at the room.
  Do({"click subroom_input", "goto zz_treewithtalismans"});
  ClickHalves({"1_2", "2_2", "2_1", "3_1", "3_2", "4_1", "4_2", "5_1"});

  Do({"switch level1"});
  EXPECT_FALSE(Exists(HALF + "2_1_afar"));
  EXPECT_TRUE(Exists(HALF + "5_1_afar"));
  Do({"goto zz_treewithtalismans"});
  EXPECT_THAT(PairsLeft(), HasSubstr("1"));
  EXPECT_THAT(level().hints.GetHint().objects, testing::ElementsAre("spr_treewithtalismans_vintagehairpin"));
  Do({"click spr_treewithtalismans_vintagehairpin"});
  EXPECT_THAT(level().hints.GetHint().objects, testing::ElementsAre(HALF + "5_1", HALF + "5_2"));
  ClickHalves({"5_2", "5_1"});
  Do({"click spr_treewithtalismans_travelersamulet"});
}

TEST_F(Trail, WhatIsLeftLyingComesAlong) {
  const struct {
    std::string before, zone, move, item;
  } cases[] = {
      {"use_seeds", "blockage", "click subroom_input", "ancientplate"},
      {"get_vintagehairpin", "treewithtalismans", "drag inv_vintagehairpin 800 500", "ancienttalisman"},
      {"use_redlantern", "wallofdesires", "click spr_wallofdesires_arrowcompass", "partsphere33"},
      {"use_redlantern", "wallofdesires", "click spr_wallofdesires_partsphere13", "arrowcompass"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.move);
    Arrive();
    Do({"give " + one.before, "goto zz_" + one.zone});
    EXPECT_THAT(Ask("inventory"), Not(HasSubstr(one.item)));
    Do({one.move});
    EXPECT_THAT(Ask("inventory"), HasSubstr(one.item));
  }
}

TEST_F(Trail, NothingIsSaidOfACompassThatPointsNowhereOrOfIncenseInTheBag) {
  Arrive();
  Do({"give get_binoculars get_selfmadecompass get_flint get_insense12"});
  for (const char* in_vain : {"inv_selfmadecompass 100 300", "inv_insense22 inv_flint"}) {
    Ask(std::string("drag ") + in_vain);
    EXPECT_FALSE(driver.ShowsThought()) << in_vain;
  }
  Ask("drag inv_binoculars 100 300");
  EXPECT_TRUE(driver.ShowsThought());
}

TEST_F(Trail, TheMapLeadsOnWhenTheFinishedChapterIsEnteredAgain) {
  Arrive();
  Do({"give see_waytovillage opn_abandonedvillage", "goto rm_mountaintrail",
      "click obj_int_button_map_button", "click obj_map_place_marker_abandonedvillage"});
  EXPECT_EQ(Ask("room"), "rm_abandonedvillage");
}

TEST_F(Trail, TheTaskFollowsTheFirstPageOfTheTutorial) {
  for (const std::string tutorial : {"", "--tutorial "}) {
    Do({"start " + tutorial + "level1", "settle"});
    if (!tutorial.empty()) Do({"click obj_int_tutorial_buttons_left", "settle"});
    EXPECT_EQ(Ask("windows"), "int_dialog_task");
    EXPECT_THAT(Ask("state progress.std.common.task_current"), HasSubstr("findway"));
  }
}

TEST_F(Trail, APageThatWasLeftOpenComesAgainWhileItIsOfUse) {
  Do({"start --tutorial level1", "switch level1"});
  EXPECT_EQ(Ask("windows"), "int_tutorial");
  Do({"give use_axe win_belongings", "switch level1"});
  EXPECT_EQ(Ask("windows"), "");
}

TEST_F(Trail, EachPageOfTheTutorialComesWithWhatItExplains) {
  const struct {
    int page;
    std::string before, move;
  } cases[] = {
      {5, "", "click gzz_mountaintrail_blockage"},
      {18, "", "click subroom_input"},
      {6, "click gzz_mountaintrail_wallofdesires", "click spr_wallofdesires_basecompass"},
      {7, "click subroom_input", "click inv_basecompass"},
      {8, "give get_vintagehairpin", "goto zz_protectivebox"},
      {12, "give use_vintagehairpin use_travelersamulet", "click spr_protectivebox_waterinbottle"},
      {9, "give use_axe", "click subroom_input"},
      {10, "", "click gho_mountaintrail_belongings"},
      {13, "", "goto mg_findway"},
  };
  Arrive("--tutorial --edition collector");
  for (const auto& [page, before, move] : cases) {
    SCOPED_TRACE(page);
    if (page == 8) Do({"key escape"});  // out of the compass
    if (!before.empty()) Do({before});
    Do({move, "wait 1.5"});
    EXPECT_THAT(Ask("get txt_int_tutorial text"), testing::EndsWith("page_" + std::to_string(page)));
    Do({"read"});
  }
}

TEST_F(Trail, AnEditionWithoutCollectiblesDoesNotExplainThem) {
  Arrive("--tutorial --edition standard");
  Do({"goto zz_blockage", "read", "click subroom_input"});
  EXPECT_THAT(Ask("get txt_int_tutorial text"), HasSubstr("page_20"));
}

}  // namespace

// What a walkthrough of the saloon does not see: wrong moves, and games that are left half way.
#include "tests/playing.h"

namespace {

class OldSaloon : public Playing {
 protected:
  void Enter(const std::string& zone, const std::string& events) {
    Do({"start level3", "answer 2", "read", "give see_scare_3_2 dlg_zud2 get_coloredbone15 " + events});
    Open(zone);
  }
  void Open(const std::string& zone) { Do({"goto rm_oldsaloon", "goto " + zone}); }
  void Reload(const std::string& zone) { Do({"switch level3"}), Open(zone); }
  void Click(const std::string& stem, std::initializer_list<int> numbers) {
    for (const int number : numbers) Do({"click " + stem + std::to_string(number)});
  }
  bool Shows(const std::string& object) { return level().scene.Get(object).alp == 1; }
};

TEST_F(OldSaloon, OnlyPairsStayUpAndAHalfTurnedPairSurvivesAReload) {
  Enter("zz_gametable", "use_preciousring");
  Click("spr_gametable_card_", {3, 4, 5, 5, 3, 9, 2});
  Reload("zz_gametable");
  for (int card = 1; card <= 12; ++card)
    EXPECT_EQ(Shows("spr_gametable_card_" + std::to_string(card) + "_face"),
              card == 2 || card == 3 || card == 9);
  EXPECT_FALSE(driver.CanPress("spr_gametable_card_9"));
  Click("spr_gametable_card_", {8});
  EXPECT_EQ(level().scene.Get("txt_gametable_taskpanel").writing.params[0], "4");
}

TEST_F(OldSaloon, AStakeMayBePutDownAnywhereOnTheTable) {
  Enter("zz_gametable", "get_stuffedhyena clk_notegametable inv_mirror inv_preciousring");
  const std::string corner = " 260 560";
  Do({"drag inv_mirror" + corner});
  EXPECT_FALSE(driver.ShowsThought());  // nothing is said of anything else
  Do({"drag inv_preciousring" + corner});
  EXPECT_TRUE(IsDone("use_preciousring"));
}

TEST_F(OldSaloon, ZudsBoneStaysForWhoeverNeverHeardHimOut) {
  Do({"start level3", "answer 2", "read", "give see_scare_3_2 win_moviescene choice_3_2", "goto rm_oldsaloon",
      "click spr_oldsaloon_coloredbone15"});
  EXPECT_TRUE(IsDone("get_coloredbone15"));
}

TEST_F(OldSaloon, AWrongButtonReleasesAll) {
  Enter("zz_mannequininaloop", "use_perfume use_dorag_2");
  Click("spr_mannequininaloop_button_", {1, 3});
  EXPECT_FALSE(Shows("spr_mannequininaloop_button_1_pressed"));
  Click("spr_mannequininaloop_button_", {2, 3, 1, 2});
  EXPECT_FALSE(IsDone("win_mannequininaloop"));
  Reload("zz_mannequininaloop");
  Click("spr_mannequininaloop_button_", {3});
  EXPECT_TRUE(IsDone("win_mannequininaloop"));
}

TEST_F(OldSaloon, MissesLeaveMarksAndCountForNothing) {
  Enter("zz_barcounter", "use_dorag_1 use_bonetongs use_chargedrevolver");
  Click("spr_barcounter_bottle_", {1, 2, 3, 14});
  Do({"press 820 400", "press 210 400"});
  Reload("zz_barcounter");
  EXPECT_EQ(level().scene.Children("obj_barcounter_marks").size(), 2u);
  EXPECT_FALSE(IsDone("win_shots"));
  Click("spr_barcounter_bottle_", {8});
  Do({"click spr_barcounter_videocamerabattery"});
  EXPECT_TRUE(IsDone("get_amonogram"));
}

TEST_F(OldSaloon, GamesThatWereSavedInAnotherWayGoOnWhereTheyWere) {
  Enter("zz_gametable",
        "use_preciousring use_dorag_1 use_bonetongs use_chargedrevolver use_perfume use_dorag_2");
  Ask(R"(set progress.std.win_cards {"start":1,"state":[9,3,2]})");
  Ask(R"(set progress.std.win_shots {"start":1,"state":{"bottles":[2,5],"misses":[[10,20]]}})");
  Ask(R"(set progress.std.win_mannequininaloop {"start":1,"state":2})");
  Reload("zz_gametable");
  for (const char* seen : {"spr_gametable_card_9_face", "spr_barcounter_indicator_2", "spr_barcounter_mark_1",
                           "spr_mannequininaloop_button_2_pressed"})
    EXPECT_TRUE(Shows(seen)) << seen;
}

TEST_F(OldSaloon, TheBloodFollowsLusFateAndNotTheAnswerAtTheAbyss) {
  Enter("zz_gametable", "choice_3_1 see_lusfate see_anm_door");
  Ask(R"(set progress.std.choice_3_1.state {"choice":2})");
  for (const int fate : {1, 2}) {
    Ask("set progress.std.see_lusfate.state " + std::to_string(fate));
    Reload("zz_gametable");
    EXPECT_EQ(Shows("spr_oldsaloon_blood"), fate == 2);
  }
}

}  // namespace

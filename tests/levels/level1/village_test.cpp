// What a walk through the abandoned village does not show: the other answers, and steps taken in another order.
#include "game/interface/interface.h"
#include "game/player/traits.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

class Village : public Playing {
 protected:
  void Arrive(const std::string& past) {
    Do({"start level1", "read", "give win_findway see_waytovillage " + past});
    Ask("goto rm_abandonedvillage");
  }
  int Trait(const std::string& name) { return level().traits.Values()[name].get<int>(); }
  bool TakesClicks(const std::string& object) { return level().scene.Get(object).input; }
};

TEST_F(Village, TheCupAtTheGatesDisturbsTheMonstersAndComesBack) {
  Arrive("get_woodencup");
  Do({"drag inv_woodencup gzz_abandonedvillage_gates"});
  EXPECT_TRUE(IsDone("clk_monsters1"));
  Do({"drag inv_woodencup gzz_abandonedvillage_gates"});
  EXPECT_THAT(Ask("zones"), HasSubstr("zz_gates"));
}

TEST_F(Village, TheChoiceComesBackAfterAQuitAndAnswersItselfOnce) {
  Arrive("clk_monsters1 use_jadesphere");
  const int brave = Trait("brave");
  Do({"click gzz_abandonedvillage_ancientstatue", "click spr_ancientstatue_housekey"});
  EXPECT_TRUE(IsDone("get_wick"));
  for (const char* command : {"click subroom_input", "wait 8", "switch level1", "wait 30", "read"})
    Ask(command);
  EXPECT_TRUE(IsDone("choice_1_1"));
  EXPECT_EQ(Ask("state progress.std.choice_1_1.state.choice"), "3");
  EXPECT_EQ(Trait("brave"), brave - 2);
  EXPECT_FALSE(TakesClicks("gzz_abandonedvillage_tradestall"));
  EXPECT_TRUE(TakesClicks("gzz_abandonedvillage_housedoor"));
}

TEST_F(Village, WhatLiesInACloseUpLeadsThereAlsoFromBesideTheGate) {
  Do({"start level1", "read", "goto rm_outskirtsvillage", "read", "click spr_ritualgong_coilsnake_afar"});
  EXPECT_EQ(Ask("zones"), "zz_ritualgong");
}

TEST_F(Village, EveryAnswerToTheGhostMovesHerAndEndsWithHerHeart) {
  for (const auto& [answer, trust] : {std::pair{"1", -2}, {"2", 2}, {"3", -1}}) {
    SCOPED_TRACE(answer);
    Arrive("clk_monsters1 get_housekey get_wick choice_1_1 use_ancientfirework use_flint2 see_ghost1");
    const int before = Trait("girl_in_white");
    Do({std::string("answer ") + answer, "read"});  // she was waiting, so the talk begins by itself
    EXPECT_EQ(Trait("girl_in_white"), before + trust);
    EXPECT_THAT(Ask("inventory"), HasSubstr("beatingheart"));
  }
}

TEST_F(Village, TheLionOpensItsJawsForWhicheverComesSecond) {
  for (const auto& [first, second] : {std::pair<std::string, std::string>{"horn", "eye"}, {"eye", "horn"}}) {
    SCOPED_TRACE(first);
    Arrive("");
    for (const char* item : {"inv_jadehorn", "inv_ancientcoin"}) level().interface.InventoryItemAdd(item);
    Do({"goto zz_tradestall", "drag inv_ancientcoin obj_tradestall_use_ancientcoin",
        "click spr_tradestall_jadeeye", "click subroom_input"});
    const double shut = level().scene.Get("spr_ancientstatue_jaw").y;
    Do({"goto zz_ancientstatue", "drag inv_jade" + first + " obj_ancientstatue_use_jade" + first});
    EXPECT_EQ(level().scene.Get("spr_ancientstatue_jaw").y, shut);
    Do({"drag inv_jade" + second + " obj_ancientstatue_use_jade" + second, "switch level1",
        "goto zz_ancientstatue", "click spr_ancientstatue_chisel"});
    EXPECT_GT(level().scene.Get("spr_ancientstatue_jaw").y, shut);
    EXPECT_THAT(Ask("inventory"), HasSubstr("silkscarf"));
  }
}

}  // namespace

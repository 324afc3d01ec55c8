// The opening is a chain that can be left anywhere, and is played only once.
#include "game/content/condition.h"
#include "tests/playing.h"

namespace {

using Cafe = Playing;

TEST_F(Cafe, ThePhoneWaitsOverAReloadAndIsLookedAtOnlyOnce) {
  Do({"start level2", "read", "switch level2"});
  ASSERT_TRUE(IsDone("see_deathcall1"));
  Do({"click spr_cafe_phone", "answer 2", "read"});
  EXPECT_EQ(Ask("room"), "rm_library");

  Do({"click obj_library_clk_notelibrary", "goto rm_cafe", "switch level2"});
  EXPECT_EQ(Ask("room"), "rm_cafe");
  EXPECT_FALSE(driver.CanPress("spr_cafe_phone"));
  EXPECT_TRUE(Answered("dlg_friends2", 2)(level()));
}

TEST_F(Cafe, WhomTheLakeHasSparedWaitsByTheTelephone) {
  Do({"start level2", "read", "set progress.std.choice_2_1.state.choice 2",
      "give see_weeklater opn_library opn_cemetery dlg_friends5 opn_nearhospital", "goto rm_cafe", "read"});
  EXPECT_TRUE(driver.CanPress("spr_cafe_jacob_waits"));
  EXPECT_FALSE(driver.CanPress("spr_cafe_noah_waits"));
}

TEST_F(Cafe, HerTableCountsWhoIsLeft) {
  struct Case {
    const char *jacob, *noah, *thought;
  };
  Do({"start level2", "read", "give see_weeklater opn_library opn_cemetery", "goto rm_cafe", "read",
      "click spr_cafe_tribute"});
  EXPECT_EQ(Ask("get txt_int_blackbartext text"), "bbt_cafe_tribute");

  Ask("give choice_2_1 choice_2_2");
  for (const Case& one : {Case{"2", "2", "bbt_cafe_tribute"},
                          {"1", "2", "bbt_cafe_tribute_two"},
                          {"2", "3", "bbt_cafe_tribute_two"},
                          {"1", "1", "bbt_cafe_tribute_one"}}) {
    Do({std::string("set progress.std.choice_2_1.state.choice ") + one.jacob,
        std::string("set progress.std.choice_2_2.state.choice ") + one.noah, "read",
        "click spr_cafe_tribute"});
    EXPECT_EQ(Ask("get txt_int_blackbartext text"), one.thought);
  }
}

}  // namespace

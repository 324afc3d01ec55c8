// Eve's bar: which chapter she speaks of, what the consoles take, and what a player finds who comes back half-way.
#include "game/interface/interface.h"
#include "game/player/progress.h"
#include "game/telling/conversations.h"
#include "tests/playing.h"

namespace {

using testing::EndsWith;
using testing::HasSubstr;

const std::string ARRIVED = "win_phobias dlg_therapist see_tobar";
const std::string FIRST_PLAYED = ARRIVED + " dlg_eve1 set_snake_tohint see_transtostory";

class TheMoth : public Playing {
 protected:
  void ComeBackAfter(const std::string& events) {
    Do({"start bar", "give " + events, "set progress.bar.common.currentroom \"rm_bar\"", "switch bar"});
  }
  void ReturnFrom(int chapter, int ending) {
    const std::string number = std::to_string(chapter);
    Do({"set progress.std.see_finalstory" + number + R"( {"done": 1, "state": {"ending": )" +
            std::to_string(ending) + "}}",
        "set progress.bar.see_transtostory.selected_level " + number, "switch bar", "read"});
  }
  // The talk to its end; gives what she began with.
  std::string Talk(int number) {
    Do({"click obj_bar_clk_eve_" + std::to_string(number) + "dlg"});
    const std::string words = Words();
    Do({"read"});
    return words;
  }
  std::string Words() {
    return level().engine.strings.Get(level().scene.Get("txt_int_dialog_character").writing.key);
  }
  // Their colours by chapter; "-" for one that is not in the bowl.
  std::string Tokens() {
    std::string colours;
    for (const char* chapter : {"1", "2", "3"}) {
      const Object& token = level().scene.Get(std::string("spr_bar_dialog_eve2_token") + chapter);
      colours += (token.alp == 1 ? token.picture.substr(token.picture.rfind('/') + 1) : "-") + " ";
    }
    return colours;
  }
  bool HintLeadsTo(const std::string& object) {
    Ask("click obj_int_button_hint_button");
    const bool marked = Exists("obj_hint_" + object);
    Do({"wait 4"});
    level().interface.ButtonHintReload(0);
    return marked;
  }
};

TEST_F(TheMoth, EveSpeaksOfTheChaptersInTheOrderInWhichTheyWerePlayed) {
  const struct {
    int second, third;
    bool both_before_talking;
    const char *third_talk, *tokens, *fourth_talk;
  } CASES[] = {{2, 3, false, "who was calling", "black blue - ", "boy keeping watch"},
               {3, 2, false, "boy keeping watch", "black - red ", "who was calling"},
               {3, 2, true, "boy keeping watch", "black - red ", "who was calling"}};
  for (const auto& one : CASES) {
    ComeBackAfter(FIRST_PLAYED + " dlg_eve2");
    ReturnFrom(1, 1);
    ReturnFrom(one.second, one.second);
    if (one.both_before_talking) ReturnFrom(one.third, one.third);
    EXPECT_TRUE(HintLeadsTo("obj_bar_clk_eve_3dlg"));
    EXPECT_THAT(Talk(3), HasSubstr(one.third_talk));
    EXPECT_EQ(Tokens(), one.tokens);
    // Otherwise she goes on without the player's leaving.
    if (!one.both_before_talking) {
      EXPECT_TRUE(HintLeadsTo("spr_bar_console" + std::to_string(one.third) + "_az"));
      EXPECT_FALSE(driver.CanPress("spr_bar_console" + std::to_string(one.second) + "_az"));
      ReturnFrom(one.third, one.third);
    }
    EXPECT_EQ(level().progress.Task(), "lvl3_11");
    EXPECT_FALSE(driver.CanPress("gmg_bar_mg_finalgame"));
    EXPECT_THAT(Talk(4), HasSubstr(one.fourth_talk));
    EXPECT_EQ(Tokens(), "black blue red ");
    EXPECT_TRUE(driver.CanPress("gmg_bar_mg_finalgame"));
  }
}

TEST_F(TheMoth, ASkippedSecondTalkLeavesTheTokenTheChartAndBothConsoles) {
  // An earlier version could lead past the first console.
  ComeBackAfter(ARRIVED + " dlg_eve1 set_snake_tohint");
  ReturnFrom(1, 3);
  Do({"switch bar"});
  EXPECT_FALSE(driver.HasToRead()) << "the task is given once";
  EXPECT_EQ(level().scene.Get("spr_bar_console_az").alp, 0) << "she has put away what was played";
  Do({"click obj_bar_clk_eve_2dlg", "click obj_int_dialog_character_skip",
      "click obj_int_dialog_character_skip"});
  Do({"wait 1"});
  ASSERT_TRUE(IsDone("dlg_eve2"));
  EXPECT_EQ(Tokens(), "red - - ");
  for (const char* object : {"grm_bar_storycharts", "spr_bar_console2_az", "spr_bar_console3_az"}) {
    EXPECT_TRUE(driver.CanPress(object)) << object;
  }
  EXPECT_FALSE(driver.CanPress("spr_bar_console_az"));
}

TEST_F(TheMoth, WhoeverLeavesJustAfterTheFirstTalkStillGetsTheSnakeAndTheConsole) {
  ComeBackAfter(ARRIVED + " dlg_eve1");
  EXPECT_THAT(level().scene.Get("spr_int_button_hint_static").picture, EndsWith("snake"));
  EXPECT_TRUE(HintLeadsTo("spr_bar_console_az"));
  Do({"click obj_bar_clk_eve"});
  EXPECT_FALSE(level().conversations.IsRunning());
}

TEST_F(TheMoth, AConsoleStartsItsChapterOnlyWithTheCoverOff) {
  const std::string open = "click spr_bar_console_az", slide = "click obj_bar_console_az_big_crop";
  const std::string play = "obj_bar_console_az_big_btn_play";
  ComeBackAfter(ARRIVED + " dlg_eve1 set_snake_tohint");
  Do({open, slide, "press 100 500", "press 100 500", open, slide, "key escape", open});
  EXPECT_FALSE(driver.CanPress(play));
  Do({slide});
  EXPECT_TRUE(HintLeadsTo("obj_bar_console_az_hint"));
  Do({"click " + play, "read"});
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  EXPECT_EQ(Ask("state progress.bar.see_transtostory.done"), "1");
}

}  // namespace

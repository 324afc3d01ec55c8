// What the tokens buy in Eve's machine, and how the story ends.
#include "game/interface/interface.h"
#include "game/places/room.h"
#include "tests/playing.h"

namespace {

const std::string GO_ON = "click obj_finalgame_clk_replica", OPTION = "obj_finalgame_interface_choice_but";

class Machine : public Playing {
 protected:
  // An ending for each chapter; "-" for one that has none.
  void ReachTheOffice(const std::string& endings) {
    Do({"start bar"});
    for (int i = 0; i < 3; ++i) {
      if (endings[i] == '-') continue;
      Do({"set progress.std.see_finalstory" + std::to_string(i + 1) + R"( {"done": 1, "state": {"ending": )" +
          endings[i] + "}}"});
    }
    Do({"switch bar", "read", "goto mg_finalgame", "click obj_finalgame_tag_icon_car",
        "click obj_finalgame_tag_icon_light"});
  }
  int Offered() {
    return driver.CanPress(OPTION + "1") + driver.CanPress(OPTION + "2") + driver.CanPress(OPTION + "3");
  }
  // Takes those options and reads on until the frame. Gives how many were offered each time.
  std::string PlayTo(int frame, const std::string& options) {
    std::string offered;
    for (int clicks = 0; Frame() < frame && clicks < 20; ++clicks) {
      if (Offered() == 0) {
        Do({GO_ON});
      } else {
        offered += std::to_string(Offered());
        Do({"click " + OPTION + options.at(offered.size() - 1)});
      }
    }
    return offered;
  }
  int Frame() { return std::stoi(Ask("state progress.bar.win_finalgame.frame")); }
};

TEST_F(Machine, TokensBuyOptionsAndOptionsTheEnding) {
  const struct {
    std::string endings, options, offered, ending;
  } ways[] = {{"333", "333", "333", "ending3"},      {"111", "11", "11", "ending1"},
              {"311", "311", "311", "street-still"}, {"311", "211", "311", "street-still"},
              {"233", "213", "333", "ending3"},      {"223", "312", "322", "ending2"},
              {"323", "13", "33", "ending1"},        {"-2-", "221", "221", "street-still"}};
  for (const auto& way : ways) {
    SCOPED_TRACE(way.endings + " " + way.options);
    ReachTheOffice(way.endings);
    EXPECT_EQ(PlayTo(6, way.options), way.offered);
    EXPECT_THAT(level().scene.Get("spr_finalgame_ending").picture, testing::HasSubstr(way.ending));
  }
}

TEST_F(Machine, ADoubleClickOnTheWordsChoosesNothing) {
  ReachTheOffice("333");
  PlayTo(5, "33");
  for (int click = 0; click < 2; ++click) Ask("press 500 607"), Ask("wait 0.25");
  Do({"settle"});
  EXPECT_EQ(Offered(), 3);
}

TEST_F(Machine, LeavingAndResetGiveTheTokensBackAndEveAllowsNoOtherWayOut) {
  ReachTheOffice("311");
  Do({"click " + OPTION + "3", GO_ON, "switch bar"});
  EXPECT_EQ(PlayTo(5, "31"), "31");
  Do({"skip", "read", "click grm_finalgame_bar", "read"});
  EXPECT_EQ(Ask("room"), "mg_finalgame");
  EXPECT_EQ(Frame(), 5);

  Do({"click obj_int_button_reset_impl", "click obj_finalgame_tag_icon_knock",
      "click obj_finalgame_tag_icon_call"});
  EXPECT_EQ(Frame(), 1);
  Do({"click obj_finalgame_tag_icon_car", "click obj_finalgame_tag_icon_light"});
  EXPECT_EQ(PlayTo(7, "311"), "311");
}

TEST_F(Machine, AnOutroThatWasBrokenOffPlaysAgainBeforeTheCredits) {
  ReachTheOffice("111");
  PlayTo(7, "11");
  Ask(GO_ON), Ask("wait 6");
  EXPECT_TRUE(IsDone("win_finalgame"));
  EXPECT_FALSE(IsDone("see_outro3"));

  std::string seen;
  driver.settle_tick = 0.1;
  driver.after_step = [&] {
    const std::string now = level().room.GetCurrent() + " " + level().interface.GetIntShown() + ";";
    if (!seen.ends_with(now)) seen += now;
  };
  Do({"switch bar"});
  driver.after_step = {};
  EXPECT_THAT(seen, testing::ContainsRegex("mg_finalgame ;mg_finalgame int_dialog_video;.*rm_credits"));
  EXPECT_THAT(seen, testing::Not(testing::HasSubstr("rm_bar")));
  EXPECT_TRUE(level().IsMenu());
  EXPECT_EQ(Ask("state progress.bar.common.gamestart"), "false");
}

TEST_F(Machine, AReplayCanBeSkippedAndHasNoOutro) {
  Do({"start --edition collector bar", "switch bar replay:mg_finalgame", "read", "skip"});
  EXPECT_TRUE(level().IsMenu());
}

}  // namespace

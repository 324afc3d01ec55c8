#include "tests/playing.h"

namespace {

class TownLegend : public Playing {
 protected:
  void SetUp() override {
    Ask("start level2"), Ask("give opn_library use_booknumber"), Ask("goto ho_townlegend");
  }
  void Find(std::initializer_list<std::string> things) {
    for (const std::string& thing : things) Do({"click spr_townlegend_" + thing});
  }
};

TEST_F(TownLegend, OnlyTheVerseInPlayCanBeFoundAndAReloadKeepsItsWords) {
  EXPECT_FALSE(driver.CanPress("spr_townlegend_umbrella"));
  Find({"moon", "clock", "lantern", "key", "umbrella", "briefcase", "rose"});
  Do({"switch level2", "goto ho_townlegend"});
  EXPECT_TRUE(driver.CanPress("spr_townlegend_spade"));
  EXPECT_FALSE(driver.CanPress("spr_townlegend_bell"));
  const auto verse = [this](const std::string& property) {
    return Ask("get txt_townlegend_task3 " + property);
  };
  EXPECT_EQ(level().scene.Get("txt_townlegend_task3").alp, 1);
  EXPECT_EQ(verse("param1"), verse("param3"));
  EXPECT_NE(verse("param1"), verse("param2"));
}

TEST_F(TownLegend, WhoeverLeavesDuringTheFilmStillGetsToTheFuneral) {
  Find({"moon", "clock", "lantern", "key", "umbrella", "briefcase", "rose", "spade", "candle", "bell",
        "book"});
  Ask("click spr_townlegend_receiver"), Ask("wait 5");
  ASSERT_TRUE(IsDone("win_townlegend"));
  ASSERT_FALSE(IsDone("see_gotofuneral"));
  Do({"switch level2"});
  EXPECT_EQ(Ask("room"), "rm_library");
  Do({"goto ho_townlegend", "read"});
  EXPECT_TRUE(IsDone("see_gotofuneral"));
  EXPECT_EQ(Ask("room"), "rm_cemetery");
}

}  // namespace

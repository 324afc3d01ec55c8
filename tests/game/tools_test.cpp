// The developers' tools, in the test level.
#include "game/tools/tools.h"

#include "game/game.h"
#include "game/player/progress.h"
#include "tests/playing.h"

namespace {

class ToolsTest : public Playing {
 protected:
  void Start(const std::string& words = "sample") { Do("start --edition collector --tools " + words); }
  Tools& tools() { return *driver.game().tools(); }
  std::string NextEvent() { return *tools().stepping.EventAt(tools().stepping.ProgressFind()); }
};

TEST_F(ToolsTest, APlayersGameHasNone) {
  Do("start sample");
  EXPECT_EQ(driver.game().tools(), nullptr);
}

TEST_F(ToolsTest, SteppingCompletesEventsWithAllThatFollows) {
  Start();
  tools().stepping.InsertFastExecuterFunc("get_candle");
  EXPECT_EQ(NextEvent(), "get_candle");
  EXPECT_EQ(Ask("inventory"), "knife");  // at once
  tools().stepping.Step();
  EXPECT_EQ(Ask("inventory"), "knife candle");
  EXPECT_EQ(NextEvent(), "get_key");
}

TEST_F(ToolsTest, GoingBackStartsTheLevelWhereThePlayerWasByThen) {
  Start();
  tools().stepping.InsertFastExecuterFunc("use_lantern");
  Do("goto rm_trail");
  level().progress.Entry("win_attic")["found"] = {"comb"};
  tools().stepping.InsertFastExecuterFunc("use_knife");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_kitchen");
  EXPECT_EQ(NextEvent(), "use_knife");
  EXPECT_EQ(Ask("state progress.std.win_attic"), R"({"done":0,"start":0})");
  // The step before the next one is done already: nothing changes.
  const std::size_t next = tools().stepping.ProgressFind();
  tools().stepping.ProgressExecute(next, next - 1);
  EXPECT_EQ(NextEvent(), "use_knife");
}

TEST_F(ToolsTest, TheGameRunsAtTheSpeedThatDevelopersWant) {
  Start("bot.step_wait=0.5 sample");
  EXPECT_EQ(driver.engine().config.Get("bot.step_wait", 1.0), 0.5);
  driver.engine().scene.StartTimer("rm_kitchen", 2);
  driver.engine().time_factor = 2;
  Ask("wait 0.5");
  EXPECT_NEAR(driver.engine().scene.TimePassed("rm_kitchen"), 1, 0.05);
  Do("switch sample");
  EXPECT_EQ(driver.engine().time_factor, 1);
}

TEST_F(ToolsTest, TheKeyOfTheFirstChapterForgetsWhichSceneWasPaidFor) {
  for (const std::string key : {"f2", "f1"}) {
    Start("level1");
    Ask(R"(set openho {"open_status":"opened","previous_ho_name":"ho_x"})");
    Do("key " + key);
    EXPECT_EQ(Ask("state openho.open_status"), key == "f1" ? R"("closed")" : R"("opened")") << key;
  }
}

}  // namespace

// The developers' bot in a small level: what it does when it cannot play on. That it plays every level to its end is
// tested in levels/bot_test.cpp.
#include "game/tools/bot/bot.h"

#include <gmock/gmock.h>

#include "game/game.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/tools/tools.h"
#include "tests/playing.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class BotTest : public Playing {
 protected:
  void Start(const std::string& options = "") { Do("start --tools " + options + " sample"); }
  Bot& bot() { return *driver.game().tools()->bot; }
  bool HasStopped() { return driver.engine().time_factor == 1; }
  void PlayUntilDone(const std::string& event) {
    for (int seconds = 0; !IsDone(event) && !HasStopped(); ++seconds) {
      ASSERT_LT(seconds, 600) << event << " does not get done";
      Ask("wait 1");
    }
  }
  // Until the credits, where the bot stops.
  void PlayToTheEnd() {
    for (int seconds = 0; Ask("room") != "rm_credits"; ++seconds) {
      ASSERT_LT(seconds, 1000) << "it finds no end";
      Ask("wait 1");
    }
  }
  int StepsIn(const std::string& seconds) {
    driver.TakeTraces();
    Ask("wait " + seconds);
    return int(std::ranges::count_if(driver.TakeTraces(),
                                     [](const auto& line) { return line.starts_with("BotStep_"); }));
  }
};

TEST_F(BotTest, PressesWhatIsCoveredAndSetsDoneWhatIsNotThere) {
  Start();
  driver.engine().scene.Create("cover", Kind::GROUP, "rm_kitchen");
  driver.engine().scene.Set("cover", {.z = 1000, .area = Rect{0, 0, 1024, 768}});
  bot().BotStart();
  PlayUntilDone("get_knife");
  EXPECT_THAT(bot().set_directly(), IsEmpty());
  EXPECT_THAT(driver.TakeTraces(), Contains(HasSubstr("'spr_kitchen_knife' - стандартный клик не удался")));

  driver.engine().scene.Delete("spr_cupboard_candle");
  PlayUntilDone("get_lantern");
  EXPECT_THAT(bot().set_directly(), ElementsAre("get_candle"));
  EXPECT_THAT(driver.TakeTraces(),
              Contains("BotLog: BotStepSkip: програмное выполнение прогресса get_candle"));
}

TEST_F(BotTest, StopsAtWhatItMayNotSetDone) {
  Start("bot.allow_skip=false");
  driver.engine().scene.Delete("spr_kitchen_knife");
  bot().BotStart();
  PlayUntilDone("get_knife");
  EXPECT_TRUE(HasStopped());
  EXPECT_FALSE(IsDone("get_knife"));
  EXPECT_THAT(driver.TakeTraces(),
              Contains("BotLog: BotStepSkip: бот не смог выполнить 'get_knife' и был остановлен"));
}

TEST_F(BotTest, LetsTheGameHelpBeforeAStepAndBeforeItGivesUp) {
  Start();
  driver.engine().scene.Delete("spr_kitchen_knife");
  int held_back = 0;
  bool helped = false;
  bot().AddForceHandler("get_knife", [&] { return ++held_back <= 50; });
  bot().AddStackHandler("get_knife", [&] {
    driver.level().progress.SetEventDone("get_knife");
    return helped = true;
  });
  bot().BotStart();
  PlayUntilDone("get_knife");
  EXPECT_GT(held_back, 50) << "it does not get stuck at what the game holds back";
  EXPECT_TRUE(helped);
  EXPECT_THAT(bot().set_directly(), IsEmpty());
}

TEST_F(BotTest, WaitsSoLongForAFreeInput) {
  Start("bot.game_lock_check_max=10");
  bot().BotStart();
  PlayUntilDone("dlg_farmer");
  int asked = 0;
  for (const ProgressRow& row : level().plan.progress) {
    bot().AddLockHandler(row.event, [&asked] { return ++asked <= 5; });
  }
  level().input_lock.CustomLock(true, "test");
  Ask("wait 5");  // ten steps at double speed
  EXPECT_FALSE(HasStopped());
  EXPECT_LE(asked, 1);
  Ask("wait 4");
  EXPECT_TRUE(HasStopped());
  EXPECT_EQ(asked, 6);
}

TEST_F(BotTest, TakesOneStepAtATimeHoweverOftenItIsStarted) {
  Start();
  bot().BotStart();
  const int steps = StepsIn("5");
  for (int i = 0; i < 4; ++i) bot().Toggle(), bot().BotStart();
  EXPECT_EQ(StepsIn("5"), steps);
  bot().Toggle();
  EXPECT_EQ(StepsIn("5"), 0);
}

// From the menu a function key leads to the chapter, and the bot there starts by itself.
TEST_F(BotTest, BeginsByItself) {
  Ask("start --tools bot.start=2");
  Ask("wait 5");
  EXPECT_EQ(level().plan.name, "level2");
  EXPECT_GT(StepsIn("5"), 5);
}

class BotSettingsTest : public BotTest, public testing::WithParamInterface<const char*> {};

TEST_P(BotSettingsTest, LetItReachTheEndByPlaying) {
  Start(GetParam());
  bot().BotStart();
  const std::vector<std::string>& set_directly = bot().set_directly();
  PlayToTheEnd();
  EXPECT_THAT(set_directly, IsEmpty());
}

// Without a wait between them, a hundred steps are over before a question has its answers.
INSTANTIATE_TEST_SUITE_P(All, BotSettingsTest,
                         testing::Values("--tutorial", "bot.hint_on_step=true",
                                         "bot.step_wait=0 bot.game_lock_check_max=300",
                                         "--edition free bot.step_wait=0.2"));

}  // namespace

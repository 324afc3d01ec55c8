// A timed choice is answered exactly once, by the player or by the fuse, and the fuse is fair.
#include "game/telling/timed_choice.h"

#include <gmock/gmock.h>

#include "game/interface/interface.h"
#include "tests/driver.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

class TimedChoiceTest : public testing::Test {
 protected:
  void Start(const std::string& options = "") {
    Do("start " + options + " sample");
    Do("settle");
    game.level().interface.BBTHide();
    Brave() = 5;
  }
  void Ask(int tutorial = 0) {
    game.level().timed_choice.Ask(
        {.event = "choice_test",
         .options = {{.offered = false}, {.traits = {{"brave", 2}}}, {.traits = {{"brave", -2}}}},
         .default_answer = 3,
         .tutorial = tutorial},
        [this](int answer) { answers.push_back(answer); });
    Do("settle");
  }
  std::string Do(const std::string& line) {
    const std::string answer = game.Run(line);
    EXPECT_FALSE(answer.starts_with("error")) << line << ": " << answer;
    return answer;
  }
  Value& Brave() { return game.level().kx_global["progress"]["bar"]["choice_set"]["set"]["brave"]; }

  Driver game;
  std::vector<int> answers;
};

TEST_F(TimedChoiceTest, AnAnswerCountsOnceAlsoWhenTheChoiceComesAgain) {
  Start();
  Ask();
  EXPECT_THAT(game.Run("click obj_int_timed_choice_1"), StartsWith("error"));
  EXPECT_EQ(Do("at 512 300"), "ok obj_int_timed_choice_transpanent");
  Do("wait 11.7");
  Do("click obj_int_timed_choice_2");
  Do("wait 5");
  EXPECT_THAT(answers, ElementsAre(2));
  EXPECT_EQ(Do("windows"), "ok");
  EXPECT_TRUE(game.level().interface.IsHudVisible());

  Do("switch sample");
  Ask();
  EXPECT_THAT(answers, ElementsAre(2, 2));
  EXPECT_EQ(Brave(), 7);
}

TEST_F(TimedChoiceTest, AnAnswerIsSeenBeforeItCounts) {
  Start();
  game.level().timed_choice.Ask({.event = "choice_test", .options = {{}, {}}},
                                [this](int answer) { answers.push_back(answer); });
  while (game.level().scene.Get("int_timed_choice").alp < 1) Do("wait 0.05");
  const Vec at = *game.engine().input.PointOn("obj_int_timed_choice_1");
  for (const char* pause : {"wait 0.9", "wait 0.2"}) {
    EXPECT_THAT(answers, IsEmpty());
    Do(pause);
    Do("press " + std::to_string(at.x) + " " + std::to_string(at.y));
  }
  EXPECT_THAT(answers, ElementsAre(1));
}

TEST_F(TimedChoiceTest, TheFuseRestsUnderTheOptionsAndThenGivesTheDefault) {
  Start();
  Ask();
  Do("wait 6");
  Do("key escape");
  Do("wait 20");
  Do("key escape");
  Do("wait 5");
  EXPECT_EQ(Brave(), 5);
  Do("wait 3");
  EXPECT_THAT(answers, ElementsAre(3));
  EXPECT_EQ(Do("state progress.std.choice_test.state.choice"), "ok 3");
  EXPECT_EQ(Brave(), 3);
}

TEST_F(TimedChoiceTest, TheFuseRestsWhileThePlayerReadsThatHeIsTooTired) {
  Start("--edition free");
  Ask();
  Do("energy 5");
  Do("click obj_int_timed_choice_2");
  EXPECT_EQ(Do("windows"), "ok int_timed_choice port_tutorial");
  Do("wait 70");  // he has enough again
  Do("key escape");
  Do("settle");
  EXPECT_EQ(Do("windows"), "ok int_timed_choice int_window port_tutorial");  // he is led to it
  Do("key escape");
  Do("settle");
  Do("click obj_int_timed_choice_2");
  Do("settle");
  EXPECT_THAT(answers, ElementsAre(2));
}

TEST_F(TimedChoiceTest, IsExplainedBeforeItsFuseIsLitAndAThoughtTakesNoAnswer) {
  Start("--tutorial");
  Ask(22);
  EXPECT_EQ(Do("windows"), "ok int_timed_choice int_tutorial");
  Do("wait 20");
  EXPECT_EQ(Do("press 180 680"), "ok obj_int_tutorial_transpanent");
  Do("wait 11");
  EXPECT_THAT(answers, IsEmpty());
  game.level().interface.BBTShow("bbt_wrongapply_1");
  Do("wait 0.5");
  Do("click obj_int_timed_choice_2");
  Do("settle");
  EXPECT_THAT(answers, ElementsAre(2));
}

}  // namespace

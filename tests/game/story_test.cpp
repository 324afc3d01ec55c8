// What the frame story and the chapters hand to each other.
#include "game/story.h"

#include <gmock/gmock.h>

#include "game/interface/interface.h"
#include "game/places/module.h"
#include "game/places/room.h"
#include "game/player/phobias.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "tests/driver.h"

namespace {

class BareRoom : public Module {
 public:
  using Module::Module;
  void Init() override { level.scene.Create(name, Kind::GROUP, Room::HUB); }
  void Open() override { level.progress.SetEventDone("opn_hall"); }
};

class StoryTest : public testing::Test {
 protected:
  StoryTest() {
    for (const auto& [name, type] : {std::pair{"bar", "bar"}, {"level1", "std"}, {"level2", "std"}}) {
      driver.levels.push_back({.name = name,
                               .progress_type = type,
                               .start_room = "rm_hall",
                               .modules = {Make<BareRoom>("rm_hall")},
                               .start = StartStory});
    }
    driver.Run("start bar");
    driver.Run("settle");
  }
  Level& level() { return driver.level(); }
  std::string Bravery() {
    driver.Run("settle");
    return driver.Run("state progress.bar.choice_set.set.brave");
  }

  Driver driver;
};

TEST_F(StoryTest, TraitsBeginWithAChapterAndStayWhenItIsEnteredAgain) {
  ASSERT_TRUE(LaunchChapter(level(), "level1"));
  EXPECT_EQ(Bravery(), "ok 8");
  level().traits.ChoiceSet({{"brave", -3}});
  ASSERT_TRUE(ReturnToBar(level()));
  EXPECT_EQ(Bravery(), "ok 5");
  ASSERT_TRUE(RelaunchChapter(level(), "level1"));
  EXPECT_EQ(Bravery(), "ok 5");
  EXPECT_EQ(driver.Run("done opn_hall"), "ok yes");

  // Somebody else is played meanwhile.
  driver.Run("set progress.std.opn_hall.done 0");
  ASSERT_TRUE(LaunchChapter(level(), "level2"));
  EXPECT_EQ(Bravery(), "ok 6");
  ASSERT_TRUE(RelaunchChapter(level(), "level1"));
  EXPECT_EQ(Bravery(), "ok 5");
  ASSERT_TRUE(RelaunchChapter(level(), "level2"));
  EXPECT_EQ(Bravery(), "ok 6");
}

TEST_F(StoryTest, ATaskEndsWithItsChapter) {
  const auto task_after = [this](bool (*leave)(Level&)) {
    level().interface.KeyTaskAdd("findway");
    EXPECT_TRUE(leave(level()));
    driver.Run("settle");
    return level().progress.Task();
  };
  const auto launch = [](Level& level) { return LaunchChapter(level, "level1"); };
  EXPECT_EQ(task_after(launch), "");
  EXPECT_EQ(task_after(ReturnToBar), "findway");  // the bar's own
  EXPECT_EQ(task_after(launch), "");
  EXPECT_EQ(task_after([](Level& level) { return RelaunchChapter(level, "level2"); }), "told");
}

TEST_F(StoryTest, AFearThatWasNotChosenYetIsTheReadersOwn) {
  EXPECT_EQ(MainPhobia(level().progress, Fear::WEAPONS, "knifes"), "knifes");
  driver.Run(R"(set progress.bar.win_phobias.main_phobias ["guns", "dolls"])");
  EXPECT_EQ(MainPhobia(level().progress, Fear::FIGURES, "clowns"), "dolls");
  EXPECT_EQ(MainPhobia(level().progress, Fear::CREATURES, "rats"), "rats");
}

}  // namespace

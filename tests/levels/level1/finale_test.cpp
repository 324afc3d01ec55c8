// What a walk to the best ending does not show: wrong strokes at the altar, and the other ways out of the cave.
#include "game/places/module.h"
#include "game/story.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

class Outskirts : public Playing {
 protected:
  // The numbers of the regions that have this paint, or none.
  std::vector<int> Painted(const Value& dye) {
    const Value paints = Value::parse(Ask("state progress.std.win_paint.paints"));
    std::vector<int> regions;
    for (int i = 0; i < int(paints.size()); ++i) {
      if (paints[i] == dye) regions.push_back(i + 1);
    }
    return regions;
  }
};

TEST_F(Outskirts, LinkedRegionsTakeTheLastPaintAndKeepItUntilAReset) {
  Do({"start level1", "read", "give opn_outskirtsvillage use_bottlepaint", "goto rm_outskirtsvillage",
      "goto zz_altar", "click spr_altar_7"});
  EXPECT_EQ(Painted(false).size(), 29);
  Do({"click obj_altar_paint_green", "click spr_altar_7", "click spr_altar_18", "click obj_altar_paint_red",
      "click spr_altar_5", "switch level1", "goto zz_altar"});
  EXPECT_THAT(Painted("red"), testing::ElementsAre(5, 7, 8));
  EXPECT_THAT(Painted("green"), testing::ElementsAre(18));

  level().FindModule("rm_outskirtsvillage")->Reset("win_paint");
  Do({"wait 1", "click spr_altar_25"});
  EXPECT_THAT(Painted("red"), testing::ElementsAre(25));
  EXPECT_EQ(Painted(false).size(), 28);
  Do({"click spr_altar_template", "click obj_altar_template_quit", "skip", "click spr_altar_shovel"});
}

class Cave : public Playing {
 protected:
  void Enter(int trust, int choice = 2) {
    Do({"start level1", "read", "give opn_outskirtsvillage use_amuletfrommonsters see_breakingbarrier",
        "set progress.bar.choice_set.set.girl_in_white " + std::to_string(trust),
        "set progress.std.choice_1_1.state.choice " + std::to_string(choice), "goto ho_incave"});
  }
  // Nothing is waited for after the last.
  void Find(int stage, int objects) {
    for (int i = 1; i <= objects; ++i) {
      Ask("settle");
      Ask("click spr_incave_stage" + std::to_string(stage) + "_obj" + std::to_string(i));
    }
  }
  double Strength() { return std::stod(Ask("state progress.std.win_incave.state.player.cur_level_hp")); }
  bool Plays(const std::string& film) { return level().scene.IsPlaying("vid_incave_finalstory_" + film); }
  void ExpectBackInTheBar(int ending) {
    Do({"read", "wait 1"});
    EXPECT_EQ(level().plan.name, "bar");
    EXPECT_TRUE(IsChapterFinished(level(), 1));
    EXPECT_EQ(ChapterEnding(level(), 1), ending);
  }
};

TEST_F(Cave, WithoutHerTrustSheStrikesAtOnceAndTheFirstChoiceTellsHow) {
  for (const auto& [choice, film] : {std::pair{1, "1_1_1"}, {3, "1_1_2"}}) {
    Enter(4, choice);
    Find(1, 8);
    Ask("wait 8");
    EXPECT_TRUE(Plays(film)) << film;
    ExpectBackInTheBar(1);
  }
}

TEST_F(Cave, WhoeverLeavesWhileSheStrikesFindsTheEnding) {
  Enter(4);
  Find(1, 8);
  Ask("wait 3");
  driver.game().LevelSwitch("level1");
  Ask("wait 4");
  EXPECT_TRUE(Plays("1_1_2")) << "and she does not strike again";
}

TEST_F(Cave, TheSecondBlowEndsTheBattleAlsoAfterAReload) {
  Enter(5);
  Find(1, 8);
  Ask("wait 37");
  EXPECT_EQ(Strength(), 0.5);
  Ask("wait 34");
  EXPECT_EQ(Strength(), 0.5);
  Ask("wait 1.5");
  EXPECT_EQ(Strength(), 0);
  Ask("switch level1");
  ExpectBackInTheBar(2);

  // Whoever comes back into the finished chapter sees how it ended.
  Do({"set currentprogress \"std\"", "set progress.std.common.currentroom \"rm_outskirtsvillage\"",
      "switch level1"});
  Ask("click gho_outskirtsvillage_incave");
  Ask("wait 3");
  EXPECT_TRUE(Plays("1_2"));
  ExpectBackInTheBar(2);
}

TEST_F(Cave, ARoundClearsHerPointsAndNoBlowFollowsTheLastSeal) {
  Enter(5);
  Find(1, 8);
  Ask("wait 60");
  Find(2, 4);
  // The game is left while the last seal of the round still flies.
  Do({"switch level1"});
  Find(3, 3);
  Ask("wait 24");
  ASSERT_EQ(Ask("state progress.std.win_incave.state.ghost.cur_point"), "2");
  Ask("wait " + std::to_string(level().scene.TimeLeft("tmr_incave_hp_ghost") - 0.5));
  Ask("click spr_incave_stage3_obj4");
  Ask("wait 15");
  EXPECT_EQ(Strength(), 0.5);
  ExpectBackInTheBar(3);
}

TEST_F(Cave, HerClockStandsStillWhileThePlayerIsOutside) {
  Enter(5);
  Find(1, 8);
  Do({"wait 37", "click grm_incave_outskirtsvillage", "wait 100", "click gho_outskirtsvillage_incave"});
  EXPECT_EQ(Strength(), 0.5);
  Ask("wait 36");
  EXPECT_EQ(Strength(), 0);
}

TEST_F(Cave, AReplayThatIsLostEndsWithoutTouchingTheStory) {
  Do({"start level1 replay:ho_incave", "set progress.bar.choice_set.set.girl_in_white 0"});
  Find(1, 8);
  Ask("wait 70");
  EXPECT_THAT(Ask("room"), HasSubstr("ho_incave"));
  Ask("wait 8");
  EXPECT_EQ(level().plan.name, "menu");
  EXPECT_FALSE(IsChapterFinished(level(), 1));
}

}  // namespace

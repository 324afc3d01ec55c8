// Awards and collectibles: each counts once for a player, whatever is clicked, left or played again.
#include <gmock/gmock.h>

#include "game/interface/interface.h"
#include "game/places/navigation.h"
#include "game/player/achievements.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "tests/playing.h"

using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class AwardsTest : public Playing {
 protected:
  // The thought of the first visit has to be hidden and the scene settled again, or it would still
  // be up when a test starts to click. The folder stays the same, so a later start in one test
  // would meet the same player.
  void Start(const std::string& edition = "collector") {
    Ask("start --edition " + edition + " --profiles " + folder.path() + " sample");
    Ask("settle");
    level().interface.BBTHide();
    Ask("settle");
  }
  void Visit(const std::string& room) {
    level().navigation.GotoRoom(room);
    Ask("settle");
    level().interface.BBTHide();
    Ask("settle");
  }
  // Resets the standard progress and enters the level again, as a player does who begins a new
  // game. Awards, their counters and collected pieces are expected to outlive this.
  void PlayAgainFromTheStart() {
    level().profiles.ProgressReset("std", true);
    level().kx_global["see_tutorial"]["state"]["no"] = -1;  // who begins anew would get explanations anew
    Ask("switch sample");
    level().interface.BBTHide();
    Ask("settle");
  }
  // Goes through the positions from 1 until none is left, so the names come in the order of the
  // positions.
  std::vector<std::string> Held() {
    std::vector<std::string> held;
    for (int position = 1; const Achievement* achievement = Achievements::AtPosition(position); ++position)
      if (level().achievements.IsHeld(achievement->name)) held.push_back(achievement->name);
    return held;
  }
  int Counter(const std::string& name) { return level().kx_global["achievements"]["count"][name].get<int>(); }
};

TEST_F(AwardsTest, AQuickSearchWithoutHelpEarnsItsAwardsOnce) {
  Start();
  const auto search = [this] {
    Visit("ho_attic");
    for (const char* thing :
         {"bottle", "doll", "mask", "moth", "teacup", "hourglass", "horseshoe", "feather1"})
      Ask(std::string("click spr_attic_") + thing);
    // The pause sets the ninth find apart from the eight quick ones. Nothing waits after the last
    // click, so the next check sees what is held at that very moment.
    Ask("wait 2");
    Ask("click spr_attic_feather2");
  };
  const auto earned =
      UnorderedElementsAre("not_skip_ho_5", "ho_one_min", "ho_three_obj_three", "ho_five_obj_five");
  search();
  // Held before all of them have been shown, so that none is lost when the player leaves now.
  EXPECT_THAT(Held(), earned);
  Ask("switch sample");
  EXPECT_THAT(Held(), earned);

  PlayAgainFromTheStart();
  search();
  Ask("wait 0.1");
  EXPECT_THAT(Held(), earned);
  // The second win is counted, though the awards held are the same as after the first.
  EXPECT_EQ(Counter("win_ho"), 2);
}

TEST_F(AwardsTest, TheTimeOfASceneCountsOnlyWhileThePlayerIsThere) {
  Start();
  // The time played in a scene, the series expected in the counter "ho_3" after its win, and the
  // award for the time, null where none is due. The last case takes 601 seconds and sets the
  // series back from 3 to 0.
  struct Case {
    double seconds;
    int series;
    const char* award;
  };
  // In a row; each scene has a name of its own.
  const Case cases[] = {
      {59, 1, "ho_one_min"}, {179, 2, nullptr}, {179, 3, "ho_three_1"}, {601, 0, "ho_ten_min"}};
  int number = 0;
  for (const Case& scene : cases) {
    SCOPED_TRACE(scene.seconds);
    const std::string place = "ho_case" + std::to_string(++number);
    level().achievements.PassingHoStart(place);
    // Half the time is played before the break and half after it. With 59 seconds that is 29.5
    // twice; if the 130 seconds away counted too, it would be 189 and the award for one minute
    // would be missed.
    Ask("wait " + std::to_string(scene.seconds / 2));
    level().achievements.PassingHoStop(place);
    Ask("wait 130");
    Ask("switch sample");
    level().achievements.PassingHoStart(place);
    Ask("wait " + std::to_string(scene.seconds / 2));
    // Taken just before the win, so that only what this scene earns is compared below.
    const std::size_t held = Held().size();
    level().achievements.PassingHoWin(place);
    // A second report of the same win must change nothing: the series still grows by one and no
    // further award comes.
    level().achievements.PassingHoWin(place);
    EXPECT_EQ(Counter("ho_3"), scene.series);
    EXPECT_TRUE(!scene.award || level().achievements.IsHeld(scene.award));
    // The first and the third scene without a hint earn something, too.
    EXPECT_EQ(Held().size(), held + (scene.award ? 1 : 0) + (number == 1 || number == 3));
  }
}

TEST_F(AwardsTest, OnlyPuzzlesThatWereNotSkippedCount) {
  Start();
  // Started and won with no time between, so each of these puzzles is a quick one.
  const auto win = [this](const std::string& game) {
    level().achievements.PassingMgStart(game);
    level().achievements.PassingMgWin(game);
  };
  // The mark of a skipped puzzle is set by hand before the win is reported.
  level().progress.Entry("win_skipped")["skip_clk"] = true;
  win("skipped");
  EXPECT_THAT(Held(), IsEmpty());
  for (int i = 1; i <= 18; ++i) win("game" + std::to_string(i));
  EXPECT_THAT(Held(), UnorderedElementsAre("mg_one_min_1", "not_skip_mg_1", "not_skip_mg_2", "not_skip_mg_3",
                                           "not_skip_mg_4", "not_skip_mg_5"));
  level().progress.current = "scr";
  win("replayed");
  // Twenty wins were reported, but the skipped one and the one under "scr" are left out, which
  // leaves 18.
  EXPECT_EQ(Counter("win_mg"), 18);
}

TEST_F(AwardsTest, WithoutTheirRoomsThereAreNoAwardsAndNoCollectibles) {
  Start("free");
  level().achievements.PassingMgWin("game");
  // The win is still counted in this edition; it just brings no award.
  EXPECT_EQ(Counter("win_mg"), 1);
  EXPECT_THAT(Held(), IsEmpty());
  EXPECT_EQ(Ask("exists spr_kitchen_collect2_item24"), "no");
  Visit("rm_trail");
  EXPECT_EQ(Ask("exists spr_trail_collect_item"), "no");
  EXPECT_EQ(Ask("state collectibles2.count"), "0");
}

TEST_F(AwardsTest, WhatIsTakenStaysTaken) {
  // The room and the thing to click there, the event that records it, the counter it raises, and
  // the card that appears on the click.
  struct Case {
    const char *room, *thing, *event, *counter, *card;
  };
  const Case cases[] = {{"rm_kitchen", "spr_kitchen_collect2_item24", "get_collect2_obj_24", "get_collect2",
                         "obj_int_button_collectibles2"},
                        {"rm_trail", "spr_trail_collect_item", "get_collect_item_0_1", "get_collect",
                         "obj_int_button_collectibles"}};
  Start();
  for (const Case& taken : cases) {
    SCOPED_TRACE(taken.thing);
    Visit(taken.room);
    Ask(std::string("click ") + taken.thing);
    EXPECT_EQ(Ask(std::string("get ") + taken.card + " visible"), "true");
    // The player leaves while it still glitters.
    Ask("switch sample");
    Visit(taken.room);
    EXPECT_EQ(Ask(std::string("exists ") + taken.thing), "no");

    PlayAgainFromTheStart();
    Visit(taken.room);
    EXPECT_EQ(Ask(std::string("exists ") + taken.thing), "no");
    EXPECT_EQ(Ask(std::string("done ") + taken.event), "yes");
    // The event is done in the new game's progress and under "scr" as well, so neither offers the
    // piece again.
    EXPECT_EQ(Ask("state progress.scr." + std::string(taken.event) + ".done"), "1");
    // Checked after the second game, so a piece given twice would show here as 2.
    EXPECT_EQ(Counter(taken.counter), 1);
  }
  EXPECT_EQ(Ask("state collectibles2.count"), "1");
  // The name kept is the end of the event's name: get_collect_item_0_1 leaves "0_1".
  EXPECT_EQ(Ask("state collect.objects_name"), "[\"0_1\"]");
}

}  // namespace

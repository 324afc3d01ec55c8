// Searches and puzzles in the shapes that the sample level does not have. They borrow its objects.
#include <gmock/gmock.h>

#include "game/content/planned_module.h"
#include "game/content/puzzle.h"
#include "game/content/seek.h"
#include "game/interface/interface.h"
#include "game/interface/search/search_list.h"
#include "game/play/clock.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "tests/playing.h"
#include "tests/sample/sample.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Games : public Playing {
 protected:
  void Start(const std::string& module, Rows (*rows)()) {
    LevelPlan plan = SampleLevel();
    *std::ranges::find(plan.modules, module, &ModulePlan::name) = Plan(module, rows);
    driver.levels = {plan};
    Restart();
    Do("give see_light use_lantern");
    Do("goto " + module);
  }
  void Restart() { Do("start --profiles " + folder.path() + " sample"); }
  std::string Thought() { return Do("get txt_int_blackbartext text"); }
  void Quit() { driver.Run("close"); }
  bool TakesInput(const std::string& object) { return level().scene.Get(object).input; }

  Names Hint() {
    Names objects;
    for (const HintTarget& target : level().interface.TaskPanelGetHoHint()) objects.push_back(target.object);
    return objects;
  }
  Names Marked() {
    Names tasks;
    for (const HoTask& task : level().interface.Find<SearchList>()->search()->tasks()) {
      if (task.marked) tasks.push_back(task.name);
    }
    return tasks;
  }
};

// The axe frees the book, in which the doll lies; then the mask comes by itself, and the bell is the prize.
Rows DeepAttic() {
  return {
      Exit{"rm_kitchen"},
      Seek{.tasks = {{"bottle"},
                     {.name = "doll", .behind = {"book"}},
                     {.name = "mask", .behind = {"second"}, .listed = Handled("attic", "second")}},
           .handlings = {{.name = "use_axe", .object = "spr_attic_axe", .onto = "spr_attic_frame"},
                         {.name = "second", .behind = {"bottle", "doll"}, .play = {Wait(1)}}},
           .lids = {{.name = "book",
                     .object = "spr_attic_book",
                     .shut_by = {"spr_attic_apple"},
                     .behind = {"use_axe"},
                     .covers = true}},
           .play = {Wait(3)}},
      Get{.item = "oldlantern", .event = "get_lantern", .object = "spr_attic_bell", .needs = "win_attic"},
  };
}

TEST_F(Games, ASearchLeadsThroughWhatLiesBehindWhatAndKeepsItsPrize) {
  Start("ho_attic", DeepAttic);
  EXPECT_THAT(Marked(), ElementsAre("doll"));
  EXPECT_FALSE(level().scene.Get("obj_int_taskpanel_task_3").visible);
  Do("drag spr_attic_axe spr_attic_mask");
  EXPECT_THAT(Thought(), testing::StartsWith("bbt_wrongapply"));
  EXPECT_FALSE(TakesInput("spr_attic_book"));
  Do("drag spr_attic_axe spr_attic_frame");
  Quit();
  Restart();
  EXPECT_FALSE(level().scene.Exists("spr_attic_axe"));

  Do("click spr_attic_book");
  EXPECT_THAT(Marked(), ElementsAre("bottle"));
  EXPECT_FALSE(TakesInput("spr_attic_bottle"));
  Do("click spr_attic_doll");
  EXPECT_THAT(Hint(), ElementsAre("spr_attic_apple"));
  Do("click spr_attic_apple");
  Do("click spr_attic_bottle");
  EXPECT_TRUE(level().scene.Get("obj_int_taskpanel_task_3").visible);

  driver.Run("click spr_attic_mask");
  driver.Run("wait 2.5");
  EXPECT_FALSE(level().progress.IsEventDone("win_attic")) << "its ending still plays";
  Quit();
  Restart();
  EXPECT_EQ(Do("room"), "rm_kitchen");
  Do("goto ho_attic");
  EXPECT_EQ(Do("windows"), "");
  Do("click spr_attic_bell");
  EXPECT_EQ(Do("room"), "rm_kitchen");
  EXPECT_THAT(Do("inventory"), HasSubstr("oldlantern"));
}

TEST_F(Games, TheHintShowsTheFirstStepOfAChain) {
  Start("ho_attic", DeepAttic);
  Do("click spr_attic_bottle");
  EXPECT_THAT(Hint(), ElementsAre("spr_attic_axe", "spr_attic_frame"));
}

TEST_F(Games, ANoteWithTheLastFindIsPutAwayBeforeTheCardComes) {
  Start("ho_attic", []() -> Rows {
    return {Exit{"rm_kitchen"}, Seek{.tasks = {{.name = "doll", .behind = {"book"}}},
                                     .lids = {{.name = "book", .object = "spr_attic_book", .covers = true}},
                                     .reward = "knife"}};
  });
  Do("click spr_attic_book");
  Do("click spr_attic_doll");
  EXPECT_EQ(Do("windows"), "int_dialog_ho");
  EXPECT_FALSE(IsOpen("attic", "book")(level()));
}

struct Strip {
  void Install(Place& place) const {
    Scene& scene = place.level.scene;
    scene.Create("obj_attic_taskpanel", Kind::GROUP);
    double x = 0;
    for (const std::string task : {"bottle", "doll", "mask"}) {
      scene.Create("spr_attic_taskpanel_" + task, Kind::GROUP, "obj_attic_taskpanel");
      scene.Set("spr_attic_taskpanel_" + task, {.x = x += 100});
    }
  }
};

TEST_F(Games, PicturesMoveUpInAListThatShowsOnlySoMany) {
  Start("ho_attic", []() -> Rows {
    return {Strip(), Exit{"rm_kitchen"},
            Seek{.tasks = {{"bottle"}, {"doll"}, {"mask"}}, .list = {.pictures = true, .at_once = 2}}};
  });
  const auto picture = [this](const std::string& task) {
    return level().scene.Get("spr_attic_taskpanel_" + task);
  };
  EXPECT_TRUE(level().scene.IsLive("obj_attic_taskpanel"));
  EXPECT_EQ(picture("mask").alp, 0);
  EXPECT_FALSE(TakesInput("spr_attic_mask"));
  Do("click spr_attic_bottle");
  EXPECT_EQ(picture("bottle").scale_x, 0);
  EXPECT_EQ(picture("doll").x, 100);
  EXPECT_EQ(picture("mask").x, 200);
  Do("click spr_attic_mask");
  Do("click grm_attic_kitchen");
  EXPECT_TRUE(level().scene.Get("obj_int_taskpanel").visible) << "the next scene has words";
}

TEST_F(Games, AFindLeavesAllOtherPicturesOfTheListAsTheyAre) {
  Start("ho_attic", []() -> Rows {
    return {Strip(), Exit{"rm_kitchen"},
            Seek{.tasks = {{"bottle"}, {"doll"}, {"mask"}}, .list = {.pictures = true}}};
  });
  driver.Run("click spr_attic_bottle");
  driver.Run("wait 0.1");
  EXPECT_EQ(level().scene.Get("spr_attic_taskpanel_doll").alp, 1);
}

TEST_F(Games, AReplayIsLeftAtItsWinBeforeTheStoryGoesOn) {
  Start("mg_shrine", []() -> Rows {
    Rows rows = Shrine();
    rows.push_back(Due{.event = "see_finalstory3", .needs = "win_shrine"});
    return rows;
  });
  level().progress.current = "scr";
  for (const std::string stone : {"1", "1", "3"}) Do("click spr_shrine_stone" + stone);
  EXPECT_TRUE(level().IsMenu());
  EXPECT_EQ(Do("state progress.scr.win_shrine.done"), "1");
  EXPECT_NE(Do("state progress.scr.see_finalstory3.done"), "1");
}

TEST_F(Games, AGameThatIsWonFromOutsideIsLeftAndGivesTheBarBack) {
  Start("ho_attic", Attic);
  Do("give win_attic");
  EXPECT_EQ(Do("room"), "rm_kitchen");
  EXPECT_EQ(level().interface.Find<SearchList>()->search(), nullptr);
  Do("goto mg_shrine");
  Do("give win_shrine");
  EXPECT_EQ(level().mini_games.GetCurrentMiniGame(), "");
  EXPECT_EQ(level().scene.Get("spr_shrine_stone2").ang, 0);
}

// Two presses on the rope solve it, once the key is taken.
class Rope : public Puzzle {
 public:
  explicit Rope(Place& place) : Puzzle(place, {.name = "rope", .needs = "get_key", .play = {Wait(2)}}) {
    Clickable("spr_cupboard_candle", [this] { MakeMove(State().get<int>() + 1); });
  }

 private:
  Value Start() const override { return 0; }
  Value Solution() const override { return 2; }
  void Draw() override { scene.Set("spr_cupboard_candle", {.ang = State().get<int>() * 0.1}); }
};

TEST_F(Games, APuzzleInACloseUpWaitsForItsNeedsAndFinishesAnInterruptedWin) {
  Start("rm_kitchen", []() -> Rows { return {Zone{.name = "cupboard", .rows = {Own<Rope>()}}}; });
  Do("goto zz_cupboard");
  EXPECT_FALSE(TakesInput("spr_cupboard_candle"));
  EXPECT_EQ(level().mini_games.GetCurrentMiniGame(), "");
  Do("give get_key");
  EXPECT_EQ(level().mini_games.GetCurrentMiniGame(), "rope");
  Do("click spr_cupboard_candle");
  Do("click subroom_input");
  EXPECT_EQ(level().mini_games.GetCurrentMiniGame(), "");

  Do("goto zz_cupboard");
  driver.Run("click spr_cupboard_candle");
  Quit();
  Restart();
  EXPECT_FALSE(level().progress.IsEventDone("win_rope"));
  Do("goto zz_cupboard");
  EXPECT_TRUE(level().progress.IsEventDone("win_rope"));
  EXPECT_EQ(Do("zones"), "");
}

TEST_F(Games, ASearchInACloseUpEndsWithoutACard) {
  Start("rm_kitchen", []() -> Rows {
    const Seek seek{.tasks = {{"key"}, {"matches"}}};
    return {Zone{.name = "cupboard", .until = Never(), .rows = {Zone{.name = "drawer", .rows = {seek}}}}};
  });
  for (const std::string object : {"gzz_kitchen_cupboard", "gzz_kitchen_drawer", "spr_drawer_key"})
    Do("click " + object);
  EXPECT_EQ(level().interface.TaskMiniPanelGetHoHint().at(0).object, "spr_drawer_matches");
  Do("click spr_drawer_matches");
  EXPECT_TRUE(level().progress.IsEventDone("win_drawer"));
  EXPECT_EQ(Do("zones"), "zz_cupboard");
  EXPECT_FALSE(level().scene.Get("obj_int_taskminipanel").visible);
}

TEST_F(Games, TheHintLeadsBackToTheSearchUnderACloseUp) {
  Start("rm_kitchen", []() -> Rows {
    return {
        Zone{.name = "cupboard",
             .rows = {Seek{.tasks = {{"candle"}, {"letter"}}}, Zone{.name = "drawer", .until = Never()}}}};
  });
  for (const std::string gate : {"gzz_kitchen_cupboard", "gzz_kitchen_drawer"}) Do("click " + gate);
  EXPECT_EQ(level().interface.TaskMiniPanelGetHoHint().at(0).object,
            "obj_int_frame_subroom_button_zz_drawer");
}

int strikes = 0;

class Pendulum : public Actor {
 public:
  explicit Pendulum(Place& place) : Actor(place) {
    scene.Create("tmr_pendulum", Kind::TIMER, place.Root());
    RunClock(level, "tmr_pendulum", 1, [] { ++strikes; });
  }
};

TEST_F(Games, AClockStandsStillUnderWhateverLiesOverItsPlace) {
  Start("rm_kitchen", []() -> Rows { return {Own<Pendulum>(), Zone{.name = "cupboard", .until = Never()}}; });
  const auto struck = [this](const std::string& command) {
    Do(command);
    strikes = 0;
    driver.Run("wait 3.1");
    return strikes;
  };
  EXPECT_GE(struck("room"), 3);
  level().interface.DialogShow("hnt_not_ready");
  EXPECT_EQ(struck("room"), 0) << "under a card";
  level().interface.DialogHide();
  EXPECT_GE(struck("room"), 3);
  EXPECT_EQ(struck("click gzz_kitchen_cupboard"), 0) << "under a close-up";
  EXPECT_GE(struck("click subroom_input"), 3);
  level().interface.MapShow();
  EXPECT_EQ(struck("room"), 0) << "under the map";
}

}  // namespace

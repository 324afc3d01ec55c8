// Hidden-object scenes and small searches, played as a player would: nothing that was found is lost, given
// twice or locks the game up, and whoever asks for help gets some.
#include <gmock/gmock.h>

#include <filesystem>

#include "game/interface/interface.h"
#include "game/interface/unused/small_search_button.h"
#include "game/places/events.h"
#include "game/places/navigation.h"
#include "game/places/zones.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "tests/playing.h"

using testing::AnyOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class SearchesTest : public Playing {
 protected:
  SearchesTest() { Start(); }

  void Start(const std::string& options = "") {
    Ask("start --profiles " + players + " " + options + " sample");
    // Runs with everything that the scene gives.
    level().events.AddSubscriber("win_attic",
                                 [this] { rewards += level().progress.IsEventDone("win_attic"); });
    Ask("settle");
    level().interface.BBTHide();  // the thought of the first visit
    Ask("settle");
  }
  void Enter() {
    level().navigation.GotoRoom("ho_attic");
    Ask("settle");
  }
  void Find(std::initializer_list<const char*> things) {
    for (const std::string thing : things) Ask("click spr_attic_" + thing);
  }
  int StruckLines() {
    int struck = 0;
    for (int line = 1; line <= 12; ++line) {
      const std::string number = std::to_string(line);
      struck += driver.engine().scene.Get("obj_int_taskpanel_task_" + number).visible &&
                driver.engine().scene.Get("spr_taskpanel_task_line_" + number).visible;
    }
    return struck;
  }

  const ScratchFolder scratch_;
  const std::string players = scratch_.path();
  int rewards = 0;
};

TEST_F(SearchesTest, GoesOnWhereThePlayerLeftIt) {
  Enter();
  Find({"bottle", "doll", "mask", "moth", "teacup"});
  Ask("settle");
  EXPECT_EQ(StruckLines(), 5);
  Ask("click grm_attic_kitchen");
  Ask("settle");
  Ask("close");

  Start();
  Enter();
  EXPECT_EQ(StruckLines(), 5);
  for (const std::string thing : {"bottle", "doll", "mask", "moth", "teacup"}) {
    EXPECT_EQ(Ask("exists spr_attic_" + thing), "no");
  }

  Find({"hourglass", "horseshoe", "feather1", "feather2"});
  Ask("settle");
  EXPECT_EQ(Ask("windows"), "int_dialog_ho");
  EXPECT_EQ(rewards, 0);
  Ask("press 200 200");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_kitchen");
  EXPECT_EQ(Ask("windows"), "");
  EXPECT_EQ(Ask("inventory"), "oldlantern");
  EXPECT_EQ(rewards, 1);
}

// Whatever happens around the last find, the player has the game in hand again and the reward once.
TEST_F(SearchesTest, EndsOnceWhateverHappens) {
  const std::map<std::string, std::function<void()>> interruptions = {
      {"the last object is clicked twice",
       [this] {
         const Vec here = driver.engine().input.Cursor();
         Ask("press " + std::to_string(here.x) + " " + std::to_string(here.y));
       }},
      {"the player is taken away during the last effect",
       [this] { level().navigation.GotoRoom("rm_kitchen"); }},
      {"the game ends during the last effect",
       [this] {
         Ask("close");
         Start();
       }},
      {"the card is clicked twice",
       [this] {
         Ask("wait 2");
         Ask("press 300 300");
         Ask("press 300 300");
       }},
  };
  for (const auto& [what, interrupt] : interruptions) {
    SCOPED_TRACE(what);
    std::filesystem::remove_all(players);
    Start();
    rewards = 0;
    Enter();
    Find({"bottle", "doll", "mask", "moth", "teacup", "hourglass", "horseshoe", "feather1", "feather2"});
    Ask("wait 0.5");
    interrupt();
    Ask("settle");
    if (Ask("windows") != "") Ask("press 300 300");
    Ask("settle");
    EXPECT_EQ(Ask("room"), "rm_kitchen");
    EXPECT_LE(rewards, 1);  // none is seen of what the start of the game brings back
    EXPECT_EQ(Ask("inventory"), "oldlantern");
    // The room takes clicks again.
    EXPECT_EQ(Ask("at 414 455"), "gzz_kitchen_cupboard");
  }
}

TEST_F(SearchesTest, HintsAloneLeadToTheEnd) {
  Enter();
  // Covers the moth for good and takes clicks: no hint may point there before it is gone.
  Scene& scene = driver.engine().scene;
  const Object moth = scene.Get("spr_attic_moth");
  scene.Create("obj_attic_lid", Kind::GROUP, "ho_attic");
  scene.Set("obj_attic_lid", {.x = moth.x, .y = moth.y, .area = Rect{-90, -90, 180, 180}});

  for (int finds = 0; finds < 9; ++finds) {
    if (finds == 8) scene.Delete("obj_attic_lid");
    const auto hint = level().interface.TaskPanelGetHoHint();
    ASSERT_EQ(hint.size(), 1u) << "after " << finds;
    EXPECT_EQ(driver.engine().input.ObjectAt(hint[0].at), hint[0].object);
    Ask("press " + std::to_string(hint[0].at.x) + " " + std::to_string(hint[0].at.y));
    Ask("wait 1");
  }
  Ask("settle");
  EXPECT_EQ(Ask("windows"), "int_dialog_ho");
}

TEST_F(SearchesTest, AHintSparklesForAWhile) {
  Enter();
  Ask("messages");
  level().interface.TaskPanelHoHintShow();
  EXPECT_EQ(Ask("messages"), "Command_Effect_ShowHoHint");
  const auto sparkles = [this] { return driver.engine().scene.Children("obj_int_effects_impl"); };
  EXPECT_THAT(sparkles(), ElementsAre(HasSubstr("anm_int_effects_ho_hint_spr_attic_")));
  Ask("wait 3.1");
  EXPECT_THAT(sparkles(), IsEmpty());

  level().interface.TaskPanelHoHintShow();
  level().navigation.GotoRoom("rm_kitchen");
  Ask("wait 1");
  EXPECT_THAT(sparkles(), IsEmpty());
}

// The search without a list: a button counts, and the card comes at the end.
TEST_F(SearchesTest, CountedSearch) {
  level().interface.WidgetAdd("InterfaceWidget_ButtonMiniHo");
  SmallSearchButton& button = *level().interface.Find<SmallSearchButton>();
  level().progress.Entry("get_coins")["found"] = {"spr_cupboard_letter"};
  int completed = 0;
  level().navigation.GotoSubRoom("zz_cupboard");
  Ask("settle");
  button.Show({.event = "get_coins",
               .zone = "zz_cupboard",
               .picture = "spr_cupboard_candle",
               .objects = {"spr_cupboard_letter", "spr_cupboard_candle"},
               .complete = [&] { ++completed; }});
  Ask("settle");
  EXPECT_EQ(Ask("exists spr_cupboard_letter"), "no");
  EXPECT_EQ(Ask("get txt_int_button_mini_ho_count says"), "1/2");

  button.MiniHoTaskFind("spr_cupboard_candle");
  Ask("settle");
  EXPECT_EQ(Ask("done get_coins"), "yes");
  EXPECT_EQ(completed, 0);
  Ask("press 200 200");
  Ask("settle");
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Ask("room"), "rm_kitchen");
}

// Where the bar and the list share the lower edge, the tab that is clicked brings its own to the front.
TEST_F(SearchesTest, TabsSwitchBetweenBarAndList) {
  level().interface.WidgetAdd("InterfaceWidget_TaskHeader", 12);
  Enter();
  const Scene& scene = driver.engine().scene;
  EXPECT_FALSE(scene.Get("int_inventory").input);
  Ask("click obj_int_taskheader_inventory");
  Ask("settle");
  EXPECT_TRUE(scene.Get("int_inventory").input);
  EXPECT_GT(scene.Get("int_inventory").z, scene.Get("int_taskpanel").z);
  Find({"moth"});
  EXPECT_GE(scene.Get("int_taskpanel").z, scene.Get("int_inventory").z) << "every find shows the list";
}

TEST_F(SearchesTest, MiniGamesGoOnWhereThePlayerLeftThem) {
  MiniGames& games = level().mini_games;
  EXPECT_FALSE(games.MiniGameHide("lock")) << "was never shown";
  EXPECT_TRUE(games.MiniGameShow("lock"));
  EXPECT_EQ(games.GetCurrentMiniGame(), "lock");
  EXPECT_TRUE(games.MiniGameHide("lock"));
  EXPECT_EQ(games.GetCurrentMiniGame(), "");
  EXPECT_FALSE(games.MiniGameShow("lock")) << "is no first showing";
  level().progress.SetEventDone("win_lock");
  EXPECT_FALSE(games.MiniGameHide("lock")) << "is won";
}

// However many tasks and however long their names: each has its place on the panel.
TEST_F(SearchesTest, AllTasksFitThePanel) {
  Enter();
  Scene& scene = driver.engine().scene;
  const Vec half = scene.Size("spr_int_taskpanel") * 0.5;
  for (int count = 1; count <= 12; ++count) {
    SCOPED_TRACE(count);
    std::vector<HoTask> tasks;
    for (int i = 0; i < count; ++i) {
      tasks.push_back({.name = "pair of silver scissors " + std::to_string(i), .count = 1 + i % 2});
    }
    level().interface.TaskPanelShow(tasks);
    std::vector<Rect> taken;
    for (int line = 1; line <= count; ++line) {
      const std::string text = "txt_int_taskpanel_task_" + std::to_string(line);
      const Vec at = scene.PositionIn(text, "spr_int_taskpanel"), size = scene.Size(text);
      const Rect place{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
      EXPECT_LT(std::abs(at.x) + size.x / 2, half.x - 28);
      EXPECT_LT(std::abs(at.y) + size.y / 2, half.y - 4);
      for (const Rect& other : taken) EXPECT_EQ(Common(place, other).w * Common(place, other).h, 0);
      taken.push_back(place);
    }
  }
}

// Energy that came back during the scene is not counted as spent.
TEST_F(SearchesTest, PhonesHearOfFinishedScenes) {
  Start("--platform ios --edition free");
  Enter();
  Phone& phone = driver.engine().phone;
  level().kx_global["ho_hint_use"] = 2;
  level().kx_global["energy_count"] = phone.Energy();
  Value report;
  int begun = 0;
  phone.on_event = [&](const std::string& event, const Value& record) {
    if (event == "finishProgressionEvent") report = record;
    begun += event == "startProgressionEvent";
  };
  Find({"bottle", "doll", "mask", "moth", "teacup", "hourglass", "horseshoe", "feather1", "feather2"});
  Ask("settle");
  const int cost = 2 * phone.EnergyCost("hint");
  EXPECT_EQ(report["eventName"], "ho_attic");
  EXPECT_EQ(report["spent"], cost + 20);
  EXPECT_EQ(report["earned"], cost);

  // The clock of the won scene has ended: the next visit is a new one.
  Ask("press 300 300");
  Ask("settle");
  Enter();
  EXPECT_EQ(begun, 1);
}

}  // namespace

// What may open over what, and whom a press or the back key reaches meanwhile.
#include <gmock/gmock.h>

#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/telling/conversations.h"
#include "tests/driver.h"

namespace {

class WhatOpens : public testing::Test {
 protected:
  void Start(const std::string& options = "") {
    Run("start --edition collector " + options + " sample");
    Run("settle");
    interface().BBTHide();
    Run("settle");
  }
  std::string Run(const std::string& line) {
    const std::string answer = driver.Run(line);
    EXPECT_THAT(answer, testing::StartsWith("ok")) << line;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  void Play(const std::string& line) {
    Run(line);
    Run("settle");
  }
  // Whatever lies over it.
  void PressAt(const std::string& object) {
    const auto point = driver.engine().input.PointOn(object);
    ASSERT_TRUE(point) << object << " is not on the screen";
    Play("press " + std::to_string(point->x) + " " + std::to_string(point->y));
  }
  void Think() {
    interface().BBTShow("bbt_wrongapply_1");
    Run("settle");
  }
  bool Thinks() { return level().scene.Get("obj_int_blackbartext").y > 0; }
  void Talk() { level().conversations.DialogCharacterStart({.name = "farmer"}); }
  void WinTheAttic() {
    Run("goto ho_attic");
    for (const std::string thing :
         {"bottle", "doll", "hourglass", "teacup", "horseshoe", "mask", "moth", "feather1", "feather2"})
      Play("click spr_attic_" + thing);
  }
  Level& level() { return driver.level(); }
  Interface& interface() { return level().interface; }

  Driver driver;
};

TEST_F(WhatOpens, NoWayLeadsPastWhatTheStoryWaitsFor) {
  const std::pair<std::string, Action> WAITED_FOR[] = {{"int_dialog_character", [this] { Talk(); }},
                                                       {"int_dialog_ho", [this] { WinTheAttic(); }}};
  for (const auto& [widget, open] : WAITED_FOR) {
    Start();
    open();
    Run("settle");
    Play("key escape");
    EXPECT_EQ(Run("windows"), widget + " int_window");
    EXPECT_EQ(Run("get dialog_options_button_credits visible"), "false") << widget;
    Play("click dialog_options_button_right");
    EXPECT_EQ(Run("windows"), widget);
  }
}

TEST_F(WhatOpens, AnAwardCardWaitsUntilTheWinCardHasGone) {
  Start();
  WinTheAttic();
  interface().ShowAchievements("ho_one_min");
  Run("wait 10");
  Play("click obj_int_achievements_button");
  EXPECT_EQ(Run("room"), "ho_attic");
  EXPECT_EQ(Run("get obj_int_achievements visible"), "true");
  Play("click obj_int_dialog_ho_focus");
  Run("wait 5");
  EXPECT_EQ(Run("get obj_int_achievements visible"), "false");
}

TEST_F(WhatOpens, TheTaskCardTakesEveryClickAndTheBackKey) {
  for (const Action& answer :
       {Action([this] { PressAt("gzz_kitchen_cupboard"); }), Action([this] { Play("key escape"); })}) {
    Start();
    interface().KeyTaskAdd("findway");
    Run("settle");
    answer();
    EXPECT_EQ(Run("windows") + Run("zones"), "");
  }
}

TEST_F(WhatOpens, OneCardMakesWayForTheNext) {
  Start();
  interface().DialogHintShow("rm_trail");
  Play("click gzz_kitchen_cupboard");
  EXPECT_EQ(Run("windows"), "");
  level().navigation.CloseSubRoom();
  Run("settle");
  interface().DialogHintShow("rm_trail");
  Play("click obj_int_button_charinf_button");
  EXPECT_EQ(Run("windows"), "int_character_inf");
  interface().KeyTaskAdd("findway");
  EXPECT_EQ(Run("windows"), "int_dialog_task");
}

TEST_F(WhatOpens, AViewLeavesHiddenWhatTheRoomHasHidden) {
  Start();
  interface().WidgetSetVisible("InterfaceWidget_Button_Task", false);
  Play("click obj_int_button_map_button");
  Play("key escape");
  EXPECT_EQ(Run("get int_button_task visible"), "false");
}

TEST_F(WhatOpens, TheOptionsAnswerWhateverHappensBehindThem) {
  Start();
  Think();
  Play("key escape");
  EXPECT_FALSE(Thinks());
  level().input_lock.Lock(true);
  Run("click dialog_options_button_right");
  EXPECT_EQ(Run("windows"), "");
}

TEST_F(WhatOpens, AnItemIsNotUsedBehindAnything) {
  for (const Action& open : {Action([this] { Run("key escape"); }), Action([this] { Talk(); })}) {
    Start();
    Play("click spr_kitchen_knife");
    Run("hold inv_knife");
    const Vec rope = driver.engine().input.PointOn("obj_kitchen_use_knife").value();
    Run("hover " + std::to_string(rope.x) + " " + std::to_string(rope.y));
    open();
    Play("release");
    EXPECT_EQ(Run("inventory"), "knife");
  }
}

TEST_F(WhatOpens, TheBackKeyOfAPhoneWaitsForTheRoom) {
  Start("--platform android");
  level().navigation.GotoRoom("ho_attic");
  driver.engine().messages.Send("Event_Android_BackPressed");
  Run("settle");
  EXPECT_EQ(Run("windows"), "");
}

TEST_F(WhatOpens, APressReachesWhatLiesBelowAThoughtButNotBelowAPage) {
  Start("--tutorial");
  Think();
  Run("hover spr_kitchen_knife");
  EXPECT_EQ(driver.engine().input.ObjectAt(driver.engine().input.Cursor()), "spr_kitchen_knife");
  Play("click spr_kitchen_knife");
  EXPECT_FALSE(Thinks());
  EXPECT_EQ(Run("inventory"), "knife");

  // A question is not answered unseen.
  Talk();
  Run("settle");
  for (int page = 0; page < 2; ++page) Play("press 512 640");
  level().tutorial.TutorialShow(7);
  Run("settle");
  PressAt("spr_int_dialog_character_choise_1");
  Run("click spr_int_dialog_character_choise_2");
}

}  // namespace

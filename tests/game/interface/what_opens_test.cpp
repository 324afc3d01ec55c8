// What may open over what, and whom a press or the back key reaches meanwhile.
#include <gmock/gmock.h>

#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "game/telling/conversations.h"
#include "game/telling/timed_choice.h"
#include "tests/playing.h"

namespace {

class WhatOpens : public Playing {
 protected:
  void Start(const std::string& options = "") {
    Ask("start --edition collector " + options + " sample");
    Ask("settle");
    interface().BBTHide();
    Ask("settle");
  }
  // Whatever lies over it.
  void PressAt(const std::string& object) {
    const auto point = driver.engine().input.PointOn(object);
    ASSERT_TRUE(point) << object << " is not on the screen";
    Do("press " + std::to_string(point->x) + " " + std::to_string(point->y));
  }
  void Think() {
    interface().BBTShow("bbt_wrongapply_1");
    Ask("settle");
  }
  bool Thinks() { return level().scene.Get("obj_int_blackbartext").y > 0; }
  void Talk() { level().conversations.DialogCharacterStart({.name = "farmer"}); }
  void WinTheAttic() {
    Ask("goto ho_attic");
    for (const std::string thing :
         {"bottle", "doll", "hourglass", "teacup", "horseshoe", "mask", "moth", "feather1", "feather2"})
      Do("click spr_attic_" + thing);
  }
  Interface& interface() { return level().interface; }
};

TEST_F(WhatOpens, NoWayLeadsPastWhatTheStoryWaitsFor) {
  Start();
  Talk();
  Ask("settle");
  Do("key escape");
  EXPECT_EQ(Ask("windows"), "int_dialog_character int_window");
  EXPECT_EQ(Ask("get dialog_options_button_credits visible"), "false");
  Do("click dialog_options_button_right");
  EXPECT_EQ(Ask("windows"), "int_dialog_character");
}

TEST_F(WhatOpens, ThePrizeOfASearchWaitsWhileThePlayerLooksAtHisAwards) {
  Start();
  WinTheAttic();
  Ask("settle");
  interface().ShowAchievements("ho_one_min");
  Ask("wait 2");
  Ask("click obj_int_achievements_button");
  Do("settle");
  EXPECT_EQ(Ask("room"), "rm_achievements");
  Do("key escape");
  EXPECT_NE(Ask("room"), "rm_achievements");
  EXPECT_EQ(Ask("inventory"), "");
  Ask("click obj_int_dialog_ho_focus");
  Do("settle");
  EXPECT_NE(Ask("inventory"), "");
}

TEST_F(WhatOpens, TheTaskCardTakesEveryClickAndTheBackKey) {
  Start();
  for (const bool clicks : {true, false}) {
    interface().KeyTaskAdd("findway");
    Ask("settle");
    EXPECT_EQ(Ask("windows"), "int_dialog_task");
    clicks ? PressAt("gzz_kitchen_cupboard") : void(Ask("key escape"));
    Ask("settle");
    EXPECT_EQ(Ask("windows") + Ask("zones"), "");
  }
}

TEST_F(WhatOpens, OneCardMakesWayForTheNext) {
  Start();
  interface().DialogHintShow("rm_trail");
  Do("click gzz_kitchen_cupboard");
  EXPECT_EQ(Ask("windows"), "");
  level().navigation.CloseSubRoom();
  Ask("settle");
  interface().DialogHintShow("rm_trail");
  Do("click obj_int_button_charinf_button");
  EXPECT_EQ(Ask("windows"), "int_character_inf");
  interface().KeyTaskAdd("findway");
  EXPECT_EQ(Ask("windows"), "int_dialog_task");
}

TEST_F(WhatOpens, AViewLeavesHiddenWhatTheRoomHasHidden) {
  Start();
  interface().WidgetSetVisible("InterfaceWidget_Button_Task", false);
  Do("click obj_int_button_map_button");
  Do("key escape");
  EXPECT_EQ(Ask("get int_button_task visible"), "false");
}

TEST_F(WhatOpens, TheBackKeyHaltsATimedChoiceAtOnce) {
  Start();
  level().timed_choice.Ask({.event = "choice_test", .options = {{}, {}}}, [](int) {});
  Ask("settle");
  Think();
  Do("key escape");
  EXPECT_EQ(Ask("windows"), "int_timed_choice int_window");
}

TEST_F(WhatOpens, TheOptionsAnswerWhateverHappensBehindThem) {
  Start();
  Do("key escape");
  Think();
  level().input_lock.Lock(true);
  Ask("click dialog_options_button_right");
  EXPECT_EQ(Ask("windows"), "");
}

TEST_F(WhatOpens, AnItemIsNotUsedBehindAnything) {
  for (const Action& open : {Action([this] { Ask("key escape"); }), Action([this] { Talk(); })}) {
    Start();
    Do("click spr_kitchen_knife");
    Ask("hold inv_knife");
    const Vec rope = driver.engine().input.PointOn("obj_kitchen_use_knife").value();
    Ask("hover " + std::to_string(rope.x) + " " + std::to_string(rope.y));
    open();
    Do("release");
    EXPECT_EQ(Ask("inventory"), "knife");
  }
}

// The bag and the hint button lie above it.
TEST_F(WhatOpens, NothingIsUsedOrMarkedBehindTheCharacterSheet) {
  Start();
  Do("click spr_kitchen_knife");
  Do("click obj_int_button_charinf_button");
  Do("drag inv_knife obj_kitchen_use_knife");
  EXPECT_EQ(Ask("inventory"), "knife");
  Do("click obj_int_button_hint_button");
  EXPECT_EQ(Ask("windows"), "");
}

TEST_F(WhatOpens, TheBackKeyOfAPhoneWaitsForTheRoom) {
  Start("--platform android");
  level().navigation.GotoRoom("ho_attic");
  driver.engine().messages.Send("Event_Android_BackPressed");
  Ask("settle");
  EXPECT_EQ(Ask("windows"), "");
}

// A question is not answered unseen.
TEST_F(WhatOpens, NoPressReachesWhatLiesBelowAPage) {
  Start("--tutorial");
  Talk();
  Ask("settle");
  for (int page = 0; page < 2; ++page) Do("press 512 640");
  level().tutorial.TutorialShow(7);
  Ask("settle");
  PressAt("spr_int_dialog_character_choise_1");
  Ask("click spr_int_dialog_character_choise_2");
}

// What a press beside them would close.
TEST_F(WhatOpens, APressOnAThoughtLeavesOpenWhatLiesBelowIt) {
  Start();
  const auto press_on_band = [this] {
    Do("press 200 20");
    Ask("wait 0.5");
  };
  Do("click gzz_kitchen_cupboard");
  Think();
  press_on_band();
  EXPECT_FALSE(Thinks());
  EXPECT_EQ(Ask("zones"), "zz_cupboard");

  level().notes.NoteScale(true, "spr_cupboard_letter");
  Ask("settle");
  Think();
  press_on_band();
  EXPECT_FALSE(level().notes.NoteIsClose());
  press_on_band();
  EXPECT_TRUE(level().notes.NoteIsClose());
  press_on_band();
  EXPECT_EQ(Ask("zones"), "");
}

}  // namespace

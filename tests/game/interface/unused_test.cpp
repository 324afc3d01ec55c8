// What no chapter uses yet: each does what a level that wants it would rely on.
#include <gmock/gmock.h>

#include "game/help/tutorial.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/cards/new_character_card.h"
#include "game/interface/interface.h"
#include "game/interface/unused/film_card.h"
#include "game/interface/unused/parallax.h"
#include "game/interface/views/zone_frame.h"
#include "game/launch.h"
#include "game/places/module.h"
#include "game/player/diary.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

// Starts the sample level and drives it in two ways: with text commands through Ask and Do, as a
// player would, and with direct calls on the interface and the scene for what no command reaches.
// Results are read back as the text of an answer or as values of scene objects. The constructor
// has already started a level, so a test that needs other options or other rooms starts again over
// it. The two accessors ask level() at each call, so they follow such a restart.
class UnusedTest : public Playing {
 protected:
  UnusedTest() { Start(); }
  // The options go in front of the level's name. Hiding has to follow the start, as it needs the
  // level's interface, and the settle lets it finish before a test takes its first step.
  void Start(const std::string& options = "") {
    Do("start --edition collector " + options + " sample");
    interface().BBTHide();
    Ask("settle");
  }
  Interface& interface() { return level().interface; }
  Scene& scene() { return level().scene; }
};

TEST_F(UnusedTest, AFilmCardIsSkippedOnceThereWasTimeToRead) {
  interface().WidgetAdd("InterfaceWidget_FilmCard", 30);
  FilmCard& card = *interface().Find<FilmCard>();
  int ended = 0;
  card.Play("first", [&] { ++ended; });
  Ask("wait 1.6");
  // After 1.6 seconds the skip button still refuses a click, and the refusal comes back as text
  // from the driver.
  EXPECT_THAT(driver.Run("click int_film_card_skip"), HasSubstr("error"));
  card.Play("second");  // follows, and ends what the first one began
  Ask("settle");
  EXPECT_EQ(Ask("get txt_int_film_card text"), "str_second");
  // A press beside the button must not close the card.
  Ask("press 300 400");
  EXPECT_EQ(Ask("windows"), "int_film_card");
  Ask("click int_film_card_skip");
  // The second film has no callback, so the count of one shows that the first film's callback ran
  // once over both films.
  EXPECT_EQ(ended, 1);
  Ask("settle");
  EXPECT_EQ(Ask("windows"), "");
  // With the card gone, the room behind it has to take clicks again.
  Do("click gzz_kitchen_cupboard");
  EXPECT_EQ(Ask("zones"), "zz_cupboard");
}

TEST_F(UnusedTest, ADoneTaskIsToldAndLeavesThePlayerWithNone) {
  interface().KeyTaskAdd("findway");
  Do("read");
  bool told = false;
  interface().KeyTaskDone("findway", [&] { told = true; });
  Ask("settle");
  EXPECT_EQ(Ask("get txt_int_dialog_task_header text"), "str_dialog_task_header_done_task");
  Do("read");
  EXPECT_TRUE(told);
  EXPECT_EQ(level().progress.Task(), "");
  // Without a task the button is still there, but it is closed to input.
  EXPECT_THAT(driver.Run("click obj_int_button_task"), HasSubstr("takes no input"));
}

TEST_F(UnusedTest, TheFirstThingThatChangesItsShapeIsExplained) {
  Start("--tutorial");
  // The first round meets the explanation, which keeps the button on screen past the 10 seconds.
  // In the second round nothing is left to explain, and by then the button has gone.
  for (const bool first : {true, false}) {
    interface().Find<MorphCard>()->Show(1);
    Ask("wait 10");
    EXPECT_EQ(Ask("get obj_int_button_morph visible"), first ? "true" : "false");
    EXPECT_EQ(Ask("windows"), first ? "int_tutorial" : "");
    if (!first) break;
    for (const std::string page : {"19", "20"}) {
      EXPECT_EQ(Ask("get txt_int_tutorial text"), "str_tutorial_page_" + page);
      // The answer to page 19 brings page 20, and the answer to that one ends the tutorial, so the
      // second round finds no window.
      level().tutorial.Tutorial_Click("yes");
      Ask("wait 5");
    }
  }
}

TEST_F(UnusedTest, AThingChangesItsShapeUntilItIsTaken) {
  const std::string item = "obj_shed_collect_morph_item", look_alike = "obj_shed_replace_morph_item";
  driver.levels = {{.name = "test",
                    .progress_type = "std",
                    .start_room = "rm_shed",
                    .modules = {Make<Module>("rm_shed")},
                    .progress = {{"get_collect_morph_item_1_1", "rm_shed"}},
                    .start = [=](Level& level) {
                      // The strings are captured by value because the driver keeps this function,
                      // and it outlives the locals of the test. The story starts last, when the
                      // objects it works on exist.
                      level.scene.Create("rm_shed", Kind::GROUP);
                      level.scene.Create("obj_shed_morph", Kind::GROUP, "rm_shed");
                      for (const std::string& form : {look_alike, item})
                        level.scene.Create(form, Kind::GROUP, "obj_shed_morph");
                      level.scene.Create("spr_shed_collect_morph_item", Kind::GROUP, item);
                      level.scene.Set(item, {.x = 300, .y = 300, .area = Rect{-40, -40, 80, 80}});
                      StartStory(level);
                    }}};
  Ask("start --edition collector test");
  int changes = 0;
  // Watches for 25 seconds in steps of 0.1 and counts how often the look-alike goes from unseen to
  // seen. Two such changes mean that it also vanished in between.
  for (int tenth = 0; tenth < 250; ++tenth) {
    const bool was_there = scene().Get(look_alike).alp > 0;
    Ask("wait 0.1");
    changes += !was_there && scene().Get(look_alike).alp > 0;
  }
  EXPECT_GE(changes, 2);
  Ask("click " + item);
  Ask("wait 1");
  // Taking the thing fixes it in its own shape first; the group with both shapes goes only
  // afterwards.
  EXPECT_EQ(scene().Get(item).alp, 1);
  EXPECT_EQ(scene().Get(look_alike).alp, 0);
  Ask("settle");
  EXPECT_FALSE(Exists("obj_shed_morph"));
}

TEST_F(UnusedTest, TheNewCharacterLooksOutOfTheSignOnTheMap) {
  bool closed = false;
  for (const char* picture : {"farmer", "key"}) {
    interface().Find<NewCharacterCard>()->Show("x", std::string("assets/levels/sample/rm_kitchen/") + picture,
                                               [&] { closed = true; });
    Do("click int_character_new_teleport_button");
  }
  EXPECT_TRUE(closed);
  // The new picture of the player is held back until the map is opened, and there it replaces the
  // old one within two seconds.
  EXPECT_EQ(scene().Get("spr_map_player_1").alp, 0);
  interface().MapShow();
  Ask("wait 2");
  EXPECT_EQ(scene().Get("spr_map_player_0").alp, 0);
  EXPECT_EQ(scene().Get("spr_map_player_1").alp, 1);
}

TEST_F(UnusedTest, LayersFollowThePointerByTheirDepth) {
  for (const char* layer : {"spr_near", "spr_far"}) scene().Create(layer, Kind::GROUP, "rm_kitchen");
  ShiftLayers(level(), "rm_kitchen", {{"spr_near", 80, 10}, {"spr_far", 20}});
  const auto x = [this](const char* layer) { return std::round(scene().Get(layer).x); };
  Ask("hover 1024 384");
  Ask("wait 0.05");
  EXPECT_LT(x("spr_near"), 30);  // softly
  Ask("wait 3");
  // At the right edge the layers come to rest at half their first number plus the second: 80 / 2 +
  // 10 = 50, and 20 / 2 = 10. Rounding absorbs what the soft approach still lacks.
  EXPECT_EQ(x("spr_near"), 50);
  EXPECT_EQ(x("spr_far"), 10);
}

TEST_F(UnusedTest, WhatIsBlockedTakesNoClick) {
  Do("click gzz_kitchen_cupboard");
  const std::string button = "click obj_int_frame_subroom_button_zz_cupboard";
  interface().Find<ZoneFrame>()->BlockClose(true);
  Do(button);
  EXPECT_EQ(Ask("zones"), "zz_cupboard");
  interface().Find<ZoneFrame>()->BlockClose(false);

  interface().InterfaceSetInput(false);
  // The pause is asked for by message while the interface is shut, and it still has to come up and
  // take the pointer.
  driver.engine().messages.Send("Command_Pause_Show");
  EXPECT_THAT(driver.Run("click obj_int_button_hint_button"), HasSubstr("error"));
  EXPECT_EQ(Ask("at 512 384"), "obj_int_pause_pause");
  driver.engine().messages.Send("Command_Pause_Hide");
  interface().InterfaceSetInput(true);
  Ask("settle");
  // The same click that was refused above closes the zone once both blocks are lifted.
  Do(button);
  EXPECT_EQ(Ask("zones"), "");
}

TEST_F(UnusedTest, AWidgetCanBeRemovedAndAddedAgain) {
  interface().MapShow();
  Ask("settle");
  interface().WidgetRemove("InterfaceWidget_Map");
  // Removing a widget that is already gone must do no harm, and neither must showing it.
  interface().WidgetRemove("InterfaceWidget_Map");
  EXPECT_EQ(Ask("windows"), "");
  interface().MapShow();
  EXPECT_FALSE(Exists("int_map"));
  interface().WidgetAdd("InterfaceWidget_Map", 26);
  interface().MapShow();
  EXPECT_EQ(Ask("windows"), "int_map");
}

TEST_F(UnusedTest, AFilmCanHaveALineOverIt) {
  interface().DialogVideoShow("vid_trail_light", {});
  Ask("wait 0.5");
  interface().Find<FilmScreen>()->ShowSubtitle("str_dialog_video_skip");
  Ask("wait 0.5");
  EXPECT_EQ(Ask("get txt_int_dialog_video_subtitle says"), "Skip");
  EXPECT_EQ(scene().Get("txt_int_dialog_video_subtitle").alp, 1);
  interface().DialogVideoHide();
  Ask("settle");
  EXPECT_EQ(scene().Get("txt_int_dialog_video_subtitle").alp, 0);
}

TEST_F(UnusedTest, TheDiaryOpensAtTheSpreadOfItsNewPage) {
  // The rows build on each other. Page 4 lies on the spread that begins with 3, and page 8 on the
  // one that begins with 7; the highest page stays 7 when page 4 comes late.
  for (const auto& [page, current, last] : {std::tuple{1, 1, 1}, {7, 7, 7}, {4, 3, 7}, {8, 7, 8}}) {
    AddPageDiary(level().progress, page);
    EXPECT_EQ(Ask("state progress.std.common.diary.current"), std::to_string(current)) << page;
    EXPECT_EQ(Ask("state progress.std.common.diary.max"), std::to_string(last)) << page;
  }
}

TEST_F(UnusedTest, TheTraceTellsWhatRuns) {
  // Drops what the start of the level has traced, so that the comparison below sees the
  // announcement alone.
  driver.TakeTraces();
  Launch{.edition = {.collector = true, .tool_build = true}}.Announce(driver.engine());
  const std::string rule(92, '*');
  EXPECT_EQ(
      driver.TakeTraces(),
      (std::vector<std::string>{
          rule, "Project < Veltrane, Collector's Edition > version: 1.0 ( COLLECTORS CHEATER ).", rule}));
}

}  // namespace

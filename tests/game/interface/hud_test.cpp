// The buttons of the heads-up display, the task card and the tutorial, as a player uses them.
#include <gmock/gmock.h>

#include "game/help/tutorial.h"
#include "game/interface/buttons/difficulty_buttons.h"
#include "game/interface/interface.h"
#include "game/interface/unused/puzzle_help.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "game/telling/conversations.h"
#include "tests/players/walkthrough.h"
#include "tests/playing.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* HINT = "obj_int_button_hint_button";
constexpr const char* SKIP = "obj_int_button_skip_button";

// The tests play the sample story. The profile folder is kept between starts, so a second Start
// goes on with the saved game.
class HudTest : public Playing {
 protected:
  void Start(const std::string& options = "") {
    Ask("start --profiles " + folder.path() + " " + options + " sample");
    Settle();
  }
  // The player has read the thought on the screen.
  void Settle() {
    Ask("settle");
    interface().BBTHide();
    Ask("settle");
  }
  // The custom values are merged into the record, so a switch that is not named keeps its last
  // value. UpdateGameMode has to follow, because the interface is told of the new mode through it.
  void SetMode(int mode, const Value& custom = EmptyRecord()) {
    level().kx_global["gamemode"] = mode;
    level().kx_global["gamemode_custom"].update(custom);
    level().modes.UpdateGameMode();
  }
  // Goes straight to the room without a door or a click, and then clears away a thought that may
  // greet the player. A test that needs the moment of arrival calls GotoRoom itself.
  void Goto(const std::string& room) {
    level().navigation.GotoRoom(room);
    Settle();
  }
  // The first placed object of that name decides, and it must be both drawn and not fully
  // transparent. A name that is not in the layout gives false as well, so a negative answer does
  // not prove that the object exists.
  bool IsShown(const std::string& object) {
    for (const Placed& placed : driver.engine().scene.Layout()) {
      if (placed.object->name == object) return placed.drawn && placed.alp > 0;
    }
    return false;
  }
  // The area lies around the place where the layout puts the object. The object must have an area
  // of its own; one that is not in the layout gives an empty rectangle.
  Rect AreaOf(const std::string& object) {
    for (const Placed& placed : driver.engine().scene.Layout()) {
      if (placed.object->name == object) return Around(placed.at, placed.object->area.value());
    }
    return {};
  }
  Interface& interface() { return driver.level().interface; }
};

// --- Places

TEST_F(HudTest, ButtonsStandInTheStripBesideTheBarOnEveryScreen) {
  const std::vector<std::string> buttons = {"obj_int_button_menu",           HINT,
                                            "obj_int_button_map_button",     "obj_int_button_task",
                                            "obj_int_button_charinf_button", "obj_int_button_guide"};
  constexpr double STRIP = 650;
  // The window changes its size while the game runs.
  for (const std::string options : {"", "--edition collector", "--platform mac --edition collector"}) {
    Start(options);
    level().scene.Set("obj_int_button_task", {.input = true});  // as if there were a task
    for (const auto& [width, height] : {std::pair{1024, 768},
                                        {1366, 768},
                                        {1920, 1080},
                                        {1280, 1024},
                                        {800, 600},
                                        {1920, 1200},
                                        {1200, 800},
                                        {1050, 768},
                                        {1359, 768},
                                        {1360, 768}}) {
      SCOPED_TRACE(options + " " + std::to_string(width) + "x" + std::to_string(height));
      driver.engine().SetScreen({.width = width, .height = height});
      // Coordinates are centred on x = 512. With a width of 1024 the screen reaches from 0 to
      // 1024, and with 1366 from -171 to 1195.
      const double half = driver.engine().screen().ApplicationWidth() / 2;
      // The bar comes first in the list; the loop below recognises it by that position.
      std::vector<Rect> areas = {AreaOf("obj_int_inventory_back")};
      for (const std::string& button : buttons) {
        // Not every button exists with each set of options, so one that is missing is passed over.
        if (!driver.engine().scene.Exists(button)) continue;
        const Rect area = AreaOf(button);
        const Vec middle{area.x + area.w / 2, area.y + area.h / 2};
        // A click on the middle must reach the button itself, so nothing that takes input may
        // cover it.
        EXPECT_EQ(driver.engine().input.ObjectAt(middle), button);
        EXPECT_TRUE(area.y > STRIP && area.y + area.h <= 768 && area.x >= 512 - half &&
                    area.x + area.w <= 512 + half)
            << button << " at " << middle.x << " " << middle.y;
        // The buttons are round.
        for (const Rect& other : areas) {
          const bool is_bar = &other == &areas.front();
          const Vec away = middle - Vec{other.x + other.w / 2, other.y + other.h / 2};
          // The bar is a rectangle and may share no area with a button. Two round buttons must be
          // as far apart as their radii together: with widths of 80 and 60 the middles need a
          // distance of 70.
          EXPECT_TRUE(is_bar ? Common(area, other).w == 0 : Length(away) >= (area.w + other.w) / 2) << button;
        }
        // Added after the comparison, so that no button is compared with itself and each pair is
        // checked once.
        areas.push_back(area);
      }
    }
  }
}

// --- Recharges

TEST_F(HudTest, ARechargeLastsAsLongAsTheModeSays) {
  Start();
  // After the click the button first takes some time to fall asleep, and the recharge counts from
  // then on. LEFT is what should remain when the mode is changed.
  constexpr double FALLS_ASLEEP = 2.96, LEFT = 5.2;
  const struct {
    int mode;
    Value custom;
    double seconds;
  } modes[] = {{Modes::CASUAL, EmptyRecord(), 30},
               {Modes::ADVANCED, EmptyRecord(), 60},
               {Modes::CUSTOM, {{"hint_value", 20}}, 20}};
  for (const auto& [mode, custom, seconds] : modes) {
    SetMode(mode, custom);
    Ask(std::string("click ") + HINT);
    // In casual mode this is 2.96 + 30 - 5.2 = 27.76 seconds, which leaves 5.2 of 30.
    Ask("wait " + std::to_string(FALLS_ASLEEP + seconds - LEFT));
    // What is left is the same part of the whole in another mode, in whole seconds.
    SetMode(mode == Modes::CASUAL ? Modes::ADVANCED : Modes::CASUAL);
    const double other = mode == Modes::CASUAL ? 60 : 30;
    // ButtonHintGetTime gives a share of the whole. From casual, 5.2 of 30 seconds become 10.4 of
    // 60, rounded down to 10; from advanced, 5.2 of 60 become 2.6 of 30, rounded down to 2.
    EXPECT_NEAR(interface().ButtonHintGetTime() * other, std::floor(LEFT / seconds * other), 0.001) << mode;
    // Back in the first mode, 5 whole seconds are left, and the button falls asleep once more
    // before they count. After 4.9 of them something must remain, and 0.2 later nothing. The
    // custom mode still has its 20 seconds, because SetMode only merges.
    SetMode(mode);
    Ask("wait " + std::to_string(FALLS_ASLEEP + 4.9));
    EXPECT_GT(interface().ButtonHintGetTime(), 0) << mode;
    Ask("wait 0.2");
    EXPECT_EQ(interface().ButtonHintGetTime(), 0) << mode;
    Ask("wait 0.3");  // it wakes
  }
}

TEST_F(HudTest, ARechargeStandsStillWhileNobodyPlaysAndGoesOnWhereItWas) {
  Start();
  Ask(std::string("click ") + HINT);
  Ask("wait 10");
  // Turns the share into seconds, for a recharge of 30.
  const auto left = [&] { return 30 * interface().ButtonHintGetTime(); };

  double before = left();
  Ask("click obj_int_button_menu");
  Ask("wait 20");
  // The right button goes back to the game. The twenty seconds behind the options must not have
  // counted.
  Ask("click dialog_options_button_right");
  EXPECT_NEAR(left(), before, 0.1);
  driver.engine().Pause(true);
  Ask("wait 20");
  driver.engine().Pause(false);
  EXPECT_NEAR(left(), before, 0.1);

  for (int i = 0; i < 10; ++i) {
    // Whole seconds are what comes back after a start, so the value is rounded down before it is
    // compared. Ten rounds would show a loss that adds up.
    before = std::floor(left());
    Ask("close");
    // The command is sent directly because Start also settles, and the recharge would run on
    // during that time.
    Ask("start --profiles " + folder.path() + " sample");
    EXPECT_NEAR(left(), before, 0.05) << "after start " << i;
  }
  Settle();
  before = left();
  Ask("click obj_int_button_menu");
  Ask("settle");
  Ask("click dialog_options_button_left");
  Ask("wait 1");
  Ask("switch sample");
  EXPECT_NEAR(left(), before, 2) << "the way there and back took a moment";
}

TEST_F(HudTest, APhoneThatIsPutAwayAndTakenUpAgainGoesOnAsItWas) {
  Start("--platform ios");
  for (const bool options : {false, true}) {
    if (options) Ask("click obj_int_button_menu");
    for (const bool away : {true, false}) {
      driver.engine().Pause(away);
      // With the options open, the level must stay paused even when the phone is taken up again.
      // Without them it is paused only while the phone is away.
      EXPECT_EQ(level().scene.IsLevelPaused(), options || away);
    }
  }
}

// --- Game modes

TEST_F(HudTest, HardcoreShowsNoHelpAndCanBePlayedToTheEnd) {
  Start("--edition collector");
  SetMode(Modes::HARDCORE);
  // In this mode the hint is refused with a message instead of being given.
  Ask(std::string("click ") + HINT);
  EXPECT_EQ(Ask("get txt_int_dialog text"), "hnt_not_ready");
  interface().DialogHide();

  for (const std::string& step : ReadWalkthrough("sample")) {
    Ask("settle");
    Ask(step);
    Ask("settle");
    // The last step leads back to the menu, where there is nothing more to check.
    if (driver.level().IsMenu()) break;
    // A thought that is not shown has its text above the upper edge, at a y below 0.
    EXPECT_LT(driver.engine().scene.Get("obj_int_blackbartext").y, 0) << "a thought after " << step;
    for (const Placed& placed : driver.engine().scene.Layout()) {
      const Object& object = *placed.object;
      // Two kinds of help are looked for: gfx_ objects with an effect, and the inv_ objects whose
      // names end in _plus. They may exist, but must not be visible.
      const bool helps = object.name.starts_with("gfx_") && !object.effect.empty();
      const bool marks = object.name.ends_with("_plus") && object.name.starts_with("inv_");
      EXPECT_FALSE((helps || marks) && placed.drawn && placed.alp > 0) << object.name << " after " << step;
    }
    // Stops at the first step that goes wrong, so that the steps after it do not repeat the
    // failure.
    ASSERT_FALSE(HasFailure());
  }
  EXPECT_EQ(Ask("room"), "rm_menu");
}

TEST_F(HudTest, TheCustomModeHonoursItsSwitches) {
  Start("--tutorial");
  for (const bool on : {true, false}) {
    // All five switches go the same way in a round. The second round turns them off again, so it
    // also checks that what was on disappears.
    SetMode(Modes::CUSTOM,
            {{"hint", on}, {"skip", on}, {"tutorial", on}, {"sparkle_area", on}, {"text", on}});
    SCOPED_TRACE(on);
    EXPECT_EQ(driver.engine().scene.Get("gfx_kitchen_knife").effect.empty(), !on);
    // With hints on, the click starts a recharge and brings up no text. With hints off, it brings
    // up a text and starts no recharge.
    Ask(std::string("click ") + HINT);
    EXPECT_EQ(IsShown("txt_int_dialog"), !on);
    EXPECT_EQ(interface().ButtonHintGetTime() > 0, on);
    // Ends the recharge at once, so that the next round begins with a button that is awake.
    interface().ButtonHintReload(0);
    interface().DialogHide();
    EXPECT_EQ(IsShown("obj_int_button_skip_hardcore"), false);
    Goto("mg_shrine");
    EXPECT_EQ(Ask("windows"), on ? "int_tutorial" : "");
    EXPECT_EQ(IsShown("obj_int_button_skip_hardcore"), !on);
    // Two pages come up here one after the other, and the settle between the clicks lets the
    // second one appear.
    if (on) Ask("click obj_int_tutorial_buttons_left");
    Ask("settle");
    if (on) Ask("click obj_int_tutorial_buttons_left");
    // Back to the kitchen, so that the next round enters the puzzle afresh.
    Goto("rm_kitchen");
  }
}

// --- Mini-games

TEST_F(HudTest, AMiniGameHasItsOwnButtons) {
  Start();
  Goto("mg_shrine");
  EXPECT_FALSE(IsShown(HINT));
  EXPECT_FALSE(IsShown("spr_int_inventory"));
  const std::string state = "state progress.std.win_shrine.state";
  Ask("click spr_shrine_stone1");
  Ask("settle");
  // One click on the first stone raises the first two numbers by one and leaves the third. The
  // reset must bring back [1,2,3].
  EXPECT_EQ(Ask(state), "[2,3,3]");
  Ask("click obj_int_button_reset_impl");
  EXPECT_EQ(Ask(state), "[1,2,3]");
  Ask("click obj_int_button_info_impl");
  EXPECT_EQ(Ask("get txt_int_dialog text"), "ifo_shrine");
  interface().DialogHide();
  Settle();

  // The recharge of the skip belongs to the puzzle, and waits while the player is elsewhere.
  Ask("wait 10");
  const double left = interface().ButtonSkipGetTime();
  Ask("click " + std::string(SKIP));
  EXPECT_EQ(Ask("get txt_int_dialog text"), "hnt_not_ready");
  Goto("rm_trail");
  EXPECT_TRUE(IsShown(HINT));
  EXPECT_TRUE(IsShown("spr_int_inventory"));
  EXPECT_FALSE(IsShown(SKIP));
  Ask("wait 20");
  Goto("mg_shrine");
  // The twenty seconds spent in another room must not have counted for the puzzle.
  EXPECT_NEAR(interface().ButtonSkipGetTime(), left, 0.1);
  // The share is turned into seconds of a recharge of 30, with 3 more to spare: at 0.7 left, the
  // wait is 24 seconds.
  Ask("wait " + std::to_string(3 + 30 * left));
  Ask("click " + std::string(SKIP));
  Ask("wait 2");
  // Skipping counts as solving the puzzle and also leads the player out of it.
  EXPECT_EQ(Ask("done win_shrine"), "yes");
  EXPECT_EQ(Ask("room"), "rm_trail");
}

TEST_F(HudTest, ThePuzzleKeepsItsRechargeWhereverTheGameIsLeft) {
  Start();
  Goto("mg_shrine");
  Ask("wait 10");
  Goto("rm_trail");
  // The number is read from the record after leaving the puzzle. The thirty seconds in the other
  // room must not change it.
  const std::string left = Ask("state progress.std.win_shrine.skiptimer");
  Ask("wait 30");
  // Goto would settle first, but the game is to be closed while the room is still coming up. Even
  // then the stored number has to stay the same.
  level().navigation.GotoRoom("mg_shrine");
  Ask("wait 0.4");  // it still fades in
  Ask("close");
  EXPECT_EQ(Ask("state progress.std.win_shrine.skiptimer"), left);

  // One inside a zone or a panel has a name of its own.
  Start();
  Goto("rm_kitchen");
  // The lock opens over the kitchen, so its recharge must be stored under win_cupboard_lock and
  // not under the name of the room.
  level().mini_games.MiniGameShow("cupboard_lock");
  Ask("wait 10");
  Ask("close");
  EXPECT_LT(level().progress.Entry("win_cupboard_lock")["skiptimer"], 0.8);
}

TEST_F(HudTest, AStepCanHaveAChoiceOfItsOwn) {
  Start();
  auto* choice = interface().Find<DifficultyButtons>();
  // The step is named first. The third value is what the choice becomes below when the mode
  // changes to advanced.
  choice->Show("use_knife", "rm_kitchen", "hard");
  Ask("click obj_int_button_cd_button_casual");
  EXPECT_EQ(Ask("state progress.std.difficult.use_knife"), "\"casual\"");
  // While the choice is on the screen, a change of mode replaces what the player clicked. Once it
  // is hidden, the next change leaves the stored value alone.
  SetMode(Modes::ADVANCED);
  EXPECT_EQ(Ask("state progress.std.difficult.use_knife"), "\"hard\"");
  choice->Hide();
  SetMode(Modes::CASUAL);
  EXPECT_EQ(Ask("state progress.std.difficult.use_knife"), "\"hard\"");
  EXPECT_THAT(driver.Run("click obj_int_button_cd_button_casual"), HasSubstr("takes no input"));
}

TEST_F(HudTest, TheHelpCardSolvesAPartOnceItsButtonIsAwake) {
  Start();
  // The card is not part of the sample story's interface, so the test adds it.
  interface().WidgetAdd("InterfaceWidget_PuzzleHelp", 30);
  auto* help = interface().Find<PuzzleHelp>();
  // An empty group is enough of a puzzle here: its name decides that the result is stored under
  // win_superpuzzle.
  level().scene.Create("mg_superpuzzle", Kind::GROUP);
  level().room.Switch("mg_superpuzzle");
  Ask("settle");
  help->Reload(1);
  help->Show("ifo_shrine");
  // The first click comes while the button is asleep and must write nothing. The second comes
  // after the wait and must set the flag.
  for (const bool awake : {false, true}) {
    Ask("click obj_int_puzzlehelp_button_skip");
    EXPECT_EQ(Ask("state progress.std.win_superpuzzle.skippuzzle_clk"), awake ? "true" : "null");
    interface().DialogHide();
    Ask("wait 15");
  }
  Ask("click obj_int_puzzlehelp_button_close");
  EXPECT_EQ(Ask("windows"), "");
}

// --- The task

TEST_F(HudTest, ATaskIsToldOnceAndCanBeLookedUp) {
  Start();
  // Before there is a task, the button cannot be clicked.
  EXPECT_THAT(driver.Run("click obj_int_button_task"), HasSubstr("takes no input"));
  std::vector<std::string> told;
  interface().KeyTaskAdd("findway", [&] { told.push_back("findway"); });
  // The story does not wait for the card.
  Ask("wait 0.2");
  // The second task arrives while the card of the first is still on its way. The card must then
  // show the newer one, without losing the callback of the first.
  interface().KeyTaskAdd("talkeve", [&] { told.push_back("talkeve"); });
  Ask("wait 0.7");
  Ask("click obj_int_dialog_task");  // all of the text
  Ask("wait 0.1");
  EXPECT_EQ(Ask("get txt_int_dialog_task_description text"), "str_dialog_task_talkeve");
  // The first click only completed the text. Neither callback may run until the second click has
  // closed the card; then both run in the order in which the tasks came.
  EXPECT_TRUE(told.empty());
  Ask("click obj_int_dialog_task");
  Ask("settle");
  EXPECT_THAT(told, ElementsAre("findway", "talkeve"));
  EXPECT_FALSE(IsShown("obj_int_dialog_task"));

  Ask("close");
  // After the restart the task must still be there to look up.
  Start();
  for (const bool shown : {true, false}) {
    // The press goes to a place and not to a named object. The first one brings up the card and
    // the second, on the same spot, takes it away.
    const Vec button = *driver.engine().input.PointOn("obj_int_button_task");
    Ask("press " + std::to_string(button.x) + " " + std::to_string(button.y));
    Ask("settle");
    EXPECT_EQ(IsShown("obj_int_dialog_task"), shown);
  }
}

// --- The tutorial

class TutorialTest : public HudTest {
 protected:
  // Each test body begins in a game that is already running and settled. Tests that need other
  // options or a fresh game call Start again.
  TutorialTest() { Start("--tutorial"); }
  void ShowPage(int page) {
    // The callback records the page, so gone_on shows both that the story went on and in which
    // order.
    level().tutorial.TutorialShow(page, [this, page] { gone_on.push_back(page); });
  }
  // Settles before it looks, so some tests call it only to let a page finish moving. It gives an
  // empty text when no page is shown.
  std::string Page() {
    Ask("settle");
    return IsShown("txt_int_tutorial") ? Ask("get txt_int_tutorial text") : "";
  }
  std::vector<int> gone_on;  // pages after which the story went on
};

TEST_F(TutorialTest, PagesWaitForEachOtherAndNoneIsLost) {
  // Page 5 is asked for twice but shown once. Its second callback must run all the same, which
  // makes four entries for three pages.
  for (const int page : {5, 22, 4, 5}) ShowPage(page);
  for (const std::string page : {"5", "22", "4"}) {
    EXPECT_EQ(Page(), "str_tutorial_page_" + page);
    Ask("click obj_int_tutorial_buttons_left");
  }
  EXPECT_EQ(Page(), "");
  EXPECT_THAT(gone_on, ElementsAre(5, 22, 4, 5));
}

TEST_F(TutorialTest, ThePlayerDecidesHowMuchIsExplained) {
  ShowPage(1);
  Page();
  Ask("press 20 300");  // this one wants an answer
  EXPECT_EQ(Page(), "str_tutorial_page_1");
  // The middle button asks for less explanation: page 4 is then left out, while page 15 still
  // comes.
  Ask("click obj_int_tutorial_buttons_mid");
  EXPECT_EQ(Page(), "");
  for (const int page : {4, 15}) ShowPage(page);
  EXPECT_EQ(Page(), "str_tutorial_page_15");
  // The right button ends the explanations altogether. Pages that are left out still call back,
  // otherwise the story would stop there.
  Ask("click obj_int_tutorial_buttons_right");
  for (const int page : {16, 22}) ShowPage(page);
  EXPECT_EQ(Page(), "");
  EXPECT_THAT(gone_on, ElementsAre(1, 4, 15, 16, 22));
}

TEST_F(TutorialTest, AClickThatEndsAPageReachesNothingBehindIt) {
  // The point is found while no page is up. Pressing there later hits whatever lies on top at that
  // moment.
  const Vec knife = *driver.engine().input.PointOn("spr_kitchen_knife");
  const std::string press = "press " + std::to_string(knife.x) + " " + std::to_string(knife.y);
  // The page is ended once by a press right over the knife and once by its button. Neither way may
  // take the knife.
  for (const std::string& end : {press, std::string("click obj_int_tutorial_buttons_left")}) {
    Start("--tutorial");
    ShowPage(5);
    Page();
    // A click on this part of the page does not end it.
    Ask("click grd_int_tutorial");
    EXPECT_EQ(Page(), "str_tutorial_page_5");
    Ask(end);
    // Only 0.15 seconds later the page may still be leaving, and a second press over the knife
    // must not get through either.
    Ask("wait 0.15");
    Ask(press);
    EXPECT_EQ(Page(), "");
    EXPECT_EQ(Ask("done get_knife"), "no") << end;
  }
}

TEST_F(TutorialTest, TheTraitsStayInSightWhileTheyAreExplained) {
  // Opening the traits brings up their page by itself; without that page the checks below would
  // mean nothing.
  Ask("click obj_int_button_charinf_button");
  ASSERT_EQ(Page(), "str_tutorial_page_21");
  for (const std::string trait : {"1", "6"}) {
    const std::string value = "txt_int_character_traits_" + trait + "_val";
    EXPECT_FALSE(driver.engine().input.Overlap("grd_int_tutorial", value)) << value;
  }
}

TEST_F(TutorialTest, TheBackKeyLeavesNoLockBehind) {
  ShowPage(5);
  Ask("wait 0.1");  // the page is only coming up
  interface().HideInt();
  EXPECT_EQ(Page(), "");
  // The click is the check itself: with a lock still lying over the room, the knife could not be
  // reached.
  Ask("click spr_kitchen_knife");
}

TEST_F(TutorialTest, SheetsKeepOffTheEdgesAndArrowsStandBesideWhatTheyPointAt) {
  for (const int width : {1024, 1366}) {
    Start("--tutorial --size " + std::to_string(width) + "x768");
    struct Case {
      int page;
      const char* target;
      double narrow_x;  // where the sheet stands at 4:3; on a wide screen all three stand at 600
    };
    for (const auto& [page, target, narrow_x] : {Case{11, HINT, 424},
                                                 {15, "obj_int_button_map_button", 600},
                                                 {20, "obj_int_button_charinf_button", 424}}) {
      ShowPage(page);
      Page();
      // On the wide screen the sheet stands at 600 for all three pages; at 4:3 its place depends
      // on the page.
      EXPECT_EQ(driver.engine().scene.Get("int_tutorial_impl").x, width == 1024 ? narrow_x : 600) << page;
      const Vec arrow = driver.engine().scene.PositionIn("spr_int_tutorial_arrow_1");
      const Rect area = AreaOf(target);
      const Vec away = arrow - Vec{area.x + area.w / 2, area.y + area.h / 2};
      // The arrow must stand outside the button but near it. For a button 80 wide, its distance
      // from the middle lies between 40 and 130.
      EXPECT_GT(Length(away), area.w / 2) << page;
      EXPECT_LT(Length(away), area.w / 2 + 90) << page;
      // Keeps the arrow at least 20 inside the screen: between 20 and 1004 at a width of 1024, and
      // between -151 and 1175 at 1366.
      EXPECT_GT(arrow.x, 512 - width / 2 + 20) << page;
      EXPECT_LT(arrow.x, 512 + width / 2 - 20) << page;
      // Answers the page without a click, so that the next one does not have to wait behind it.
      level().tutorial.Tutorial_Click("yes");
    }
  }
}

TEST_F(TutorialTest, ABarThatHidesStaysOpenForAnArrow) {
  Ask("click spr_kitchen_knife");
  Ask("settle");
  interface().InventoryAutoHideSet(true);
  interface().InventoryClose();
  Ask("wait 1");
  // The resting place of the closed bar, measured here so that the test needs no fixed number.
  const double hidden = driver.engine().scene.Get("obj_int_inventory").y;
  ShowPage(6);
  Page();
  Ask("wait 15");
  // A smaller y means higher up, so the bar is open. After fifteen seconds it must still be,
  // although it is set to hide by itself.
  EXPECT_LT(driver.engine().scene.Get("obj_int_inventory").y, hidden);
  Ask("click obj_int_tutorial_buttons_left");
  Ask("wait 1");
  // Once the page is gone, the bar must return to exactly the place where it was hidden before.
  EXPECT_EQ(driver.engine().scene.Get("obj_int_inventory").y, hidden);
}

}  // namespace

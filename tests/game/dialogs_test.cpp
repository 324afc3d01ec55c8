// The system dialogs as a player uses them: players, options, game modes, story lines, messages.
#include "game/dialogs/dialogs.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "game/dialogs/who_plays.h"
#include "game/interface/interface.h"
#include "game/menu.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "tests/playing.h"

using testing::ElementsAre;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

// A menu without rooms: the dialogs need no more.
LevelPlan Hall(const std::string& name) {
  // The lambda captures nothing, so the four halls differ only in their name and start with the
  // same widgets, video object and loaded profiles.
  return {.name = name, .start = [](Level& level) {
            level.interface.WidgetAdd("InterfaceWidget_Window");
            level.interface.WidgetAdd("InterfaceWidget_Lock");
            level.scene.Create("vid_menu_screamer", Kind::VIDEO, Scene::LEVEL);
            level.profiles.Load();
          }};
}

// Tests play either in a bare hall or, through StartStory, in the sample story. The profile folder
// stays the same for a whole test, so a second Start reads from disk what the first one saved.
class DialogsTest : public Playing {
 protected:
  // The names count: tests leave the hall for the menu, the bar and levelext and then compare them
  // with the name of the level plan.
  DialogsTest() { driver.levels = {Hall("hall"), Hall("menu"), Hall("bar"), Hall("levelext")}; }
  // These checks run after each test body, on whatever level and windows the test leaves behind,
  // so a test that opens a dialog also checks its texts.
  ~DialogsTest() override {
    // Whatever was opened says something.
    driver.engine().scene.ForEach([&](const Object& object) {
      // An object with an empty key has no text to look up and passes.
      const std::string& key = object.writing.key;
      EXPECT_TRUE(key.empty() || driver.engine().strings.Has(key)) << object.name << " says " << key;
    });
    EXPECT_THAT(driver.TakeTraces(), testing::Not(testing::Contains(HasSubstr("assets/dialogs"))));
  }

  // The options go in front of the level name, for example "--size 1024x768 hall". Calling this
  // again within a test is how a restart of the game is played.
  void Start(const std::string& options = "") {
    Ask("start --profiles " + folder.path() + " " + options + " hall");
    store().Remove("Player");  // the driver's own, so that a story has somebody who plays it
  }
  // The order matters: the thought has to be up before it can be hidden, and the second settle
  // lets it leave, so that a test begins with nothing under way.
  void StartStory() {
    Ask("start --profiles " + folder.path() + " sample");
    Ask("settle");
    driver.level().interface.BBTHide();  // the thought of the first visit
    Ask("settle");
  }
  // Opens the window by a direct call, without the button that leads there. The parameter picks
  // the variant, such as "add" or "new" for addprofile, or the message for common. The wait gives
  // the window time to come up before it is clicked.
  void Show(const std::string& dialog, const std::string& param = "") {
    driver.level().dialogs.DialogWindowShow(dialog, param);
    Ask("wait 0.4");
  }
  // The wait lets a window that the click opens or closes finish. Tests about quick clicks send
  // the bare click command instead.
  void Click(const std::string& object) {
    Ask("click " + object);
    Ask("wait 0.4");
  }
  // As somebody who is new here does it.
  void CreatePlayer(const std::string& name) {
    // Nothing here checks that the player was really made: a name can be shortened or refused, so
    // the caller looks at the store or at the message.
    Show("addprofile", "add");
    Ask("type " + name);
    Click("dialog_addprofile_button_left");
  }
  bool IsOpen(const std::string& dialog) { return driver.level().dialogs.IsOpen(dialog); }
  // Gives the key of the text and not its words, or nothing when no message is open. Comparing it
  // with a key therefore also checks that the message is up.
  std::string Message() { return IsOpen("common") ? Ask("get txt_dialog_common text") : ""; }
  Store& store() { return driver.engine().store; }
};

// --- Players

TEST_F(DialogsTest, PlayersMayBeCalledAnything) {
  // Two names look like keys of the game's own, one looks like a colour tag and two are not in
  // Latin letters. All must come back exactly as given.
  const std::vector<std::string> names = {"str_common_yes", "kx_error", "Дмитрий", "山本", "[#ff0000]x"};
  Start();
  store().Add(names[0]);  // too long to be typed
  for (std::size_t i = 1; i < names.size(); ++i) CreatePlayer(names[i]);
  // The names are compared after a restart, so saving and loading are checked along with typing.
  // Their order must hold, and the player made last must still be the current one.
  Start();
  EXPECT_EQ(store().Names(), names);
  EXPECT_EQ(store().Current(), names.back());
  Show("profile");
  // Rows count from 1 and the vector from 0. Here "says" gives the words on the screen, so the
  // first row must read str_common_yes itself and not a text looked up under that key.
  for (std::size_t row = 1; row <= names.size(); ++row) {
    EXPECT_EQ(Ask("get txt_dialog_profile_names_" + std::to_string(row) + " says"), names[row - 1]);
  }
}

TEST_F(DialogsTest, ATypedNameMayBeLongerThanTheKeysOnTheScreenAllow) {
  Start();
  // Of the 26 characters typed, the first 19 stay: ten letters, a space and eight letters. In
  // UTF-8 these take 37 bytes. The keys on the screen stop at ten characters.
  CreatePlayer("Александра Петровна Орлова");
  EXPECT_THAT(store().Names(), ElementsAre("Александра Петровна"));
}

TEST_F(DialogsTest, ADamagedSaveIsToldOfAndKeptAndTheOthersLoad) {
  Start();
  for (const char* name : {"Anna", "Boris"}) CreatePlayer(name);
  // Boris was made last and is the current player, so this mode goes into his save. Finding it
  // again after the restart shows that his file was read.
  driver.level().kx_global["gamemode"] = 2;
  store().SaveAll();
  for (const auto& file : fs::directory_iterator(folder.path())) {
    // This is Anna's file, as she was made first. Its content is replaced by JSON that breaks off
    // in the middle of the name, so it cannot be parsed.
    if (file.path().filename().string().starts_with("player-1"))
      std::ofstream(file.path()) << "{\"name\": \"An";
  }

  Start();
  // The hall's start function does not make this call, so the test makes it before it looks for
  // the message.
  CheckForceFullScreen(driver.level());
  Ask("wait 0.4");
  EXPECT_EQ(Message(), "str_dialog_common_corrupt");
  Click("dialog_common_button_center");
  EXPECT_FALSE(IsOpen("common"));
  EXPECT_THAT(store().Names(), ElementsAre("Boris"));
  EXPECT_EQ(Ask("state gamemode"), "2");
  int copies = 0;
  for (const auto& file : fs::directory_iterator(folder.path())) {
    // The comparison adds 1 for a file with "damaged" in its name and 0 for another. At least one
    // such copy must lie in the folder; the exact number is left open.
    copies += file.path().filename().string().find("damaged") != std::string::npos;
  }
  EXPECT_GE(copies, 1);
}

TEST_F(DialogsTest, AnOlderSaveGetsWhatItLacks) {
  Start();
  CreatePlayer("Anna");
  // The assignment replaces the whole record, so the save holds just one switch and one finished
  // step. After the restart these two must be unchanged, while skip, the chapter and the bar
  // record must have been filled in.
  driver.level().kx_global = {{"gamemode_custom", {{"hint", false}}},
                              {"progress", {{"std", {{"get_key", {{"done", 1}}}}}}}};
  store().SaveAll();
  Start();
  EXPECT_EQ(Ask("state gamemode_custom.hint"), "false");
  EXPECT_EQ(Ask("state gamemode_custom.skip"), "true");
  EXPECT_EQ(Ask("state progress.std.get_key.done"), "1");
  // The state command prints JSON, so a string comes with its quotation marks.
  EXPECT_EQ(Ask("state progress.std.common.chapter"), "\"level1\"");
  EXPECT_EQ(Ask("state progress.bar.common.gamestart"), "false");
}

TEST_F(DialogsTest, ThereIsRoomForSevenPlayers) {
  Start();
  for (int i = 1; i <= 7; ++i) CreatePlayer("Player" + std::to_string(i));
  Show("profile");
  // With all seven rows taken, the button for a new player cannot be clicked. Run is used because
  // an error is the expected answer.
  EXPECT_THAT(driver.Run("click dialog_profile_button_center"), HasSubstr("error"));
  // CreatePlayer opens the dialog without that button, so the limit must hold on confirming too.
  // The eighth name gets the same message as a name that is already taken.
  CreatePlayer("Late");
  EXPECT_EQ(Message(), "str_dialog_common_existprofile");
  EXPECT_EQ(store().Names().size(), 7u);
}

TEST_F(DialogsTest, WhoeverDeletesTheLastPlayerMustNameANewOne) {
  Start();
  for (const char* name : {"Anna", "Boris"}) CreatePlayer(name);
  Show("profile");
  // Row 1 is Anna, while Boris, made last, is the current player. The left button of the profile
  // dialog asks, and the left button of the message agrees.
  Click("obj_dialog_profile_names_1");
  Click("dialog_profile_button_left");
  Click("dialog_common_button_left");
  EXPECT_THAT(store().Names(), ElementsAre("Boris"));
  EXPECT_EQ(store().Current(), "Boris");  // only selecting another one changes nothing

  Click("dialog_profile_button_left");
  Click("dialog_common_button_left");
  // Escape closes other windows, but with no player left this one must stay until a name is given.
  // The test stops here if it does not, since the typing below needs it.
  Ask("key escape");
  Ask("wait 0.4");
  ASSERT_TRUE(IsOpen("addprofile"));
  Ask("type Clara");
  // Return confirms the name as the left button would. The list behind must then show Clara in its
  // first row.
  Ask("key return");
  Ask("wait 0.4");
  EXPECT_FALSE(IsOpen("addprofile"));
  EXPECT_EQ(Ask("get txt_dialog_profile_names_1 says"), "Clara");
  EXPECT_EQ(store().Current(), "Clara");
}

TEST_F(DialogsTest, TheKeysOnTheScreenWriteAName) {
  Start();
  // Made in capitals so that the same name in small letters, typed at the end, counts as a
  // duplicate: the comparison must ignore case outside Latin letters too.
  CreatePlayer("ЖАННА");
  Show("addprofile", "add");
  EXPECT_EQ(Ask("get ted_dialog_addprofile says"), "PLAYER");
  // The first key replaces the suggested PLAYER instead of adding to it. The first letter comes
  // out large and the next one small, which gives "Ab".
  Click("wnd_dialog_addprofile_a");
  Click("wnd_dialog_addprofile_b");
  EXPECT_EQ(Ask("get ted_dialog_addprofile says"), "Ab");
  // Ten more keys would make twelve characters, but the field stops at ten, so only eight of them
  // arrive.
  for (int i = 0; i < 10; ++i) Click("wnd_dialog_addprofile_1");
  EXPECT_EQ(Ask("get ted_dialog_addprofile says"), "Ab11111111");
  // Twelve strokes for ten characters: the last two meet an empty field and must do nothing.
  for (int i = 0; i < 12; ++i) Click("wnd_dialog_addprofile_backspace");
  // A single space stays in the field but counts as an empty name when it is confirmed.
  Click("wnd_dialog_addprofile_space");
  Click("dialog_addprofile_button_left");
  EXPECT_EQ(Message(), "str_dialog_common_emptyfield");
  // The message lies on top and must keep the typing from the field below, which still holds its
  // one space afterwards.
  Ask("type nobody hears this");
  Click("dialog_common_button_center");
  EXPECT_EQ(Ask("get ted_dialog_addprofile says"), " ");
  Ask("type жанна");
  Click("dialog_addprofile_button_left");
  EXPECT_EQ(Message(), "str_dialog_common_existprofile");
}

// --- Windows

TEST_F(DialogsTest, FastClicksDoNoHarm) {
  Start();
  CreatePlayer("Anna");
  Show("profile");
  // One click and then ten presses on the same spot, with no wait command between them, so some
  // may fall while a window is still coming or going. Only then does the test wait and look.
  const auto click_twice = [&](const std::string& object) {
    Ask("click " + object);
    const Vec at = driver.engine().input.Cursor();
    for (int i = 0; i < 10; ++i) Ask("press " + std::to_string(at.x) + " " + std::to_string(at.y));
    Ask("wait 0.4");
  };
  click_twice("dialog_profile_button_left");
  EXPECT_EQ(Message(), "str_dialog_common_delprofile");
  // The right button refuses the deletion. The further presses must not go through to the profile
  // dialog, which has to stay open.
  click_twice("dialog_common_button_right");
  EXPECT_FALSE(IsOpen("common"));
  EXPECT_TRUE(IsOpen("profile"));
  click_twice("dialog_profile_button_right");
  EXPECT_EQ(Ask("windows"), "");
  EXPECT_THAT(store().Names(), ElementsAre("Anna"));

  // One that is asked for again while it leaves stays.
  Show("profile");
  // Escape starts to close the window and the next call asks for it again at once. After a full
  // second the earlier closing must not have taken it away.
  Ask("key escape");
  Show("profile");
  Ask("wait 1");
  // Anna is the only player, so row 2 is free, and a click on a free row opens the dialog for a
  // new name.
  Click("obj_dialog_profile_names_2");
  EXPECT_TRUE(IsOpen("addprofile"));
}

TEST_F(DialogsTest, AWindowIsRightAfterTheScreenHasChanged) {
  const auto picture = [&] {
    const Painter& painter = driver.engine().painter;
    driver.engine().painter.WritePng("/dev/null");  // waits for every picture
    // The picture is compared byte by byte. The height can be fixed because all the sizes in this
    // test are 768 high.
    return std::string(reinterpret_cast<const char*>(painter.Pixels()), painter.Stride() * 768);
  };
  Start("--size 1024x768");
  Show("options", "menu");
  const std::string narrow = picture();
  driver.engine().SetScreen({1366, 768});
  Show("options", "menu");
  const std::string changed = picture();
  // Without this check the comparison below could pass even if the change of size had no effect on
  // the window.
  EXPECT_NE(changed, narrow);
  Start("--size 1366x768");
  Show("options", "menu");
  // The game started at the new size gives the reference: a window shown again after the change
  // must look the same to the last byte.
  EXPECT_EQ(picture(), changed);
  Click("dialog_options_button_center");
  EXPECT_FALSE(IsOpen("options"));
}

TEST_F(DialogsTest, TheBackKeyClosesWhatLiesOnTop) {
  Start();
  auto* windows = driver.level().interface.Find<WindowStack>();
  EXPECT_FALSE(windows->GetIntShown());
  Show("addprofile", "new");
  // The answer is true although the window stays: opened with "new", the name dialog is not closed
  // by this call.
  EXPECT_TRUE(windows->GetIntShown(true));
  EXPECT_TRUE(IsOpen("addprofile"));
  Show("common", "emptyfield");
  // The same call closes the message, which lies on top.
  EXPECT_TRUE(windows->GetIntShown(true));
  EXPECT_FALSE(IsOpen("common"));
  EXPECT_TRUE(windows->GetIntShown());
  EXPECT_EQ(Ask("windows"), "");
}

// --- Options

TEST_F(DialogsTest, OptionsCountAtOnceAndAreKept) {
  StartStory();
  Engine& engine = driver.engine();
  Show("options", "game");
  // Both drags end on a text, not on the track itself. The values are read while the dialog is
  // still open, because they must count before it is closed.
  Ask("drag dialog_options_mus_scroll_slider txt_dialog_options_mus_header");
  Ask("drag dialog_options_gamma_scroll_slider txt_dialog_options_gamma_percent");
  EXPECT_EQ(engine.sound.Volume(Channel::SOUNDTRACK), 0);
  EXPECT_EQ(engine.Gamma(), 1.5);
  Click("dialog_options_cursor");
  // Leaving with escape keeps the changes; nothing needs to be confirmed.
  Ask("key escape");
  Ask("wait 0.4");
  Start();
  // The engine is asked for again, so the test does not rely on the reference from before the
  // restart.
  EXPECT_EQ(driver.engine().sound.Volume(Channel::SOUNDTRACK), 0);
  EXPECT_EQ(driver.engine().Gamma(), 1.5);
  EXPECT_TRUE(driver.engine().UsesSystemCursor());
}

TEST_F(DialogsTest, TheKeyboardReachesEveryControl) {
  Start();
  Show("options", "menu");
  Ask("key tab");
  // Four steps must end at 0.8. The small tolerance allows for rounding as the steps add up.
  for (int i = 0; i < 4; ++i) Ask("key left");
  EXPECT_NEAR(driver.engine().sound.Volume(Channel::SOUNDTRACK), 0.8, 1e-9);
  for (int i = 0; i < 7; ++i) Ask("key tab");  // past the sliders and the screen, to the pointer
  // With a control in focus, return works that control and leaves the dialog open. Without one it
  // closes the options, as the next test shows.
  Ask("key return");
  EXPECT_TRUE(driver.engine().UsesSystemCursor());
  EXPECT_TRUE(IsOpen("options"));
}

TEST_F(DialogsTest, TheGameStandsStillBehindTheOptions) {
  StartStory();
  Scene& scene = driver.engine().scene;
  // The recharge timer hangs under this group, so the group is made if the story has not done so
  // yet.
  if (!scene.Exists("int_button_hint"))
    scene.Create("int_button_hint", Kind::GROUP, Scene::INTERFACE_INTERNAL);
  scene.Create("tmr_recharge", Kind::TIMER, "int_button_hint");
  scene.Create("tmr_level", Kind::TIMER, Scene::LEVEL);
  // Sixty seconds outlast both rounds, which wait about eleven seconds each, so neither timer runs
  // out during the test.
  for (const char* timer : {"tmr_recharge", "tmr_level"}) scene.StartTimer(timer, 60);
  scene.Create("vid_test", Kind::VIDEO, Scene::LEVEL);
  driver.level().interface.DialogVideoShow("vid_test");
  for (const char* way_out : {"return", "escape"}) {
    int ended = 0;
    // The callback writes to a variable of this round, so the video has to end before the round
    // does; the check for 1 below makes sure of it.
    scene.Play("vid_test", "", [&] { ++ended; });
    Show("options", "game");
    // Read only when the dialog is up, since time may still pass while it opens. From here on the
    // values must not change at all, hence the exact comparison.
    const double recharge = scene.TimeLeft("tmr_recharge"), level = scene.TimeLeft("tmr_level");
    Ask("wait 5");
    EXPECT_EQ(ended, 0);
    EXPECT_EQ(scene.TimeLeft("tmr_recharge"), recharge);
    EXPECT_EQ(scene.TimeLeft("tmr_level"), level);
    Ask(std::string("key ") + way_out);
    Ask("wait 5");
    EXPECT_EQ(ended, 1);
    // Five seconds were waited, but only four are asked for, which leaves room for the dialog to
    // close.
    EXPECT_LT(scene.TimeLeft("tmr_recharge"), recharge - 4);
    EXPECT_LT(scene.TimeLeft("tmr_level"), level - 4);
  }
}

TEST_F(DialogsTest, WhoeverLeavesForTheMenuLosesNothing) {
  StartStory();
  // The test saves nothing itself, so the finished step must reach the disk through the game's own
  // saving.
  driver.level().progress.SetEventDone("get_knife");
  Show("options", "game");
  Click("dialog_options_button_left");
  EXPECT_EQ(driver.level().plan.name, "menu");
  StartStory();  // as after a crash in the menu
  EXPECT_EQ(Ask("done get_knife"), "yes");
  EXPECT_EQ(Ask("room"), "rm_kitchen");
}

// --- Game modes and story lines

TEST_F(DialogsTest, AnOwnGameModeIsPutTogether) {
  StartStory();
  Show("options", "game");
  Click("dialog_options_button_gamemode");
  Click("dialog_gamemode_custom");
  Click("dialog_gamemode_custom_tasks");
  Ask("drag dialog_gamemode_custom_hint_scroll_slider txt_dialog_gamemode_custom_hint_header");
  // Confirming the details does not yet choose the mode, which stays 0. Only the left button of
  // the mode dialog makes it 3.
  Click("dialog_gamemode_custom_button_center");
  EXPECT_EQ(Ask("state gamemode"), "0");
  Click("dialog_gamemode_button_left");
  EXPECT_EQ(Ask("state gamemode"), "3");
  EXPECT_EQ(Ask("state gamemode_custom.tasks"), "false");
  EXPECT_EQ(Ask("state gamemode_custom.hint_value"), "15.0");
  EXPECT_EQ(Ask("get txt_dialog_options_button_gamemode_mode text"), "str_dialog_custom");
}

TEST_F(DialogsTest, AStoryLineIsForgottenOnlyWhenItBeginsAnew) {
  Start();
  CreatePlayer("Anna");
  // Each case names the line being played, the card whose button is pressed and the line played
  // afterwards. With is_told, the bar line has been told to its end and play is pressed instead of
  // reset. Since std and bar are forgotten together, std_kept stands for both. The third case
  // resets ext: std and bar stay, ext is forgotten and the game goes to levelext.
  const struct {
    const char *playing, *card, *playing_then;
    bool is_told, std_kept, ext_kept;
  } cases[] = {{"bar", "std", "bar", false, false, true},
               {"std", "std", "bar", false, false, true},
               {"std", "ext", "ext", false, true, false},
               {"bar", "std", "bar", true, false, true}};
  for (const auto& c : cases) {
    // The round before ended in another level, so each one goes back to the hall before it takes a
    // reference to the record.
    Ask("switch hall");
    Value& global = driver.level().kx_global;
    for (const char* type : {"std", "ext", "bar"}) {
      Value& record = global["progress"][type];
      record["common"]["gamestart"] = !c.is_told;
      record["common"]["gamewin"] = true;
      record["beg_levelext"] = {{"done", 1}};
    }
    global["progress"]["bar"]["choice_set"]["set"] = "what was chosen";
    global["currentprogress"] = c.playing;
    // A copy and not a reference, so that later changes to the record show.
    const Value before = global["progress"];
    // The right button backs out and the centre one begins. In the second pass the comparison with
    // the copy also proves that backing out changed nothing.
    for (const char* button : {"right", "center"}) {
      MenuPlay(driver.level());
      Ask("wait 0.6");
      Click(c.is_told ? "dialog_playchoice_std_button_play"
                      : std::string("spr_dialog_playchoice_") + c.card + "_button_reset");
      EXPECT_EQ(Message(), c.is_told ? "str_dialog_common_finishbar" : "str_dialog_common_reset");
      Click("dialog_common_button_left");
      ASSERT_TRUE(IsOpen("gamemode"));
      // Agreeing to the question must not forget anything yet; that happens only once a mode has
      // been chosen.
      EXPECT_EQ(global["progress"], before);
      Click(std::string("dialog_gamemode_button_") + button);
    }
    Ask("settle");
    EXPECT_EQ(driver.level().plan.name, c.playing_then == std::string("ext") ? "levelext" : "bar");
    // The level has changed, so the record is fetched again from the new one.
    const Value& now = driver.level().kx_global["progress"];
    EXPECT_EQ(now["std"].contains("beg_levelext"), c.std_kept);
    EXPECT_EQ(now["bar"].contains("beg_levelext"), c.std_kept);
    EXPECT_EQ(now["bar"].contains("choice_set"), c.std_kept);
    EXPECT_EQ(now["ext"].contains("beg_levelext"), c.ext_kept);
    EXPECT_EQ(now["std"]["common"]["gamewin"], true);  // the chapters stay won
  }
}

TEST_F(DialogsTest, TraitsStayBetweenNoneAndTen) {
  Start();
  CreatePlayer("Anna");
  Traits& traits = driver.level().traits;
  // The numbers are added, not set: 5 more takes brave to 10, while 9 less leaves kind at 0 and
  // not below. An entry for zud is not taken at all.
  traits.ChoiceSet({{"brave", 5}, {"monsters", 2}, {"kind", -9}, {"zud", 1}});
  const std::string set = "state progress.bar.choice_set.set.";
  EXPECT_EQ(Ask(set + "brave"), "10");
  EXPECT_EQ(Ask(set + "monsters"), "2");
  EXPECT_EQ(Ask(set + "kind"), "0");
  EXPECT_EQ(Ask(set + "zud"), "null");
  driver.level().kx_global["progress"]["std"]["common"]["chapter"] = "level3";
  // Here zud gets its value from the reset and not from a choice: with the std chapter at level3
  // it is 3.
  traits.ChoiceReset();
  EXPECT_EQ(Ask(set + "zud"), "3");
}

}  // namespace

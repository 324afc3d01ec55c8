// The developers' tools, in the test level.
#include "game/tools/tools.h"

#include <filesystem>
#include <fstream>

#include "game/game.h"
#include "game/launch.h"
#include "game/player/progress.h"
#include "tests/playing.h"

namespace {

class ToolsTest : public Playing {
 protected:
  void Start(const std::string& words = "sample") { Do("start --edition collector --tools " + words); }
  Tools& tools() { return *driver.game().tools(); }
  std::string Text(const std::string& object) { return Ask("get " + object + " says"); }
  std::string NextEvent() { return *tools().stepping.EventAt(tools().stepping.ProgressFind()); }
};

TEST_F(ToolsTest, APlayersGameHasNone) {
  Do("start --edition collector sample");
  const std::string before = Ask("state progress");
  for (const char* key : {"alt+f1", "f1", "f12", "q", "t", "space", "l", "scrolllock", "delete"})
    Do(std::string("key ") + key);
  EXPECT_FALSE(Exists("cheater"));
  EXPECT_EQ(Ask("state progress"), before);
}

TEST_F(ToolsTest, SteppingCompletesEventsWithAllThatFollows) {
  Start();
  tools().stepping.InsertFastExecuterFunc("get_candle");
  EXPECT_EQ(NextEvent(), "get_candle");
  EXPECT_EQ(Ask("inventory"), "knife");  // at once
  tools().stepping.Step();
  EXPECT_EQ(Ask("inventory"), "knife candle");
  EXPECT_EQ(NextEvent(), "get_key");
}

TEST_F(ToolsTest, SpaceEndsASearchWithItsCard) {
  Start();
  Do({"goto ho_attic", "key space", "settle"});
  EXPECT_EQ(Ask("windows"), "int_dialog_ho");
}

TEST_F(ToolsTest, StepsForwardReachTheRoomsOnTheScreenAndBeyond) {
  Start("level1");
  const std::string seeds = "spr_protectivebox_seeds_afar";  // seen in the room, from the close-up
  EXPECT_TRUE(Exists(seeds));
  tools().stepping.InsertFastExecuterFunc("use_seeds");
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  EXPECT_FALSE(Exists(seeds));
  // A film takes the player to the village, and the only way that is known leads there from beyond.
  tools().stepping.InsertFastExecuterFunc("opn_abandonedvillage");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_abandonedvillage");
}

TEST_F(ToolsTest, GoingBackStartsTheLevelWhereThePlayerWasByThen) {
  Start();
  tools().stepping.InsertFastExecuterFunc("use_lantern");
  Do("goto rm_trail");
  level().progress.Entry("win_attic")["found"] = {"comb"};
  level().progress.SetEventDone("win_shrine");  // ahead of its turn
  tools().stepping.InsertFastExecuterFunc("use_knife");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_kitchen");
  EXPECT_EQ(NextEvent(), "use_knife");
  EXPECT_EQ(Ask("state progress.std.win_attic"), R"({"done":0,"start":0})");
  EXPECT_TRUE(IsDone("win_shrine"));
  // The last one that is done stays it.
  tools().stepping.GoTo(tools().stepping.ProgressFind() - 1);
  EXPECT_EQ(NextEvent(), "use_knife");
}

TEST_F(ToolsTest, ThePanelListsEventsAndRooms) {
  Start();
  EXPECT_EQ(Ask("get cheater visible"), "false");
  Do({"key alt+f1", "click spr_cheater_progress_back"});
  // Those that are done are left out: opn_kitchen and see_kitchen.
  EXPECT_EQ(Text("txt_cheater_progress_1") + " " + Text("txt_cheater_progress_8"), "dlg_farmer Duse_candle");
  Do("click spr_cheater_progress_3");
  EXPECT_EQ(Ask("inventory") + "; " + NextEvent(), "knife candle; get_key");
  EXPECT_EQ(Ask("get cheater_progress_list visible"), "false");

  Do({"click spr_cheater_progress_back", "click spr_cheater_progress_check_back"});
  EXPECT_EQ(Text("txt_cheater_progress_1"), "opn_kitchen");
  Do("click spr_cheater_room_back");
  EXPECT_EQ(Ask("get cheater_progress_list visible"), "false");
  Do({"click spr_cheater_room_4", "wait 1"});
  EXPECT_EQ(Text("txt_cheater_current_room"), "mg_shrine");

  Do("switch menu game");
  EXPECT_EQ(
      Ask("get cheater visible") + Ask("get cheater_progress visible") + Ask("get cheater_execute visible"),
      "falsefalsetrue");
}

TEST_F(ToolsTest, AListOfManyEventsHasPages) {
  Start("level1");
  Do({"key alt+f1", "click spr_cheater_progress_back"});
  const std::string sixth = "cheater_progress_column_6", left = "get obj_cheater_progress_arrow_left visible";
  EXPECT_EQ(Ask(left), "false");
  EXPECT_FALSE(Exists(sixth));
  Ask("click obj_cheater_progress_arrow_right");
  EXPECT_EQ(Ask(left), "true");
  EXPECT_TRUE(Exists(sixth));
  EXPECT_FALSE(Exists("cheater_progress_column_1"));
}

TEST_F(ToolsTest, TheConsoleRunsOperationsAndNothingElse) {
  Start();
  Do({"key alt+f1", "click spr_cheater_execute_back", "click spr_cheater_console_keyboard"});
  const std::string key = "click spr_cheater_console_keyboard_keys_";
  // Shift holds for one letter; then a backslash, a blank and a letter that is taken back.
  for (const char* pressed : {"3_1", "1_5", "2_1", "4_1", "3_1", "2_2", "4_3", "1_1", "1_11"})
    Do(key + pressed);
  EXPECT_EQ(Ask("get ted_cheater_execute says"), "Ta\\ ");

  driver.TakeTraces();
  const std::string inside = folder.path() + "/console";
  for (const std::string& text :
       {"touch " + inside, "$(touch " + inside + ")", "Next use_key; touch " + inside}) {
    Do({"click spr_cheater_console_clear", "click ted_cheater_execute", "type " + text, "key return"});
    EXPECT_EQ(Ask("get ted_cheater_execute says"), text);
  }
  EXPECT_FALSE(std::filesystem::exists(inside));
  EXPECT_EQ(NextEvent(), "dlg_farmer");  // nor has any typed letter acted as a key

  Do({"click spr_cheater_console_clear", "click ted_cheater_execute", "type GotoRoom rm_trail",
      "key return"});
  EXPECT_EQ(Ask("room"), "rm_trail");
}

TEST_F(ToolsTest, AReviewSavesAPictureWithItsNotes) {
  Start("--profiles " + folder.path() + " sample");
  // Escape does not take the keyboard from a note. The panel's line may, where Enter ends the note, too.
  Do({"key alt+f1", "key f12", "press 300 300", "type too dar", "key escape", "type k",
      "click spr_cheater_execute_back", "click ted_cheater_execute", "key return",
      "click spr_cheater_execute_back", "press 700 300", "key return"});
  EXPECT_EQ(Text("txt_cheater_review_field_text_1"), "too dark");
  EXPECT_FALSE(Exists("spr_cheater_review_field_mark_2"));  // without a word
  EXPECT_EQ(Ask("get kx_level_internal active"), "false");
  Do("drag spr_cheater_review_field_mark_1 500 200");
  EXPECT_NEAR(std::stod(Ask("get spr_cheater_review_field_mark_1 x")), 500, 30);

  // Nothing is lost while the picture cannot be saved.
  const std::string pictures = folder.path() + "/reviews";
  std::ofstream(pictures) << "in the way";
  Do("key f12");
  EXPECT_TRUE(Exists("txt_cheater_review_field_text_1"));
  std::filesystem::remove(pictures);

  Do("key f12");
  EXPECT_EQ(Ask("get kx_level_internal active"), "true");
  EXPECT_FALSE(Exists("obj_cheater_review_field"));
  const std::filesystem::directory_iterator files(pictures);
  EXPECT_EQ(std::distance(begin(files), end(files)), 1);
}

TEST_F(ToolsTest, StrongKeysNeedTheEditor) {
  for (const bool strong : {false, true}) {
    Start(strong ? "--editor super sample" : "sample");
    Do("key pagedown");
    EXPECT_EQ(NextEvent(), strong ? "get_knife" : "dlg_farmer");
    Do("key numlock");
    EXPECT_EQ(driver.engine().time_factor, strong ? 0.2 : 1);
  }
  Do({"key numlock", "key pageup"});
  EXPECT_EQ(NextEvent(), "dlg_farmer");
  Do({"key left alt", "key alt+2"});
  EXPECT_EQ(driver.engine().time_factor, 2.5);
}

TEST_F(ToolsTest, CollectiblesOfAllChaptersAreTakenOnce) {
  Start();
  level().progress.Entry("get_collect_item_3_1") = {{"done", 0}, {"start", 0}};
  const std::string tool = "click spr_cheater_but_dorvesk_Get_all_collectibles";
  for (int click = 0; click < 2; ++click) {
    Do({"key alt+f1", "click spr_cheater_but"});
    Ask(tool + "2");
    EXPECT_EQ(Ask("state collectibles2.count"), "1");
    EXPECT_EQ(Ask("get obj_int_button_collectibles2 visible"), "false");  // in silence
    Ask(tool);
    EXPECT_EQ(Ask("state collect.objects_name"), R"(["0_1","3_1"])");
    EXPECT_EQ(Ask("get obj_int_button_collectibles visible"), "true");
    EXPECT_EQ(Ask("get spr_int_button_collectibles_icon picture"),
              "assets/levels/level3/level3_inv/collect1");
    Do("switch sample");
  }
}

TEST_F(ToolsTest, APhoneHasAPanelForFingers) {
  Start("--edition free --platform android sample");
  int reported = 0;
  driver.engine().phone.on_event = [&](const std::string& event, const Value&) {
    reported += event == "GetItem";
  };
  Do({"click spr_dialog_cheater_visible", "click wnd_dialog_cheater_next",
      "click wnd_dialog_cheater_progress"});
  EXPECT_EQ(NextEvent(), "get_knife");
  Do({"click wnd_cheater_ios_keyboard_l", "click wnd_cheater_ios_keyboard_a"});
  EXPECT_EQ(Text("txt_dialog_cheater_keyboard_info"), "Found: 2");  // get_lantern and use_lantern
  Do("click wnd_cheater_ios_keyboard_q");
  EXPECT_EQ(Text("txt_dialog_cheater_keyboard_info"), "Not Found");
  Do("click spr_dialog_cheater_progress_5");  // the event at its place in the story
  EXPECT_EQ(NextEvent(), "get_key");
  EXPECT_EQ(reported, 0);
  Do("key q");
  EXPECT_EQ(reported, 1);

  Do({"click wnd_dialog_cheater_energy", "click spr_dialog_cheater_energy_1"});
  EXPECT_EQ(driver.engine().phone.Energy(), 0);
  Do({"click wnd_dialog_cheater_energy", "click spr_dialog_cheater_energy_8"});
  EXPECT_EQ(driver.engine().phone.Energy(), 10);

  // The window shows the balance, too; the button opens the log all the same.
  Do({"click wnd_dialog_cheater_energy", "click spr_dialog_cheater_energy_9",
      "click wnd_dialog_cheater_log"});
  EXPECT_EQ(Ask("get wnd_dialog_cheater_log_win visible"), "true");
  driver.engine().Trace("a\tline");
  Do({"click wnd_dialog_cheater_log", "click wnd_dialog_cheater_log"});
  EXPECT_THAT(Text("txt_dialog_cheater_log_text"), testing::HasSubstr("a    line"));
  for (int i = 0; i < 1000; ++i) driver.engine().Trace("filling");
  driver.engine().Trace("last");
  Do({"click wnd_dialog_cheater_log", "click wnd_dialog_cheater_log"});
  const std::string log = driver.level().scene.Get("txt_dialog_cheater_log_text").writing.literal.value();
  EXPECT_LE(log.size(), 5000);
  EXPECT_TRUE(log.ends_with("last"));
  Do("switch sample");
  driver.TakeTraces();
  driver.engine().Trace("heard again");
  EXPECT_THAT(driver.TakeTraces(), testing::ElementsAre("heard again"));
}

TEST_F(ToolsTest, NothingIsWonBeforeThereIsAPlayer) {
  Start("--edition free --platform android");
  Do({"wait 3", "click spr_dialog_cheater_visible", "click wnd_dialog_cheater_finish", "wait 0.5",
      "click wnd_dialog_cheater_f1"});
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  EXPECT_FALSE(level().progress.IsWon("std"));
}

TEST_F(ToolsTest, TheGameRunsAtTheSpeedThatDevelopersWant) {
  Start("bot.step_wait=0.5 sample");
  EXPECT_EQ(driver.engine().config.Get("bot.step_wait", 1.0), 0.5);
  driver.engine().scene.StartTimer("rm_kitchen", 2);
  driver.engine().time_factor = 2;
  Ask("wait 0.5");
  EXPECT_NEAR(driver.engine().scene.TimePassed("rm_kitchen"), 1, 0.05);
  Do("switch sample");
  EXPECT_EQ(driver.engine().time_factor, 1);
}

TEST_F(ToolsTest, ASettingThatNobodyKnowsIsToldOf) {
  Start();
  Engine& engine = driver.engine();
  EXPECT_EQ(engine.config.Get("inventory_size", 0.0), 6);  // the file is there
  driver.TakeTraces();
  Launch().SetUp(engine);
  EXPECT_THAT(driver.TakeTraces(), testing::IsEmpty());
  engine.config.Set("hint_secnds.casual", "40");
  Launch().SetUp(engine);
  EXPECT_THAT(driver.TakeTraces(), testing::ElementsAre("there is no setting hint_secnds.casual"));
}

TEST_F(ToolsTest, TheKeyOfTheFirstChapterForgetsWhichSceneWasPaidFor) {
  for (const std::string key : {"f2", "f1"}) {
    Start("level1");
    Ask(R"(set openho {"open_status":"opened","previous_ho_name":"ho_x"})");
    Do("key " + key);
    EXPECT_EQ(Ask("state openho.open_status"), key == "f1" ? R"("closed")" : R"("opened")") << key;
  }
}

}  // namespace

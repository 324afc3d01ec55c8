// Saved games as the player meets them: what goes wrong with the files, the disk or the game costs no
// progress, and is told.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "game/dialogs/dialogs.h"
#include "game/phone/energy_gate.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "tests/playing.h"

using testing::Contains;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

class Saves : public Playing {
 protected:
  // Takes the driver as an argument so that a second game can be run on the same folder.
  void Start(Driver& driver, const std::string& words = "sample") {
    Ask(driver, "start --profiles " + folder.path() + " " + words);
    Ask(driver, "settle");
  }
  void Start(const std::string& words = "sample") { Start(driver, words); }
  // Waits for a notice to come up and returns the text of the common dialog, or "" when it isn't
  // open.
  static std::string Notice(Driver& driver) {
    Ask(driver, "wait 2");
    return driver.level().dialogs.IsOpen("common") ? Ask(driver, "get txt_dialog_common text") : "";
  }
  // Reads what is on the disk, not what the running game holds in memory.
  Value File(const std::string& name) const { return Value::parse(std::ifstream(PathOf(name))); }
  std::string PathOf(const std::string& name) const { return folder.path() + "/" + name + ".json"; }
};

TEST_F(Saves, AValueOfTheWrongKindAnywhereIsToldAndTheVersionBeforeIsUsed) {
  // The place is a path within the "state" of the saved file. With old set, the seal is taken out
  // of both versions.
  const struct {
    const char* place;
    Value value;
    bool old = false;  // written before there were seals
  } NONSENSE[] = {{"/progress/std", nullptr},
                  {"/progress/std/get_candle", "x"},
                  {"/progress/std/win_shrine/state", nullptr},
                  {"/progress/std/win_attic/found", -1},
                  {"/gamemode", -1},
                  {"/progress/std", nullptr, true},
                  {"/achievements/count/hard_mode", EmptyRecord(), true},
                  {"/progress/std/win_puzzle/state", "x", true}};
  // Reads its state without any doubt, as puzzles do.
  driver.levels = {{.name = "puzzle", .progress_type = "std", .start = [](Level& level) {
                      // A load that fails leads to the menu with the damage notice. A wrong value
                      // that gets past loading makes get<int>() throw instead, when the puzzle
                      // reads it.
                      if (!level.profiles.Load()) return level.game.LevelSwitch("menu", Game::DAMAGED);
                      const Value* entry = level.progress.Find("std", "win_puzzle");
                      if (entry) entry->at("state").get<int>();
                    }}};
  for (const auto& [place, value, old] : NONSENSE) {
    SCOPED_TRACE(place);
    // A start without the folder leaves the earlier game's files alone before they are deleted;
    // the same is done below before they are edited.
    Ask("start sample");
    fs::remove_all(folder.path());
    Start();
    // Each step is written out before the next begins, which makes two versions: the newest has
    // the knife and the key, the one before only the knife.
    for (const char* step : {"give get_knife", "wait 1", "give get_key", "wait 1"}) {
      Ask(step);
      driver.engine().store.Finish();
    }
    Ask("start sample");
    Value newest = File("player-1"), before = File("player-1.before");
    // Indexing by a path creates the steps that are missing, so the entry need not be in the save
    // already.
    newest["state"][Value::json_pointer(place)] = value;
    if (old) newest.erase("seal"), before.erase("seal");
    std::ofstream(PathOf("player-1")) << newest;
    std::ofstream(PathOf("player-1.before")) << before;

    Start("menu damaged");
    // No notice yet means that loading found nothing wrong, so the puzzle is entered to run into
    // the value.
    if (Notice(driver).empty()) driver.Run("switch puzzle");
    ASSERT_EQ(Notice(driver), "str_dialog_common_corrupt");
    Ask("click dialog_common_button_center");
    Ask("switch sample");
    // The key was only in the damaged version, so going back one version leaves the knife alone.
    EXPECT_EQ(Ask("inventory"), "knife");
    // The damaged file is kept under a name of its own, with the wrong value still in it.
    EXPECT_EQ(File("player-1.damaged-1")["state"][Value::json_pointer(place)], value);
  }
}

TEST_F(Saves, AFaultInAHandlerIsTracedAndCostsNothing) {
  Start();
  Ask("give get_knife");
  driver.engine().scene.Create("tmr_faulty", Kind::TIMER, "cmn_timers");
  // Reading a string as a number throws inside the timer's handler. What was given before the
  // fault and what is given after it must both be there after a restart.
  driver.engine().scene.StartTimer("tmr_faulty", 0.05, [] { Value("x").get<int>(); });
  EXPECT_THAT(driver.Run("wait 1"), HasSubstr("a handler has failed"));
  EXPECT_THAT(driver.TakeTraces(), Contains(HasSubstr("type_error")));
  Ask("give get_key");
  Ask("wait 1");
  Start();
  EXPECT_EQ(Ask("done get_knife") + Ask("done get_key"), "yesyes");
}

TEST_F(Saves, AFailedSaveIsToldOnceAndMadeUpFor) {
  Start();
  // A folder with something in it stands where the new file should go, so the save can't be
  // written.
  fs::create_directories(PathOf("player-1.new") + "/in the way");
  Ask("give get_knife");
  EXPECT_EQ(Notice(driver), "str_dialog_common_savefailed");
  EXPECT_THAT(driver.TakeTraces(), Contains(HasSubstr("cannot be saved")));
  Ask("click dialog_common_button_center");
  Ask("give get_key");
  // The second save fails as well, but the player has been told already.
  EXPECT_EQ(Notice(driver), "");

  fs::remove_all(PathOf("player-1.new"));
  // Nothing new is given here: the waiting alone must be enough for the missed save to be made up
  // for.
  Ask("wait 2");
  Start();
  EXPECT_EQ(Ask("done get_knife") + Ask("done get_key"), "yesyes");
}

TEST_F(Saves, ASecondGameSaysSoAndLeavesTheFirstOnesProgressAlone) {
  Start();
  Driver second;
  Start(second);
  EXPECT_EQ(Notice(second), "str_dialog_common_secondgame");
  Ask("give get_knife");
  Ask("close");
  Ask("start sample");  // the first has gone

  Ask(second, "give get_key");
  Ask(second, "close");
  second.engine().store.Remove("Player");
  Start();
  // Only the first game's knife is there. The second game's key was not saved, even though it was
  // given after the first game had closed.
  EXPECT_EQ(Ask("done get_knife") + Ask("done get_key"), "yesno");
}

TEST_F(Saves, AStopwatchGoesOnWhereItWasLeft) {
  for (const char* place : {"mg_shrine", "ho_attic"}) {
    Start("--edition collector sample");
    Ask(std::string("goto ") + place);
    Ask("wait 100");
    Ask("close");
    // Skips the three letters of the prefix, so "mg_shrine" becomes "win_shrine".
    const std::string entry = std::string("win_") + (place + 3);
    EXPECT_GE(Read(File("player-1")["state"]["progress"]["std"][entry], "time_passing", 0.0), 100) << place;
  }
}

TEST_F(Saves, SpentEnergyStaysSpentWhenTheGameIsKilled) {
  Start("--edition free sample");
  ASSERT_TRUE(driver.level().energy.CheckEnergy("hint"));
  Ask("wait 0.5");
  const Value left = driver.engine().store.settings["phone"]["energy"];
  // Makes sure that energy was really spent; otherwise the comparison below could hold without any
  // having been used.
  ASSERT_LT(left, Phone::MAX_ENERGY);
  // The game is still running and was never closed, so the value must have reached the disk by
  // itself.
  EXPECT_EQ(File("settings")["phone"]["energy"], left);
}

}  // namespace

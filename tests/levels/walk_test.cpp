// Plays whole levels by their walkthroughs. After every single step the program is ended and started again:
// the player must find the same room, the same items, and the same things to click.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <set>

#include "engine/platform/folders.h"
#include "game/interface/interface.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "tests/driver.h"
#include "tests/scratch_folder.h"

namespace fs = std::filesystem;

namespace {

std::string Do(Driver& driver, const std::string& command) {
  const std::string answer = driver.Run(command);
  EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
  return answer;
}

// Everything in the level that can be clicked, wherever the pointer would have to go for it.
std::set<std::string> Clickable(Driver& driver) {
  std::set<std::string> objects;
  for (const Placed& placed : driver.engine().scene.Layout()) {
    const bool in_level = driver.engine().scene.IsBelow(placed.object->name, Scene::LEVEL);
    if (in_level && placed.takes_input && !placed.object->bindings.empty())
      objects.insert(placed.object->name);
  }
  return objects;
}

struct View {
  std::string room, items;
  std::set<std::string> clickable;

  explicit View(Driver& driver)
      : room(driver.Run("room")), items(driver.Run("inventory")), clickable(Clickable(driver)) {}
};

class Walk : public testing::TestWithParam<const char*> {
 protected:
  void Start(Driver& driver, const std::string& players) const {
    Do(driver, "start --profiles " + players + " " + GetParam());
    Settle(driver);
  }
  // The player has read the last thought.
  static void Settle(Driver& driver) {
    Do(driver, "settle");
    driver.level().interface.BBTHide();
    Do(driver, "settle");
  }

  // Another program goes on from what is on the disk now.
  void ExpectTheSameAfterAReload() {
    // A card, a panel or a note over the room is a moment that nobody returns to.
    if (!player_.level().interface.overlays().empty() || !player_.level().notes.NoteIsClose()) return;
    // What is on the disk now, as if the program had been killed.
    const ScratchFolder copy;
    fs::copy(folder_.path(), copy.path(), fs::copy_options::recursive);
    Driver returned;
    Start(returned, copy.path());
    for (const std::string& zone : player_.level().navigation.GetListSubRoom()) {
      returned.level().navigation.GotoSubRoom(zone);
      Do(returned, "settle");
    }
    const View before(player_), after(returned);
    EXPECT_EQ(after.room, before.room);
    EXPECT_EQ(after.items, before.items);
    EXPECT_EQ(after.clickable, before.clickable);
  }

  const ScratchFolder folder_;
  Driver player_;
};

TEST_P(Walk, NothingChangesWhenTheGameIsLeftAfterAnyStep) {
  const std::string level = GetParam();
  std::ifstream steps(DataFolder() + "/assets/levels/" + level + "/walkthrough.txt");
  ASSERT_TRUE(steps) << level << " has no walkthrough";
  Start(player_, folder_.path());
  for (std::string step; std::getline(steps, step);) {
    if (step.empty() || step[0] == '#') continue;
    SCOPED_TRACE(step);
    Do(player_, step);
    Settle(player_);
    if (!HasFailure()) ExpectTheSameAfterAReload();
    if (HasFailure()) return;
  }
}

// Somebody who clicks and drags wherever they like, faster than anything ends, never locks the game up.
TEST_P(Walk, NoClickIsOneTooMany) {
  constexpr int ROUNDS = 40, CLICKS = 15;
  player_.levels = {{.name = "menu"}};
  Start(player_, folder_.path());
  std::mt19937 random(1);
  const auto draw = [&](std::size_t count) { return random() % count; };
  std::string log;
  for (int round = 0; round < ROUNDS && !HasFailure(); ++round) {
    for (int i = 0; i < CLICKS; ++i) {
      std::vector<std::string> things;
      for (const Placed& placed : player_.engine().scene.Layout()) {
        if (placed.takes_input && !placed.object->bindings.empty()) things.push_back(placed.object->name);
      }
      if (things.empty()) break;  // the menu of this test
      const std::string thing = things[draw(things.size())];
      const std::string step =
          draw(4) ? "click " + thing : "drag " + thing + " " + things[draw(things.size())];
      log += step + " -> " + player_.Run(step) + "\n";
      if (draw(3) == 0) Do(player_, "wait 0.3");
    }
    Settle(player_);
    if (player_.level().IsMenu()) Start(player_, folder_.path());
    while (player_.level().interface.overlays().size() > 0 && draw(4)) {
      log += "back from " + player_.level().interface.HideInt() + "\n";
      Settle(player_);
    }
    ExpectTheSameAfterAReload();
  }
  if (HasFailure()) std::cout << log;
}

INSTANTIATE_TEST_SUITE_P(Levels, Walk, testing::Values("sample"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace

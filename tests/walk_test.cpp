// Plays whole levels by their walkthroughs. After every single step the program is ended and started again:
// the player must find the same room, the same items, and the same things to click.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/folders.h"
#include "game/framework/navigation.h"
#include "game/framework/room.h"
#include "game/interface/interface.h"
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
  std::string Start(const std::string& players) const {
    return "start --profiles " + players + " " + std::string(GetParam());
  }

  const ScratchFolder scratch_;
  const std::string folder_ = scratch_.path() + "/players", copy_ = scratch_.path() + "/copy";
};

TEST_P(Walk, NothingChangesWhenTheGameIsLeftAfterAnyStep) {
  const std::string level = GetParam();
  std::ifstream steps(DataFolder() + "/assets/levels/" + level + "/walkthrough.txt");
  ASSERT_TRUE(steps) << level << " has no walkthrough";

  Driver player;
  Do(player, Start(folder_));
  Do(player, "settle");
  for (std::string step; std::getline(steps, step);) {
    if (step.empty() || step[0] == '#') continue;
    SCOPED_TRACE(step);
    // The player has read the last thought.
    player.level().interface.BBTHide();
    Do(player, "settle");
    Do(player, step);
    Do(player, "settle");
    if (HasFailure()) return;

    // A card or panel over the room is a moment that nobody returns to.
    if (!player.level().interface.overlays().empty()) continue;

    // The other one goes on from what is on the disk now.
    ASSERT_TRUE(player.engine().store.SaveAll());
    fs::remove_all(copy_);
    fs::copy(folder_, copy_, fs::copy_options::recursive);
    Driver returned;
    Do(returned, Start(copy_));
    Do(returned, "settle");
    for (const std::string& zone : player.level().navigation.GetListSubRoom()) {
      returned.level().navigation.GotoSubRoom(zone);
      Do(returned, "settle");
    }
    const View before(player), after(returned);
    EXPECT_EQ(after.room, before.room);
    EXPECT_EQ(after.items, before.items);
    EXPECT_EQ(after.clickable, before.clickable);
    fs::remove_all(copy_);
    if (HasFailure()) return;
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Walk, testing::Values("sample"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace

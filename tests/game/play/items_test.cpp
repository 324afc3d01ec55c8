// Items in the scene data, and the marks on the map.
#include "game/play/items.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/scene/scenefile.h"
#include "game/help/hints.h"
#include "game/help/map_marks.h"
#include "game/interface/interface.h"
#include "game/places/module.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "tests/driver.h"

namespace {

class ItemsTest : public testing::Test {
 protected:
  // The level list is replaced before the start command, which looks up "test" by its name. The
  // story names the room of the piece after the "@", yet its event is later set done without that
  // suffix.
  ItemsTest() {
    driver.levels = {
        {.name = "test",
         .progress_type = "std",
         .start_room = "rm_shed",
         .modules = {Make<Module>("rm_shed"), Make<Module>("rm_yard")},
         .progress = Story("get_key use_key see_end clk_gate get_collect2_obj_7@rm_shed use_seal opn_yard"),
         .start = StartStory}};
    driver.Run("start --edition collector test");
    driver.Run("wait 1");
  }
  Level& level() { return driver.level(); }
  Scene& scene() { return level().scene; }
  void SetDone(const std::string& event) { level().progress.SetEventDone(event); }

  Driver driver;
};

TEST_F(ItemsTest, ItemsComeFromTheSceneData) {
  const std::string folder = driver.engine().setup.profiles;
  std::ofstream(folder + "/items.xml") << R"(
    <item name="inv_key" picture="assets/interface/common/star"><spr name="spr_key_tag"/></item>
    <item name="inv_map" picture="assets/interface/common/star" panel="on"/>)";
  SceneFile file(scene(), folder);
  // The second file reads with the expansions of the level's own scene file, so both understand
  // the same elements.
  file.expansions = level().scene_file.expansions;
  // Whatever the loader complains of fails the test, with its place in the data.
  file.on_mistake = [](const std::string& place, const std::string& what) { ADD_FAILURE() << place << what; };
  ASSERT_TRUE(file.Load("items.xml"));

  // An element nested in an item becomes its child. A plain item can be dropped on things but not
  // pressed; panel="on" gives it a press, and in the inventory it can't be dragged.
  EXPECT_EQ(scene().Parent("spr_key_tag"), "inv_key");
  EXPECT_TRUE(scene().GetBinding("inv_key", On::DROP));
  EXPECT_FALSE(scene().GetBinding("inv_key", On::PRESS));
  EXPECT_TRUE(scene().GetBinding("inv_map", On::PRESS));
  for (const char* item : {"inv_key", "inv_map"}) level().interface.InventoryItemAdd(item);
  EXPECT_TRUE(scene().Get("inv_key").candrag);
  EXPECT_FALSE(scene().Get("inv_map").candrag);

  // The mark of a composite item is a help that the hardest mode does without.
  EXPECT_TRUE(scene().Get("inv_map_plus").visible);
  // The mode is written straight into the shared state, so the message has to follow for the
  // interface to take it up.
  level().kx_global["gamemode"] = 2;
  level().engine.messages.Send("Command_Interface_UpdateGameMode");
  EXPECT_FALSE(scene().Get("inv_map_plus").visible);
}

TEST_F(ItemsTest, TheMapMarksWhatCanBeDoneNow) {
  // Steps without a hint are no tasks, nor are a search and the way on.
  level().hints.Add("see_end", {.room = "rm_yard", .zz = "ho_well"});
  level().hints.Add("opn_yard", {.room = "rm_shed"});
  level().hints.Add("get_key", {.room = "rm_shed"});
  // The key can be used only once it has been taken, so the yard has no task in the first check
  // and gets one in the second.
  level().hints.Add("use_key",
                    {.room = "rm_yard", .possible = [&] { return level().progress.IsEventDone("get_key"); }});
  // Writes the marks as one line, such as "shed task piece;", with the rooms named without "rm_".
  // Rooms that have neither mark are left out, so "" means an empty map.
  const auto marks = [&] {
    std::string text;
    for (const auto& [room, marks] : FindMapMarks(level())) {
      if (marks.task || marks.collect)
        text += room + (marks.task ? " task" : "") + (marks.collect ? " piece" : "") + ";";
    }
    return text;
  };
  EXPECT_EQ(marks(), "shed task piece;");
  SetDone("get_key");
  EXPECT_EQ(marks(), "shed piece;yard task;");
  SetDone("get_collect2_obj_7");
  SetDone("use_key");
  // The end and the way to the yard are still open here, but neither counts as a task.
  EXPECT_EQ(marks(), "");

  // Opens the step again while get_key stays done, so its condition still holds and the yard is
  // marked even in mode 2. In mode 3 the custom setting for tasks decides, and it is off.
  level().kx_global["progress"]["std"]["use_key"]["done"] = 0;
  level().kx_global["gamemode"] = 2;
  EXPECT_EQ(marks(), "yard task;");
  level().kx_global["gamemode"] = 3;
  level().kx_global["gamemode_custom"]["tasks"] = false;
  EXPECT_EQ(marks(), "");
}

}  // namespace

// What a player who follows the hints does not try at the butcher's.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

class Butchers : public Playing {
 protected:
  void SetUp() override {
    Do({"start level3", "answer 2", "read", "give use_storekey", "goto ho_butcherstore"});
  }

  static std::string Listed(int task) { return "spr_butcherstore_taskpanel_obj" + std::to_string(task); }
  static std::string PlaceOf(int task) { return "obj_butcherstore_use_obj" + std::to_string(task); }
  void Find(int task) { Do({"click spr_butcherstore_obj" + std::to_string(task)}); }
  void FindAndUse(std::initializer_list<int> tasks) {
    for (const int task : tasks) Find(task), Do({"drag " + Listed(task) + " " + PlaceOf(task)});
  }
};

TEST_F(Butchers, TheFirstHintShowsTheTapAndAWrongPlaceGivesItBack) {
  EXPECT_EQ(level().interface.TaskPanelGetHoHint().at(0).object, "spr_butcherstore_obj1");
  Find(1);
  Do({"drag " + Listed(1) + " " + PlaceOf(5), "wait 1"});
  EXPECT_EQ(level().scene.Get(Listed(1)).x, -240);
  EXPECT_FALSE(driver.CanPress("spr_butcherstore_obj2"));
  EXPECT_TRUE(driver.CanPress(PlaceOf(5)));
  EXPECT_FALSE(driver.CanPress(PlaceOf(8)));
}

TEST_F(Butchers, TheTongsWaitInTheListUntilTheJarIsOpenAlsoAfterAReload) {
  FindAndUse({1, 2, 3, 5});
  Find(7);
  Do({"switch level3"});
  EXPECT_FALSE(Exists("spr_butcherstore_obj7"));
  EXPECT_EQ(level().scene.Get(Listed(7)).x, -40);
  EXPECT_FALSE(driver.CanPress(Listed(7)));
  FindAndUse({4, 6});
  EXPECT_TRUE(driver.CanPress(Listed(7)));
}

}  // namespace

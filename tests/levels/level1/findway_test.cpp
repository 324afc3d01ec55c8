// What the walkthrough does not try with the binoculars.
#include <gtest/gtest.h>

#include "tests/driver.h"

namespace {

TEST(FindWay, OnlyTheLandmarkThatIsSoughtCountsAndResetBeginsAnew) {
  Driver driver;
  const auto run = [&](std::initializer_list<const char*> commands) {
    for (const char* command : commands) {
      EXPECT_EQ(driver.Run(command), "ok") << command;
      driver.Run("settle");
    }
    return driver.Run("state progress.std.win_findway.state.current");
  };
  driver.Run("start level1");
  run({"goto mg_findway"});
  EXPECT_EQ(run({"drag 200 300 678 388"}), "ok 1") << "the bridge comes later";
  EXPECT_EQ(run({"drag 200 200 362 488"}), "ok 2");

  run({"hold 200 300", "hover 900 300", "hover 890 300", "release"});
  EXPECT_NEAR(driver.level().scene.Get("obj_findway_items").x, 1222, 0.1) << "it turns with the pointer";

  EXPECT_EQ(run({"click obj_int_button_reset_impl"}), "ok 1");
  EXPECT_EQ(driver.level().scene.Get("obj_findway_items").x, 512);
  EXPECT_EQ(driver.level().scene.Get("spr_findway_progress_1").alp, 0);
}

}  // namespace

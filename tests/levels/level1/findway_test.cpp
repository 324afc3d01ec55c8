// What the walkthrough does not try with the binoculars.
#include "tests/playing.h"

namespace {

class Binoculars : public Playing {
 protected:
  std::string Sought() { return Ask("state progress.std.win_findway.current"); }
  double View() { return level().scene.Get("obj_findway_items").x; }
};

TEST_F(Binoculars, OnlyTheLandmarkThatIsSoughtCountsAndResetBeginsAnew) {
  Do({"start level1", "read", "goto mg_findway", "drag 200 300 678 388"});
  EXPECT_EQ(Sought(), "1") << "the bridge comes later";
  Do({"drag 200 200 362 488"});
  EXPECT_EQ(Sought(), "2");

  Do({"hold 200 300", "hover 900 300", "hover 890 300", "release"});
  EXPECT_NEAR(View(), 1222, 0.1) << "it turns with the pointer";

  Do({"click obj_int_button_reset_impl"});
  EXPECT_EQ(Sought(), "1");
  EXPECT_EQ(View(), 512);
  EXPECT_EQ(level().scene.Get("spr_findway_progress_1").alp, 0);
}

TEST_F(Binoculars, AnOlderGameIsReadWhereItKeptWhatWasFoundInAFieldOfItsOwn) {
  Do({"start level1",
      R"(set progress.std.win_findway {"done": 0, "start": 1, "state": {"current": 4, "pos": [600, 300]}})",
      "switch level1", "read", "goto mg_findway"});
  EXPECT_EQ(Sought(), "4");
  EXPECT_EQ(View(), 600);
}

}  // namespace

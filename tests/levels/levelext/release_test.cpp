// The four morning hours: what becomes of a weight that is in the air.
#include "tests/playing.h"

namespace {

class Release : public Playing {
 protected:
  static std::string Weight(int number) { return "obj_release_weight_" + std::to_string(number); }
  std::string Sums() {
    std::string sums;
    for (const std::string stack : {"1", "2", "3", "4"}) {
      sums += Ask("get txt_release_region" + stack + "_summ literal") + " ";
    }
    return sums;
  }
  std::string Saved() { return Ask("state progress.ext.win_release.weights"); }
};

TEST_F(Release, ALiftedWeightIsOnNoStackAndIsNeverLost) {
  Do({"start levelext", "give opn_cave use_devicedetail", "goto mg_release", "read"});
  const std::string start = Saved();
  for (const std::string& returns :
       {"click " + Weight(3), std::string("click obj_release_region1_enter"),
        std::string("click obj_int_button_reset_impl"), std::string("switch levelext")}) {
    SCOPED_TRACE(returns);
    Do("click " + Weight(3));
    EXPECT_EQ(Sums(), "8 10 6 6 ");
    EXPECT_EQ(Saved(), start);
    EXPECT_FALSE(driver.CanPress(Weight(6))) << "one at a time";
    EXPECT_FALSE(driver.CanPress("obj_release_region3_enter")) << "which has four";
    Do({"goto rm_cave", "read", "goto mg_release"});
    EXPECT_EQ(Sums(), "8 10 6 6 ") << "who comes back has it still in hand";
    Do(returns);
    if (Ask("room") != "mg_release") Do({"read", "goto mg_release"});
    EXPECT_EQ(Sums(), "12 10 6 6 ");
    EXPECT_TRUE(driver.CanPress(Weight(6)));
  }
}

}  // namespace

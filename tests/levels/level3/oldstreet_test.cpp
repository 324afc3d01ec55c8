// The old street, where the best way through it does not lead.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

using testing::HasSubstr;

class OldStreet : public Playing {
 protected:
  void Arrive(const std::string& events) {
    Do({"start level3", "answer 2", "read", "give see_zudwaits " + events});
    Ask("goto rm_oldstreet");
  }
};

TEST_F(OldStreet, ZudDiesWhenTheTimeRunsOutAndTheStoryGoesOnWithoutHisStar) {
  Arrive("dlg_zud_1 see_transformation2 win_moviescene get_coloredbone55 see_maginary_victory");
  Ask("wait 15");
  Do({"read", "read"});
  EXPECT_EQ(Ask("state progress.std.choice_3_2.state.choice"), "1");
  EXPECT_TRUE(IsDone("dlg_zud3"));
  EXPECT_FALSE(driver.CanPress("spr_oldstreet_zud_2"));
  EXPECT_THAT(Ask("inventory"), HasSubstr("dischargedcamera"));
  EXPECT_FALSE(IsDone("get_protectivetalisman2"));
}

TEST_F(OldStreet, TheCameraWaitsForTheStreetToTurnAndForTheScript) {
  Arrive("");
  level().interface.InventoryItemAdd("inv_videocamera", "", "");
  Do({"drag inv_videocamera obj_oldstreet_use_videocamera"});
  EXPECT_FALSE(IsDone("use_videocamera_3"));

  Do({"give dlg_zud_1 see_transformation2", "drag inv_videocamera obj_oldstreet_use_videocamera_4"});
  EXPECT_FALSE(IsDone("use_videocamera_4"));
  Do({"drag inv_videocamera obj_oldstreet_use_videocamera"});
  EXPECT_TRUE(IsDone("use_videocamera_3"));
  EXPECT_THAT(Ask("inventory"), HasSubstr("videocamera"));
}

TEST_F(OldStreet, ItsEndLeadsToTheSetUntilThatIsWonAndOnlyThenToTheCorn) {
  Arrive("dlg_zud_1 see_transformation2 use_videocamera2 see_portal");
  EXPECT_TRUE(driver.CanPress("gho_oldstreet_movieset"));
  EXPECT_FALSE(driver.CanPress("grm_oldstreet_cornfield"));
  Do({"give win_movieset"});
  EXPECT_TRUE(driver.CanPress("grm_oldstreet_cornfield"));
  EXPECT_TRUE(driver.CanPress("grm_oldstreet_nearchapel"));
}

}  // namespace

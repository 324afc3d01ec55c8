// The old street, where the best way through it does not lead.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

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

TEST_F(OldStreet, NoBarFlashesUpBetweenTheFilmAndTheChoice) {
  Arrive("dlg_zud_1 see_transformation2 win_moviescene");
  for (const char* command :
       {"give get_coloredbone55", "wait 1", "click obj_int_dialog_video_skip", "wait 0.1"})
    Ask(command);
  EXPECT_EQ(Ask("windows"), "int_timed_choice");
  EXPECT_EQ(Ask("get int_hud alp"), "0.0");
}

TEST_F(OldStreet, TheCameraWaitsForTheStreetToTurnAndForTheScript) {
  Arrive("");
  level().interface.InventoryItemAdd("inv_videocamera", "", "");
  Do({"settle", "drag inv_videocamera obj_oldstreet_use_videocamera"});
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
  Do({"give win_movieset opn_cornfield"});
  EXPECT_TRUE(driver.CanPress("grm_oldstreet_cornfield"));
  EXPECT_TRUE(driver.CanPress("grm_oldstreet_nearchapel"));
}

TEST_F(OldStreet, TheMapShutsTheChapelOnArrivalAndTheTownAfterThePortal) {
  const auto map_leads_to = [this] {
    Do({"click obj_int_button_map_button"});
    std::vector<std::string> rooms;
    for (const std::string room : {"nearchapel", "inchapel", "oldstreet", "oldsaloon"}) {
      if (room != Ask("room").substr(3) && driver.CanPress("obj_map_place_marker_" + room))
        rooms.push_back(room);
    }
    Do({"click obj_map_btn_close"});
    return rooms;
  };
  Arrive(
      "win_paint_3l opn_inchapel choice_3_1 dlg_zud_1 see_transformation2 use_lever_3l "
      "use_carabiner use_oil see_saloonsign opn_oldsaloon");
  Do({"read"});
  EXPECT_THAT(map_leads_to(), ElementsAre("oldsaloon"));
  Do({"give use_videocamera2 see_portal win_movieset", "read"});
  ASSERT_EQ(Ask("room"), "rm_cornfield");
  EXPECT_THAT(map_leads_to(), IsEmpty());
}

TEST_F(OldStreet, TheEmptyOilCanIsAnsweredOnlyWhileTheWinchIsRusty) {
  Arrive("dlg_zud_1 see_transformation2 inv_emptyoiler");
  Do({"goto zz_winch"});
  const auto answer = [this] {
    Do({"drag inv_emptyoiler obj_winch_use_oil"});
    return Ask("get txt_int_blackbartext text");
  };
  EXPECT_EQ(answer(), "bbt_winch_emptyoiler");
  Do({"give use_oil"});
  EXPECT_NE(answer(), "bbt_winch_emptyoiler");
}

}  // namespace

// What a player who follows the hints does not try at Alex's desk.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

class Desk : public Playing {
 protected:
  void SetUp() override {
    Do({"start level3", "answer 2", "read", "give use_sharpenedmachete", "goto ho_alexsdesk"});
  }

  void Use(const std::string& thing) {
    Do({"drag spr_alexsdesk_obj_" + thing + " obj_alexsdesk_obj_" + thing + "_use"});
  }
};

TEST_F(Desk, AnOpenNoteCoversTheDeskUntilItIsShutOrTheLevelBeginsAgain) {
  Do({"click spr_alexsdesk_sticker_2"});
  EXPECT_FALSE(driver.CanPress("spr_alexsdesk_obj1"));
  Do({"click spr_alexsdesk_obj9"});
  EXPECT_EQ(level().interface.TaskPanelGetHoHint().at(0).object, "obj_alexsdesk_close_hnt");
  Do({"key escape", "click spr_alexsdesk_sticker_3", "switch level3"});
  EXPECT_FALSE(driver.CanPress("spr_alexsdesk_obj10"));
  EXPECT_TRUE(driver.CanPress("spr_alexsdesk_obj1"));
}

TEST_F(Desk, TheLastNoteOutlastsAReloadAndIsReadOnlyOnce) {
  Use("key");
  EXPECT_TRUE(driver.CanPress("obj_alexsdesk_obj_crystal_use"));
  Use("crystal");
  Do({"switch level3", "click spr_alexsdesk_sticker_1", "click obj_alexsdesk_close_hnt",
      "click spr_alexsdesk_sticker_7", "wait 1", "click obj_alexsdesk_close_hnt", "wait 1"});
  EXPECT_THAT(Ask("state progress.std.win_alexsdesk.found"), testing::HasSubstr("obj12"));
  EXPECT_FALSE(Exists("spr_alexsdesk_sticker_7"));
  Do({"switch level3", "wait 1"});
  EXPECT_FALSE(Exists("spr_alexsdesk_sticker_7"));
}

}  // namespace

// What a walk through the cemetery does not show: the other order of its pairs, and what must not be left behind.
#include "game/content/condition.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

class Cemetery : public Playing {
 protected:
  void ArriveWith(const std::string& events) {
    Do({"start level2", "give win_townlegend " + events, "goto rm_cemetery", "read"});
  }
};

TEST_F(Cemetery, TheTalkWaitsForAClickOnlyAtTheFirstVisitAndItsAnswerIsKept) {
  ArriveWith("");
  EXPECT_THAT(Ask("windows"), testing::Not(HasSubstr("dialog_character")));
  Do({"switch level2", "read", "click obj_cemetery_phone", "answer 3", "read"});
  EXPECT_TRUE(Answered("dlg_friends3", 3)(level()));
  EXPECT_TRUE(IsDone("see_lightning"));
}

TEST_F(Cemetery, ThereIsNoFireToPutOutBeforeTheLightning) {
  ArriveWith("get_waterinbucket");
  Do({"drag inv_waterinbucket obj_cemetery_use_waterinbucket"});
  EXPECT_FALSE(IsDone("use_waterinbucket"));
  EXPECT_THAT(Ask("inventory"), HasSubstr("waterinbucket"));
}

TEST_F(Cemetery, TheFingerMayComeLast) {
  ArriveWith("get_bonefinger get_secateurs get_candle_2l get_lighter");
  Do({"goto zz_grave", "drag inv_lighter obj_grave_use_hand"});
  EXPECT_FALSE(IsDone("use_lighter"));
  Do({"drag inv_candle obj_grave_use_hand", "drag inv_lighter obj_grave_use_hand"});
  EXPECT_FALSE(driver.CanPress("spr_grave_hook"));
  Do({"drag inv_bonefinger obj_grave_use_hand", "click spr_grave_hook"});
  EXPECT_TRUE(IsDone("get_lever"));
}

TEST_F(Cemetery, TheBucketMayComeBeforeTheHook) {
  ArriveWith("get_bucket get_hook");
  Do({"goto zz_well", "drag inv_bucket obj_well_use_chain"});
  EXPECT_FALSE(IsDone("get_waterinbucket"));
  Do({"drag inv_hook obj_well_use_chain"});
  EXPECT_TRUE(IsDone("get_cane") && IsDone("get_waterinbucket"));
  EXPECT_FALSE(Exists("spr_well_bucket"));
}

TEST_F(Cemetery, ThePieceOfMosaicIsNotLeftWhereNobodyCanComeBackTo) {
  ArriveWith("use_oliviasphoto");
  Do({"goto zz_grave", "click spr_grave_bateye"});
  EXPECT_THAT(Ask("inventory"), Not(HasSubstr("mosaicpart44"))) << "one click takes one thing";
  Do({"click obj_int_frame_subroom_button_zz_grave"});
  EXPECT_THAT(Ask("inventory"), HasSubstr("mosaicpart44"));
}

TEST_F(Cemetery, OneItemOnAnotherInTheBagIsAnsweredEitherWay) {
  ArriveWith("inv_candle inv_lighter inv_hook inv_cane");
  const auto thought = [this](const std::string& items) -> std::string {
    Do("read");
    Ask("drag " + items);
    Ask("wait 1");
    return driver.ShowsThought() ? Ask("get txt_int_blackbartext text") : "";
  };
  EXPECT_EQ(thought("inv_lighter inv_candle"), "bbt_lighter_on_candle");
  EXPECT_EQ(thought("inv_candle inv_lighter"), "bbt_lighter_on_candle");
  EXPECT_EQ(thought("inv_hook inv_candle"), "") << "it was only put back";
  EXPECT_EQ(thought("inv_hook inv_cane"), "bbt_open_first");
}

}  // namespace

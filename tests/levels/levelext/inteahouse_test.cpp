// The teahouse: what its deeds bring up, and its papers.
#include "tests/playing.h"

namespace {

class Teahouse : public Playing {
 protected:
  void SetUp() override {
    Do({"start levelext",
        "give opn_villagesquare dlg_villagehead see_villagehead_trouble use_mysterycamera2 choice4_2 "
        "use_oil4",
        "goto ho_inteahouse", "read"});
  }

  bool CanFind(const std::string& thing) { return driver.CanPress("spr_inteahouse_ho_" + thing); }
  void Find(const std::string& thing) { Do("click spr_inteahouse_ho_" + thing); }
};

TEST_F(Teahouse, BoatAndCaveComeUpOnlyByTheirDeedsAndStay) {
  const struct {
    std::string tool, place, find;
  } deeds[] = {{"teapot", "anm_inteahouse_hh_boat", "boat"}, {"scroll", "anm_inteahouse_hh_door", "cave"}};
  for (const auto& [tool, place, find] : deeds) {
    Do({"drag spr_inteahouse_" + tool + " spr_inteahouse_ho_hat", "wait 1"});
    EXPECT_FALSE(CanFind(find));
    EXPECT_EQ(Ask("get spr_inteahouse_" + tool + "_shadow alp"), "1.0");
    Do("drag spr_inteahouse_" + tool + " " + place);
    EXPECT_TRUE(CanFind(find));
    Do({"switch levelext", "read"});
    EXPECT_TRUE(CanFind(find));
    EXPECT_FALSE(Exists("spr_inteahouse_" + tool));
  }
}

TEST_F(Teahouse, AnOpenPaperShutsBehindWhoeverLeavesAndMayHoldTheLastFind) {
  Do("click spr_inteahouse_note_1");
  Find("butterfly");
  EXPECT_FALSE(CanFind("bell"));
  EXPECT_EQ(Ask("get txt_int_taskpanel_task_1 colour"), "#c1b68c") << "the bell is covered, but not marked";
  Do({"goto rm_villagesquare", "read", "goto ho_inteahouse"});
  EXPECT_FALSE(CanFind("barrette"));
  for (const char* thing : {"bell", "flute", "hat", "lotus", "maple", "snake", "yin_yang"}) Find(thing);
  Do({"drag spr_inteahouse_teapot anm_inteahouse_hh_boat",
      "drag spr_inteahouse_scroll anm_inteahouse_hh_door"});
  Find("boat");
  Find("cave");
  Do("click spr_inteahouse_note_1");
  Find("barrette");
  Do({"click obj_inteahouse_close_hnt", "click spr_inteahouse_note_2"});
  Find("kite");
  Do("read");
  EXPECT_EQ(Ask("room"), "rm_villagesquare");
  EXPECT_THAT(Ask("inventory"), testing::HasSubstr("cavemodel"));
}

}  // namespace

// The cemetery in other orders than the walkthrough's, and with a player who is called away.
#include "tests/playing.h"

namespace {

class PellsCemetery : public Playing {
 protected:
  void Enter(const std::string& events) {
    Do({"start levelext", "read", "give opn_roundroom use_skullkey " + events, "goto rm_gloomycemetery"});
  }
  void ComeBack() { Do({"switch levelext", "goto rm_gloomycemetery"}); }
  void Drop(const std::string& item, const std::string& zone) {
    Do({"goto zz_" + zone, "drag inv_" + item + " obj_" + zone + "_use_" + item});
  }
};

constexpr const char* MET_PELL = "opn_gloomycemetery dlg_ghost1_lvl4 get_unusualcamera ";

struct Pair {
  std::string zone, first, last, yields;
};

TEST_F(PellsCemetery, OfTwoThingsTheLastSetsItOff) {
  for (const Pair& pair : {Pair{"nearwall", "jeweledcup", "bag", "soilbag"},
                           {"nearwall", "bag", "jeweledcup", "soilbag"},
                           {"evestatue", "lightessence", "darknessessence", "demonfigurine"},
                           {"evestatue", "darknessessence", "lightessence", "cameracartridge1"}}) {
    const std::string thing = "spr_" + pair.zone + "_" + pair.yields;
    Enter(MET_PELL + ("inv_" + pair.first + " inv_" + pair.last));
    Drop(pair.first, pair.zone);
    EXPECT_FALSE(driver.CanPress(thing)) << thing << " after " << pair.first;
    Drop(pair.last, pair.zone);
    EXPECT_TRUE(driver.CanPress(thing)) << thing << " after " << pair.last;
  }
}

TEST_F(PellsCemetery, TheSearchGoesOnAfterAReloadAndLeadsToTheLamp) {
  Enter(MET_PELL + std::string("use_soilbag"));
  Do({"goto zz_cryptentrance", "click spr_cryptentrance_conch", "click spr_cryptentrance_lobster"});
  ComeBack();
  Do("goto zz_cryptentrance");
  EXPECT_FALSE(Exists("spr_cryptentrance_conch"));
  for (const std::string find : {"sextant", "cork", "ship", "souwester", "tooth"}) {
    Do("click spr_cryptentrance_" + find);
  }
  EXPECT_TRUE(IsDone("win_cryptentrance"));
  Do("click spr_cryptentrance_vesselofmemories03");
  EXPECT_FALSE(IsDone("get_vesselofmemories03")) << "before the note was read";
  Do({"click spr_cryptentrance_note", "read"});
  EXPECT_FALSE(driver.CanPress("spr_cryptentrance_note")) << "again, with the lamp still there";
  Do("click obj_cryptentrance_note");
  EXPECT_TRUE(driver.ShowsThought()) << "it is recalled";
  Do("click spr_cryptentrance_vesselofmemories03");
  EXPECT_TRUE(driver.CanPress("spr_cryptentrance_note"));
  Do("goto rm_gloomycemetery");
  EXPECT_TRUE(driver.HasToRead()) << "the new task";
  Do("read");
  ComeBack();
  EXPECT_FALSE(driver.HasToRead()) << "the task comes once";
}

TEST_F(PellsCemetery, WhoeverLeavesPellInMidSentenceFindsHimWaiting) {
  Enter("");
  Ask("press 512 640");
  ComeBack();
  EXPECT_EQ(Ask("inventory"), "");
  Do({"click obj_gloomycemetery_pell", "read"});
  EXPECT_EQ(Ask("inventory"), "unusualcamera");
}

TEST_F(PellsCemetery, NoSkipPassesOverHisRevenge) {
  Enter(MET_PELL + std::string("use_vesselofmemories33 win_memories"));
  Do({"click obj_int_dialog_character_skip", "answer 2"});
  EXPECT_EQ(Ask("state progress.ext.choice4_1.state.choice"), "2");
  Do("read");
  EXPECT_TRUE(IsDone("see_comeback1"));
  EXPECT_EQ(Ask("room"), "rm_roundroom");
}

}  // namespace

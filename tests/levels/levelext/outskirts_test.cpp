// The road out of Tarry: a chest that has to be sung to sleep, a diary that is never left open, and what is done there in
// another order than the walkthrough's.
#include "game/help/hints.h"
#include "tests/playing.h"

namespace {

class RoadOut : public Playing {
 protected:
  void ComeTo(const std::string& zone, const std::string& events) {
    Do({"start levelext", "give opn_roundroom see_anm_portal2 opn_villagesquare opn_outskirts " + events,
        "goto rm_outskirts", "read"});
    Enter(zone);
  }
  void Enter(const std::string& zone) { Do({"click gzz_outskirts_" + zone, "read"}); }
  void Leave(const std::string& zone) { Do("click obj_int_frame_subroom_button_zz_" + zone); }
  void Reload() { Do({"switch levelext", "read"}); }
};

TEST_F(RoadOut, WhicheverComesLastLeavesTheSamePictureAndSoDoesAReload) {
  struct Pair {
    std::string zone, events;
    std::vector<std::string> drops, gone;
  };
  const std::string paint = "inv_paint obj_cartwithgoods_use_paint",
                    stencil = "inv_stencil obj_cartwithgoods_use_stencil";
  const std::string flint = "inv_flint4 obj_rebonfire_use_flint",
                    branches = "inv_drybranches obj_rebonfire_use_drybranches";
  const std::vector<std::string> bill = {"spr_cartwithgoods_bill", "spr_cartwithgoods_paint"};
  const std::vector<std::string> ashes = {"spr_rebonfire_drybranches", "spr_rebonfire_ashes"};
  for (const Pair& pair : {Pair{"cartwithgoods", "", {paint, stencil}, bill},
                           {"cartwithgoods", "", {stencil, paint}, bill},
                           {"rebonfire", "get_puppethead", {flint, branches}, ashes},
                           {"rebonfire", "get_puppethead", {branches, flint}, ashes}}) {
    ComeTo(pair.zone, pair.events + " inv_paint inv_stencil inv_flint4 inv_drybranches");
    Do("drag " + pair.drops[0]);
    EXPECT_TRUE(Exists(pair.gone[1])) << pair.drops[0];
    Do("drag " + pair.drops[1]);
    for (const std::string when : {"live", "after a reload"}) {
      for (const std::string& object : pair.gone) EXPECT_FALSE(Exists(object)) << object << " " << when;
      Reload();
    }
  }
}

TEST_F(RoadOut, OnlyTheWholeLullabyPutsTheChestToSleep) {
  ComeTo("livingchest", "get_drybranches use_riddle2 use_pipa use_drumstick");
  const auto play = [this](const std::string& strings) {
    for (const char string : strings) Ask(std::string("click obj_livingchest_note_") + string);
    return level().hints.Find("win_livingchest")->use_place.back();
  };
  EXPECT_EQ(play("12544"), '1') << "a wrong one at the end";
  EXPECT_EQ(play("11"), '1') << "the wrong one does not count as the first";
  EXPECT_EQ(play("12"), '5');
  Ask("wait 1");
  EXPECT_EQ(Ask("get spr_livingchest_string_2_light alp"), "1.0") << "though the pointer has only just come";
  Leave("livingchest");
  Enter("livingchest");
  EXPECT_EQ(play("5"), '4') << "it remembers while the game runs";
  Reload();
  Enter("livingchest");
  EXPECT_EQ(play("43"), '1') << "and no longer";
  EXPECT_FALSE(driver.CanPress("spr_livingchest_oiler"));
  play("12543");
  Ask("settle");
  EXPECT_TRUE(IsDone("win_livingchest"));
  EXPECT_TRUE(driver.CanPress("spr_livingchest_oiler"));
}

TEST_F(RoadOut, TheDiaryBeginsAnewAtEveryOpening) {
  const std::string turn = "click obj_rebonfire_clk_turningdiary", diary = "click spr_rebonfire_diary";
  ComeTo("rebonfire", "get_puppethead use_flint4 use_drybranches use_wetdiary");
  Do({diary, turn, turn});
  Leave("rebonfire");
  Enter("rebonfire");
  Do({diary, turn, turn});
  EXPECT_FALSE(IsDone("clk_turningdiary"));
  Do({turn, "click spr_rebonfire_threads"});
  EXPECT_TRUE(driver.CanPress("spr_rebonfire_charmremovalamulet"));
  Do({"press 620 350", diary});
  EXPECT_FALSE(driver.CanPress("spr_rebonfire_charmremovalamulet")) << "it lies under the leaves again";
  Do({turn, turn, turn, "click spr_rebonfire_charmremovalamulet", "wait 1"});
  EXPECT_EQ(Ask("zones"), "") << "nothing is left to do by the fire";
  Reload();
  Enter("rebonfire");
  EXPECT_EQ(Ask("zones"), "zz_rebonfire") << "but it can be looked at";
}

}  // namespace

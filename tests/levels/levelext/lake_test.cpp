// What survives at the lake when its player is called away.
#include "tests/playing.h"

namespace {

class LakeBeforeDawn : public Playing {
 protected:
  void ComeAfter(const std::string& events) {
    Ask("start levelext");
    Ask("give beg_levelext see_intro4lvl see_gotogame opn_roundroom opn_mysteriousforest win_findingway " +
        events);
    Reload();
  }
  void Reload() {
    Ask("switch levelext");
    Ask("goto rm_lake");
  }
  void Break(const std::string& day) { Do("click spr_blockedwell_" + day); }
};

TEST_F(LakeBeforeDawn, HeAsksAgainUntilHeHasWalkedOff) {
  ComeAfter("");
  Ask("answer 1");
  Reload();
  EXPECT_FALSE(IsDone("choice4_4"));
  Do({"answer 2", "read"});
  EXPECT_EQ(Ask("state progress.ext.choice4_4.state.choice"), "2");
  Reload();
  EXPECT_FALSE(driver.HasToRead());
  EXPECT_FALSE(Exists("anm_lake_static_anim_traveler"));
}

TEST_F(LakeBeforeDawn, BrokenStonesStayBroken) {
  ComeAfter("opn_lake choice4_4 use_woodenhandle get_pickax use_pickax");
  Do("goto zz_blockedwell");
  for (const char* day : {"moon", "boat", "sun"}) Break(day);
  Reload();
  Do("goto zz_blockedwell");
  EXPECT_FALSE(Exists("spr_blockedwell_boat"));
  for (const char* day : {"fish", "loaf", "hat"}) Break(day);
  EXPECT_FALSE(driver.CanPress("spr_blockedwell_plantpoison"));
  Break("broom");
  EXPECT_TRUE(IsDone("win_blockedwell"));
  EXPECT_TRUE(driver.CanPress("spr_blockedwell_plantpoison"));
}

TEST_F(LakeBeforeDawn, AnOpenScrollCanBeTakenLater) {
  ComeAfter("opn_lake choice4_4");
  Do({"goto zz_blockedwell", "click spr_blockedwell_domesticationscroll"});
  Reload();
  Do({"goto zz_blockedwell", "click anm_blockedwell_func_clk_openingscroll"});
  EXPECT_EQ(Ask("inventory"), "domesticationscroll");
}

}  // namespace

// The chapel on its hill: Pell's lamp, and the wages in the daymark, in other orders than the walkthrough's.
#include "tests/playing.h"

namespace {

class KeepersChapel : public Playing {
 protected:
  void Come(const std::string& events) {
    Do({"start levelext",
        "give see_gotogame opn_roundroom opn_gloomycemetery opn_renearchapel see_lost_memories " + events,
        "goto rm_renearchapel", "read"});
  }
  void Use(const std::string& item, const std::string& place) { Do("drag inv_" + item + " obj_" + place); }
  std::string Flames() {
    std::string lit;
    for (const std::string flame : {"1", "2", "3"}) {
      if (Ask("get inv_vesselofmemories33_" + flame + " alp") == "1.0") lit += flame;
    }
    return lit;
  }
  std::string Layout() { return Ask("state progress.ext.win_pyramid.mmg_pyramid_coin_to_hole"); }
};

TEST_F(KeepersChapel, TheLampGathersTheMemoriesInAnyOrderAndComesBackEachTime) {
  Come(
      "get_vesselofmemories03 use_curseddoll use_lighter4_2 use_inlaidshield get_jeweledcup "
      "get_infinitysymbol");
  Do("click gzz_renearchapel_tomb");
  Use("vesselofmemories33", "tomb_use_vesselofmemories23");
  EXPECT_EQ(Flames(), "3");
  Do({"goto rm_renearchapel", "click gzz_renearchapel_gloomytree"});
  Ask("drag inv_vesselofmemories33 obj_gloomytree_use_vesselofmemories13");
  Ask("wait 1");
  Do({"switch levelext", "read"});
  EXPECT_EQ(Flames(), "3") << "the game was left before the lamp was full";
  Do("goto zz_gloomytree");
  Use("vesselofmemories33", "gloomytree_use_vesselofmemories13");
  Do("goto rm_renearchapel");
  Use("vesselofmemories33", "renearchapel_use_vesselofmemories03");
  EXPECT_EQ(Flames(), "123");
  EXPECT_THAT(Ask("inventory"), testing::HasSubstr("vesselofmemories33"));

  Do({"give use_vesselofmemories33", "switch levelext"});
  EXPECT_THAT(Ask("inventory"), testing::Not(testing::HasSubstr("vesselofmemories33")));
}

TEST_F(KeepersChapel, TheFinishedTombShutsOnlyWhenItsFlameWasSeen) {
  Come(
      "get_vesselofmemories03 use_lighter4_2 get_arrowlever get_mysteriousrune24 get_mysteriousrune34 "
      "use_inlaidshield get_jeweledcup get_infinitysymbol");
  Do("click gzz_renearchapel_tomb");
  Ask("drag inv_vesselofmemories33 obj_tomb_use_vesselofmemories23");
  for (int i = 0; i < 100 && !IsDone("get_vesselofmemories33"); ++i) Ask("wait 0.1");
  Ask("wait 0.8");
  EXPECT_EQ(Ask("zones"), "zz_tomb");
  Do("wait 1");
  EXPECT_EQ(Ask("zones"), "");
}

TEST_F(KeepersChapel, TheDaymarkTakesItsPartsInAnyOrderAndGivesOneBag) {
  struct Order {
    std::vector<std::string> items;
    std::size_t bag;  // comes with this one
  };
  for (const Order& order : {Order{{"mysteriousrune44", "pyramidtop", "pyramidclue"}, 0},
                             Order{{"pyramidclue", "pyramidtop", "mysteriousrune44"}, 1},
                             Order{{"pyramidclue", "mysteriousrune44", "pyramidtop"}, 1}}) {
    Come(
        "get_mysteriousrune14 get_mysteriousrune24 get_mysteriousrune34 get_mysteriousrune44 get_pyramidtop "
        "get_pyramidclue");
    Do("click gzz_renearchapel_pyramid");
    for (std::size_t i = 0; i < order.items.size(); ++i) {
      EXPECT_FALSE(driver.CanPress("spr_pyramid_coin_1")) << order.items[i];
      Use(order.items[i], "pyramid_use_" + order.items[i]);
      EXPECT_EQ(IsDone("get_bag"), i >= order.bag) << order.items[i];
    }
    EXPECT_TRUE(driver.CanPress("spr_pyramid_coin_1"));
  }
}

TEST_F(KeepersChapel, ACoinThatIsHomeStaysThereAndTheOthersAreFoundAsTheyWereLeft) {
  Come("get_bag use_mysteriousrune44 use_pyramidtop use_pyramidclue");
  Do("goto zz_pyramid");
  EXPECT_FALSE(driver.CanPress("spr_pyramid_coin_6"));
  Do("drag spr_pyramid_coin_1 spr_pyramid_coin_6");
  EXPECT_EQ(Layout(), "[5,4,7,3,1,6,2]");
  Do("drag spr_pyramid_coin_1 spr_pyramid_coin_2");
  EXPECT_EQ(Layout(), "[4,5,7,3,1,6,2]");
  const std::string x = Ask("get spr_pyramid_coin_2 x");
  Do({"switch levelext", "read", "goto zz_pyramid"});
  EXPECT_EQ(Ask("get spr_pyramid_coin_2 x"), x);

  // The game is left between the last move and what follows from it.
  Do({"set progress.ext.win_pyramid.mmg_pyramid_coin_to_hole [1,2,3,4,5,6,7]", "switch levelext", "read",
      "goto zz_pyramid"});
  EXPECT_TRUE(IsDone("win_pyramid"));
  EXPECT_THAT(Ask("inventory"), testing::HasSubstr("deathsymbol"));
}

}  // namespace

// The wood of lamps in other orders than the story's, and after a quit in the middle.
#include "tests/playing.h"

namespace {

class Forest : public Playing {
 protected:
  void ComeWith(const std::string& events) {
    Do({"start levelext", "give see_anm_portal3 opn_mysteriousforest " + events, "goto rm_mysteriousforest",
        "read"});
  }
  void Reload(const std::string& place) {
    Do({"switch levelext", "goto rm_mysteriousforest", "read", "goto " + place});
  }
  bool IsSeen(const std::string& object) { return Exists(object) && Ask("get " + object + " alp") != "0.0"; }
};

TEST_F(Forest, TheEyesOpenWithTheSecondBrow) {
  for (const auto& [first, second] :
       {std::pair{"lizardamulet", "snakeamulet"}, {"snakeamulet", "lizardamulet"}}) {
    ComeWith("get_lizardamulet get_snakeamulet");
    Do({"goto zz_monument", std::string("drag inv_") + first + " obj_monument_use_" + first});
    EXPECT_FALSE(driver.CanPress("obj_monument_mmg_eye1")) << first;
    Do(std::string("drag inv_") + second + " obj_monument_use_" + second);
    EXPECT_TRUE(driver.CanPress("obj_monument_mmg_eye1")) << second;
  }
}

TEST_F(Forest, AQuitKeepsTheEyesThatWereExchanged) {
  ComeWith("use_lizardamulet use_snakeamulet");
  Do({"goto zz_monument", "click obj_monument_mmg_eye1", "click obj_monument_mmg_eye7"});
  const std::string layout = Ask("state progress.ext.win_monument.state");
  const std::string place = Ask("get spr_monument_mmg_eye7 x");
  EXPECT_EQ(place, Ask("get obj_monument_mmg_eye7 x"));

  Reload("zz_monument");
  EXPECT_EQ(Ask("state progress.ext.win_monument.state"), layout);
  EXPECT_EQ(Ask("get spr_monument_mmg_eye7 x"), place);
}

TEST_F(Forest, ASupperIsServedInAnyOrderAndOverAQuit) {
  ComeWith("use_broomstick use_riddle3 use_domesticationscroll");
  Do({"goto zz_leftthings", "click spr_leftthings_offering_mango"});
  Reload("zz_leftthings");
  EXPECT_FALSE(driver.CanPress("spr_leftthings_offering_mango"));
  Do({"click spr_leftthings_offering_rice", "click spr_leftthings_offering_bottle"});
  EXPECT_TRUE(IsDone("win_leftthings"));
}

TEST_F(Forest, TheCameraBurnsUntilBothThingsAreTaken) {
  for (const auto& [first, second] :
       {std::pair{"unusualcrystal", "magictalisman"}, {"magictalisman", "unusualcrystal"}}) {
    ComeWith("use_mysterycamera3");
    Do(std::string("click spr_mysteriousforest_") + first);
    EXPECT_TRUE(IsSeen("obj_mysteriousforest_fire")) << first;
    Do(std::string("click spr_mysteriousforest_") + second);
    EXPECT_FALSE(IsSeen("obj_mysteriousforest_fire")) << second;
  }
}

TEST_F(Forest, TheLitPathLeadsToTheLake) {
  ComeWith("use_mysterycamera3 use_unusualspyglass win_findingway");
  Do("press 530 520");
  EXPECT_EQ(Ask("room"), "rm_lake");
}

TEST_F(Forest, WhatComesTooEarlyStaysInTheBar) {
  struct Early {
    std::string events, place, item, use;
  };
  for (const Early& early :
       {Early{"get_magictalisman use_clippers get_lizardamulet", "zz_smallshrine", "magictalisman",
              "smallshrine"},
        Early{"get_stonetotem", "zz_smallshrine", "stonetotem", "smallshrine"},
        Early{"get_riddle3", "zz_leftthings", "riddle3", "leftthings"},
        Early{"get_unusualspyglass", "rm_mysteriousforest", "unusualspyglass", "mysteriousforest"}}) {
    ComeWith(early.events + " inv_" + early.item);
    Do("goto " + early.place);
    Do("drag inv_" + early.item + " obj_" + early.use + "_use_" + early.item);
    EXPECT_FALSE(IsDone("use_" + early.item)) << early.item;
  }
}

// Anybody would try that: it has an answer of its own, and costs nothing.
TEST_F(Forest, TheFlashIsWastedOnTheSpider) {
  ComeWith("inv_mysterycamera3 use_broomstick");
  for (const std::string place : {"rm_mysteriousforest", "zz_leftthings"}) {
    Do("goto " + place);
    Do("drag inv_mysterycamera3 " +
       std::string(place == "zz_leftthings" ? "spr_leftthings_tarantul" : "gzz_mysteriousforest_leftthings"));
    EXPECT_EQ(Ask("get txt_int_blackbartext text"), "bbt_leftthings_flash") << place;
    Do("read");
  }
  Do("drag inv_mysterycamera3 obj_mysteriousforest_use_mysterycamera3");
}

}  // namespace

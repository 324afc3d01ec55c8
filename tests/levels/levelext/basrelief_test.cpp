// The carved wall: its list, and the sun that turns aside.
#include "tests/playing.h"

namespace {

class BasRelief : public Playing {
 protected:
  void Find(std::initializer_list<int> finds) {
    for (const int number : finds) Do("click " + Carved(number));
  }
  std::string Carved(int number) { return "spr_basrelief_obj" + std::to_string(number); }
  bool TakesClicks(int number) { return Exists(Carved(number)) && level().scene.Get(Carved(number)).input; }
  double Left(int number) {
    return level().scene.Get("obj_basrelief_taskpanel_crop").x +
           level().scene.Get("spr_basrelief_taskpanel_obj" + std::to_string(number)).x;
  }
  std::string Gold(int number) { return Ask("get " + Carved(number) + "_light alp"); }
};

// The cockerel sits on the sun: found last, its gold must not stay behind over the hollow.
TEST_F(BasRelief, TheSunTurnsAsideForWhoeverHasFoundAllTwelve) {
  Do({"start levelext", "give opn_roundroom use_lighter4_1", "goto ho_basrelief", "read"});
  EXPECT_TRUE(TakesClicks(5));
  EXPECT_FALSE(TakesClicks(6));
  Find({3});
  EXPECT_TRUE(TakesClicks(6));
  Find({1, 4, 5, 6, 7, 8, 9});
  EXPECT_EQ(Left(2), -180);  // the last four stand in the middle
  Find({10, 12, 11});
  EXPECT_EQ(Left(2), 0);
  EXPECT_FALSE(TakesClicks(13));
  Find({2});
  for (const bool reloaded : {false, true}) {
    if (reloaded) Do({"switch levelext", "goto ho_basrelief", "read"});
    EXPECT_TRUE(TakesClicks(13)) << reloaded;
    EXPECT_EQ(Gold(2), "0.0") << reloaded;
    EXPECT_EQ(Gold(11), "1.0") << reloaded;
    EXPECT_EQ(Ask("get txt_basrelief_taskpanel_task alp"), "1.0") << reloaded;
    EXPECT_FALSE(Exists(Carved(2))) << reloaded;
  }
  Find({13});
  Do("read");
  EXPECT_EQ(Ask("room"), "rm_roundroom");
  EXPECT_THAT(Ask("inventory"), testing::HasSubstr("pictureplate"));
  EXPECT_EQ(Ask("get spr_roundroom_ho_barelief_hide alp"), "1.0");
}

}  // namespace

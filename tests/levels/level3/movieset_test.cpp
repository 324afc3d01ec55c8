// The kitchen behind the portal, for a player who clicks ahead and leaves half way.
#include "tests/playing.h"

namespace {

class MovieSet : public Playing {
 protected:
  static std::string Object(int number) { return "spr_movieset_obj" + std::to_string(number); }
  void Find(std::initializer_list<int> numbers) {
    for (const int number : numbers) Do({"click " + Object(number)});
  }
  bool Shows(const std::string& name) { return level().scene.Get("spr_movieset_" + name).alp == 1; }
};

TEST_F(MovieSet, OnlyTheStagesOwnThingsAreFoundAndWhatHasLeftStaysAwayAfterAReload) {
  Do({"start level3", "answer 2", "read", "goto ho_movieset", "read"});
  EXPECT_TRUE(Shows("guns") && Shows("rats"));
  EXPECT_FALSE(driver.CanPress(Object(4)));

  Find({1, 2, 3, 12, 4});
  Do({"switch level3"});
  EXPECT_TRUE(driver.CanPress(Object(5)));
  EXPECT_FALSE(driver.CanPress(Object(11)));
  EXPECT_TRUE(Shows("guns") && Shows("doll_2") && Shows("taskpanel_obj5"));
  EXPECT_FALSE(Shows("rats") || Shows("doll_1") || Shows("taskpanel_obj11"));
}

TEST_F(MovieSet, WhoeverLeavesRightAfterTheLastFindGoesOnInTheCornfield) {
  Do({"start level3", "answer 2", "read", "give opn_oldstreet see_transformation2 see_portal",
      "goto ho_movieset", "read"});
  Find({1, 2, 3, 12, 4, 5, 6, 7, 8, 9, 10});
  Ask("click " + Object(11));
  Do({"switch level3"});
  EXPECT_EQ(Ask("room"), "rm_cornfield");
}

}  // namespace

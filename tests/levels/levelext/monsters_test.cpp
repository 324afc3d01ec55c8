// The two beasts in the road, and what may go wrong before they are home.
#include "tests/playing.h"

namespace {

class Monsters : public Playing {
 protected:
  void MeetThem() {
    Do({"start levelext", "read"});
    Ask("give opn_villagesquare use_mysterycamera2 get_unusualcamera3 choice4_2");
    Do("goto mg_monsters");
  }
  void ComeBack() {
    Ask("switch levelext");
    Do("goto mg_monsters");
  }

  // While what the click has won is still to be seen.
  void LeaveDuring(const std::string& thing) {
    Ask("click " + thing);
    Ask("wait 1.5");
    ComeBack();
  }

  void Choose(int rite) { Click("obj_monsters_panel_choice_", {rite}); }
  void Strike(const std::vector<int>& studs) { Click("spr_monsters_point_", studs); }
  void Rouse(const std::vector<int>& crows) { Click("obj_monsters_crow_", crows); }
  void Join(const std::vector<int>& hands) { Click("obj_monsters_hands_", hands); }
  void Click(const std::string& things, const std::vector<int>& numbers) {
    for (const int number : numbers) Do("click " + things + std::to_string(number));
  }

  std::string State(const std::string& field) { return Ask("state progress.ext.win_monsters." + field); }
};

TEST_F(Monsters, OnlySixStarsBurnTheSealInAnyOrderThatTheFireAllows) {
  MeetThem();
  EXPECT_FALSE(driver.CanPress("spr_monsters_point_1")) << "under the open cards";
  Choose(2);
  EXPECT_FALSE(driver.CanPress("spr_monsters_point_1")) << "the birds are not due";
  Choose(1);
  EXPECT_FALSE(driver.CanPress("spr_monsters_point_5")) << "no fire has reached it";
  Strike({1, 5, 7, 10, 13, 14});
  EXPECT_EQ(State("first_arr"), "[0,0,0,0,0,0]");
  Strike({4, 13, 10, 7, 5, 1});
  EXPECT_EQ(State("win_game"), "[true,false,false]");
}

TEST_F(Monsters, WhoeverIsCalledAwayGoesOnInTheMiddleOfEachRite) {
  MeetThem();
  Choose(1);
  Strike({1, 5, 7});
  ComeBack();
  EXPECT_EQ(Ask("get txt_int_button_info_ifo text"), "ifo_monsters_1");
  Strike({10, 13});
  LeaveDuring("spr_monsters_point_4");
  Choose(2);
  Rouse({1, 3, 1, 2, 5});
  ComeBack();
  EXPECT_FALSE(driver.CanPress("obj_monsters_crow_1")) << "it has flown";
  Rouse({6, 7, 8, 4});
  LeaveDuring("obj_monsters_crow_3");
  Choose(3);
  Join({1, 7, 4, 1, 1});
  ComeBack();
  Join({7, 8});
  ComeBack();
  Join({2});
  EXPECT_EQ(Ask("room"), "rm_outskirts");
}

TEST_F(Monsters, ResetAndSkipConcernOnlyTheRiteInPlay) {
  MeetThem();
  Do("skip");
  EXPECT_FALSE(driver.CanPress("obj_monsters_crow_1"));
  Choose(2);
  Rouse({3, 4, 1});
  Do("click obj_int_button_reset_impl");
  Rouse({4, 3});
  Do("skip");
  Choose(3);
  Join({1, 4, 8});
  Do("click obj_int_button_reset_impl");
  EXPECT_EQ(State("third_past_hand"), "0");
  Join({7, 1, 2, 8});
  EXPECT_TRUE(IsDone("win_monsters"));
}

}  // namespace

// The lake for every set of survivors, and what must not be lost when the game is left there.
#include "tests/playing.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class Lake : public Playing {
 protected:
  void Arrive() { Ask("start level2"), Ask("give see_weeklater get_bucketempty"), Ask("goto rm_nearlake"); }
  // 0 lets the time run out.
  void Choose(int answer) {
    Ask(answer == 0 ? "wait 16" : "answer " + std::to_string(answer));
    Do({"read"});
  }
  bool Shows(const std::string& object) { return Ask("get " + object + " visible") == "true"; }
  std::string AnswerTo(const std::string& event) {
    return Ask("state progress.std." + event + ".state.choice");
  }
};

TEST_F(Lake, OnlyTheSecondAnswersSaveAndAllLeadToTheRoad) {
  struct Case {
    int jacob, noah;
    const char *saved_jacob, *saved_noah;
  };
  for (const Case& one :
       {Case{0, 0, "1", "3"}, {1, 2, "1", "2"}, {2, 1, "2", "1"}, {2, 3, "2", "3"}, {2, 2, "2", "2"}}) {
    SCOPED_TRACE(testing::Message() << one.jacob << " " << one.noah);
    Arrive();
    Choose(one.jacob);
    Do({"click obj_nearlake_clk_dlg_friends_4", "read"});
    EXPECT_TRUE(IsDone("see_phonelost"));

    Do({"give get_wreath", "read"});
    EXPECT_EQ(driver.CanPress("obj_int_timed_choice_1"), one.jacob == 2);
    Choose(one.noah);
    EXPECT_EQ(AnswerTo("choice_2_1"), one.saved_jacob);
    EXPECT_EQ(AnswerTo("choice_2_2"), one.saved_noah);
    EXPECT_EQ(Shows("spr_nearlake_scene_4_jacob"), one.jacob == 2);
    EXPECT_EQ(Shows("spr_nearlake_scene_4_noah"), one.noah == 2);

    Do({"give win_mysteriousphoto", "read"});
    const bool anybody_lives = one.jacob == 2 || one.noah == 2;
    EXPECT_EQ(IsDone("dlg_friends5"), !anybody_lives);
    if (anybody_lives) {
      Do({"answer 2", "read"});
      EXPECT_EQ(AnswerTo("dlg_friends5"), "2");
    }
    // It was left in the crypt, and is handed over as she sets out.
    EXPECT_THAT(Ask("inventory"), HasSubstr("bronzekey"));

    Do({"switch level2"});
    EXPECT_THAT(Ask("inventory"), Not(HasSubstr("bucketempty")));
  }
}

TEST_F(Lake, AChoiceIsAskedAgainWhenItsFilmWasInterrupted) {
  Arrive();
  Ask("answer 1"), Ask("wait 3");
  Do({"switch level2", "answer 2", "read"});
  EXPECT_EQ(AnswerTo("choice_2_1"), "2");
}

TEST_F(Lake, TheRoadIsTakenAgainWhenItsFilmWasInterrupted) {
  Arrive();
  Choose(1);
  // Both are dead, so there is no talk before it.
  Ask("give dlg_friends4 see_phonelost win_mysteriousphoto"), Ask("wait 3");
  ASSERT_TRUE(IsDone("dlg_friends5"));
  ASSERT_EQ(Ask("room"), "rm_nearlake");
  Ask("switch level2"), Ask("wait 3");
  EXPECT_TRUE(Shows("vid_nearlake_goto_hospital"));
}

}  // namespace

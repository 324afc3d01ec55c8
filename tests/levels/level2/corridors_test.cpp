// The maze's meter, and the ways in which it ends.
#include "tests/playing.h"

namespace {

class Corridors : public Playing {
 protected:
  void Enter(int jacob, int noah) {
    Do({"start level2", "read", "set progress.std.choice_2_1.state.choice " + std::to_string(jacob),
        "set progress.std.choice_2_2.state.choice " + std::to_string(noah), "goto mg_corridors", "read"});
  }
  void Walk(std::initializer_list<std::string> ways) {
    for (const std::string& way : ways) {
      Do({way == "back" ? "click obj_corridors_prev_corridor" : "click obj_corridors_" + way + "_clk",
          "read"});
    }
  }
  int Meter() {
    int lit = 0;
    for (int i = 1; i <= 10; ++i)
      lit += level().scene.Get("spr_corridors_segment_" + std::to_string(i)).visible;
    return lit;
  }
  void ExpectTheWorstEnding() {
    EXPECT_EQ(level().plan.name, "bar");
    EXPECT_EQ(Ask("state progress.std.win_corridors.state"), R"({"result":1})");
    EXPECT_EQ(Ask("state progress.std.see_finalstory2.state.ending"), "1");
    EXPECT_EQ(Ask("state progress.std.see_finalstory2.done"), "1");
  }
};

TEST_F(Corridors, DeadFriendsScaresAndKitsMoveTheMeter) {
  Enter(2, 1);
  EXPECT_EQ(Meter(), 8);
  Walk({"right", "back", "right"});  // the doll comes once
  EXPECT_EQ(Meter(), 7);
  Walk({"right"});
  Do({"click spr_corridors_kit", "switch level2"});
  EXPECT_EQ(Meter(), 8);
  EXPECT_EQ(Ask("get spr_corridors_kit input"), "false");
}

TEST_F(Corridors, ATrapSpringsEveryTimeAndTheLastOneKills) {
  Enter(1, 3);
  for (int left = 5; left > 0; --left) {
    Walk({"forward"});
    EXPECT_EQ(Meter(), left);
  }
  Walk({"right", "back"});  // a scare does not kill
  EXPECT_EQ(Meter(), 0);
  Walk({"forward"});
  ExpectTheWorstEnding();
}

TEST_F(Corridors, TheBackKeyPutsThePlanAwayBeforeItOpensTheMenu) {
  Enter(2, 2);
  Do({"click obj_corridors_hint", "key escape"});
  EXPECT_EQ(Ask("windows") + Ask("get obj_corridors_hint_close input"), "false");
  Do({"key escape"});
  EXPECT_EQ(Ask("windows"), "int_window");
}

TEST_F(Corridors, SkippingIsGivingUp) {
  Enter(2, 2);
  Do({"skip", "read"});
  ExpectTheWorstEnding();
}

}  // namespace

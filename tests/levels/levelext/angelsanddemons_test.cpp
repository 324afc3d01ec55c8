// The merry-go-round of dreams: two rings that share figures, and two prizes that one click may bring.
#include "tests/playing.h"

namespace {

class MerryGoRound : public Playing {
 protected:
  MerryGoRound() {
    Ask("start levelext");
    Ask("give beg_levelext see_intro4lvl see_gotogame opn_roundroom opn_gloomycemetery dlg_ghost1_lvl4 "
        "get_unusualcamera use_demonfigurine use_arrowlever");
    Reload();
  }
  void Reload() {
    Ask("switch levelext");
    Ask("goto mg_angelsanddemons");
  }
  // Figure and kind in each place of a ring.
  Value Ring(int number) {
    return Value::parse(Ask("state progress.ext.win_angelsanddemons.state"))[number - 1];
  }
};

TEST_F(MerryGoRound, AFigureAtACrossingIsInBothRings) {
  Do("click spr_angelsanddemons_lever_1");
  EXPECT_EQ(Ring(1)[2], Value({14, 1}));  // it has left the crossing, and the other ring with it
  const std::pair<int, int> crossings[] = {{1, 1}, {4, 12}, {9, 9}, {12, 4}};
  for (const char* move : {"click spr_angelsanddemons_lever_2", "click spr_angelsanddemons_statue_1",
                           "click spr_angelsanddemons_lever_1"}) {
    Do(move);
    for (const auto& [one, other] : crossings) EXPECT_EQ(Ring(1)[one], Ring(2)[other]) << move;
  }
}

TEST_F(MerryGoRound, AResetTurnsTheDreamsAndLeavesTheFigures) {
  const Value start = Ring(1);
  Do({"click spr_angelsanddemons_lever_1", "click spr_angelsanddemons_statue_1",
      "click obj_int_button_reset_impl"});
  const Value ring = Ring(1);
  for (int at = 0; at < 16; ++at) {
    EXPECT_EQ(ring[at][0], start[(at + 15) % 16][0]);
    EXPECT_EQ(ring[at][1], start[at][1]);
  }

  // Nothing can be done before the last of them has turned.
  Do("click spr_angelsanddemons_statue_1");
  Ask("click obj_int_button_reset_impl");
  Ask("wait 2.5");
  EXPECT_FALSE(driver.CanPress("spr_angelsanddemons_lever_1"));
  Ask("wait 0.4");
  EXPECT_TRUE(driver.CanPress("spr_angelsanddemons_lever_1"));
}

TEST_F(MerryGoRound, EveryLampBurnsOnceItIsSolved) {
  const std::string moves = "1 1 a 1 1 1 1 1 1 2 1 1 2 2 2 a";
  for (const char move : moves) {
    if (move != ' ')
      Do(move == 'a' ? "click spr_angelsanddemons_statue_1"
                     : std::string("click spr_angelsanddemons_lever_") + move);
  }
  EXPECT_TRUE(IsDone("win_angelsanddemons"));
  Ask("wait 1");
  for (int figure = 1; figure <= 28; ++figure)
    EXPECT_EQ(Ask("get spr_angelsanddemons_lamp_" + std::to_string(figure) + " alp"), "1.0") << figure;
}

TEST_F(MerryGoRound, TheSealAloneLeavesTheHeartAndTheHeartBringsBoth) {
  Do("skip");
  EXPECT_TRUE(IsDone("win_angelsanddemons"));
  EXPECT_EQ(Ask("room"), "mg_angelsanddemons");
  Reload();
  Do("click spr_angelsanddemons_mysteriousrune44");
  EXPECT_EQ(Ask("room"), "mg_angelsanddemons");
  Do("click spr_angelsanddemons_stoneheart");
  EXPECT_EQ(Ask("room"), "rm_gloomycemetery");
}

}  // namespace

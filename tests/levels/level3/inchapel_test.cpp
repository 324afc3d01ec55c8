// In the chapel: what decides Lu's fate, and the wrong moves at the piano and on the window.
#include "game/player/traits.h"
#include "tests/playing.h"

namespace {

class InChapel : public Playing {
 protected:
  void Enter(const std::string& events, const std::string& place) {
    Do({"start level3", "give opn_nearchapel dlg_lu1 see_transformation1 win_paint_3l " + events});
    Do({"switch level3", "goto rm_inchapel"});
    if (!place.empty()) Do({"goto " + place});
  }
  void ClickAll(const std::string& stem, std::initializer_list<int> numbers) {
    for (const int number : numbers) Do({"click " + stem + std::to_string(number)});
  }
};

TEST_F(InChapel, LuLivesFromFivePointsOfTrustOn) {
  for (const auto& [trust, fate] : {std::pair{5, "1"}, {4, "2"}}) {
    Enter("choice_3_1", "");
    level().traits.ChoiceSet({{"lu", trust - level().traits.Values()["lu"].get<int>()}});
    Ask("give use_elementstone44");
    Ask("wait 2");
    Do({"read"});
    EXPECT_EQ(Ask("state progress.std.see_lusfate.state"), fate);
    EXPECT_EQ(IsDone("dlg_lu2"), trust < 5);
  }
}

TEST_F(InChapel, WhoeverHesitatesRunsAtTheGap) {
  Do({"start level3", "answer 2", "read"});
  const Value before = level().traits.Values();
  Do({"goto rm_inchapel", "wait 13", "read"});
  EXPECT_EQ(Ask("state progress.std.choice_3_1.state.choice"), "3");
  for (const auto& [trait, by] : {std::pair{"brave", 1}, {"intelligent", -2}, {"himself", -1}, {"lu", -1}})
    EXPECT_EQ(level().traits.Values()[trait], before[trait].get<int>() + by) << trait;
  EXPECT_FALSE(Exists("spr_inchapel_ledge"));
}

TEST_F(InChapel, AWrongKeyBeginsNoNewTune) {
  Enter("choice_3_1 use_pianoclue", "zz_piano");
  ClickAll("spr_piano_key_", {5, 2, 5, 2, 4, 7});
  EXPECT_FALSE(IsDone("win_notes"));
  ClickAll("spr_piano_key_", {5, 2, 5, 5, 2, 4, 7});
  EXPECT_TRUE(IsDone("win_notes"));
}

TEST_F(InChapel, AStruckKeyFlashesUnderThePointer) {
  Enter("choice_3_1 use_pianoclue", "zz_piano");
  Ask("click spr_piano_key_5"), Ask("wait 0.3");
  EXPECT_GT(level().scene.Get("spr_piano_glow_5").alp, 0.5);
  Ask("wait 0.7");
  EXPECT_EQ(level().scene.Get("spr_piano_glow_5").alp, 0);
}

TEST_F(InChapel, TheScriptWaitsForTheCameraAndThenClearsTheSill) {
  Enter("choice_3_1 get_moviescript1", "mg_stainedglass");
  Do({"drag inv_moviescript1 obj_stainedglass_use_moviescript1"});
  EXPECT_FALSE(IsDone("use_moviescript1"));
  Do({"give use_videocamera_2", "drag inv_moviescript1 obj_stainedglass_use_moviescript1"});
  EXPECT_TRUE(IsDone("use_moviescript1") && IsDone("get_screwdriver") && IsDone("get_circlepart23"));
}

TEST_F(InChapel, ReachingLuOverDarkPanesWinsNothing) {
  const std::string node = "obj_stainedglass_move_";
  Enter("choice_3_1 use_videocamera_2 use_alexsfigurine use_lufigurine use_moviescript1", "mg_stainedglass");
  ClickAll(node, {3, 4});
  EXPECT_FALSE(driver.CanPress(node + "3"));
  ClickAll(node, {5, 3, 8, 13, 16});
  Ask("click " + node + "18"), Ask("wait 1");
  Do({"switch level3"});  // he has taken the step that frightens him
  ClickAll(node, {20, 21});
  EXPECT_FALSE(IsDone("win_stainedglass"));
  EXPECT_EQ(Ask("state progress.std.win_stainedglass.win_scare"), "[false,false,true]");
  EXPECT_EQ(level().scene.Get("spr_stainedglass_glow_3").alp, 0);  // left twice
  EXPECT_EQ(level().scene.Get("spr_stainedglass_glow_4").alp, 1);
  Do({"goto rm_inchapel"});  // whose window shows the same
  EXPECT_EQ(level().scene.Get("spr_inchapel_window_glow_4").alp, 1);
  EXPECT_EQ(level().scene.Get("spr_inchapel_window_figure_3").alp, 0);
}

}  // namespace

#include "tests/playing.h"

namespace {

class Cornfield : public Playing {
 protected:
  void Arrive(const std::string& events) {
    Ask("start level3");
    Do({"answer 2", "read", "give see_transformation3 see_scare_3_3 " + events, "goto rm_cornfield"});
  }
  std::string Saved(const std::string& path) { return Ask("state progress.std." + path); }
};

TEST_F(Cornfield, AnswersAndTalismansDecideTheEnding) {
  const struct {
    std::string talismans;
    std::vector<int> answers;
    std::string ending;
  } cases[] = {
      {"", {2, 4, 2, 1}, "1"},  // equal sums
      {"", {2, 2, 4, 1}, "2"},  // the same answers, but mind is lowered while it has less to lose
      {"", {2, 1, 3, 1}, "3"},  // ahead by four
      {"", {3, 1, 4, 1}, "2"},  // by three
      {"get_protectivetalisman2", {3, 1, 4, 1}, "3"},
      {"get_protectivetalisman1 get_protectivetalisman2", {2, 3, 4, 1}, "3"},
  };
  for (const auto& [talismans, answers, ending] : cases) {
    SCOPED_TRACE(talismans + testing::PrintToString(answers));
    Arrive("use_guidinglantern " + talismans);
    Do({"click spr_cornfield_minder"});
    for (const int answer : answers) Ask("answer " + std::to_string(answer));
    Do({"read"});
    EXPECT_EQ(Saved("dlg_defeatfears.state.choice"), ending);
    EXPECT_EQ(Saved("see_finalstory3.state.ending"), ending);
    EXPECT_EQ(Ask("state currentprogress"), "\"bar\"");
  }
}

TEST_F(Cornfield, AFinishedChapterShowsItsEndingAgainAndLeadsToTheBar) {
  Arrive("");
  Ask("set progress.std.dlg_defeatfears.state {\"choice\": 2}");
  Ask("give see_finalstory3 dlg_defeatfears use_guidinglantern");
  Ask("wait 3");
  EXPECT_TRUE(level().scene.Get("vid_cornfield_finalstory3_2").visible);
  Do({"read"});
  EXPECT_EQ(Ask("state currentprogress"), "\"bar\"");
}

TEST_F(Cornfield, TheCuttingReadLastKeepsItsCloseUpOpenUntilItIsPutAway) {
  Arrive("use_amonogram use_pmonogram get_pumpkin get_cagekey use_alexsphoto get_tractorcabin");
  Do({"goto zz_alexsstuff", "click spr_alexsstuff_readnote", "wait 3"});
  EXPECT_TRUE(IsDone("clk_readnote_cornfield"));
  EXPECT_EQ(Ask("zones"), "zz_alexsstuff");
  Do({"read"});
  EXPECT_EQ(Ask("zones"), "");
}

TEST_F(Cornfield, WhoeverLeavesTheOpenAlbumStillSeesItInTheCage) {
  Arrive("use_toytractor");
  Do({"goto zz_cages", "click spr_cages_album_in_cage", "click obj_int_frame_subroom_button_zz_cages"});
  EXPECT_EQ(level().scene.Get("spr_cages_album_in_cage_afar").alp, 1);
}

TEST_F(Cornfield, AHoleDoesNothingUntilAKnotIsChosenAndResetForgetsTheChoice) {
  Arrive("use_pumpkinhead");
  Do({"goto zz_scarecrow"});
  const std::string start = Saved("win_net.knot_hole");
  Do({"click spr_scarecrow_knot_2", "click obj_scarecrow_hole_6"});
  EXPECT_NE(Saved("win_net.knot_hole"), start);
  Do({"click obj_int_button_reset_impl", "click obj_scarecrow_hole_6"});
  EXPECT_EQ(Saved("win_net.knot_hole"), start);
}

}  // namespace

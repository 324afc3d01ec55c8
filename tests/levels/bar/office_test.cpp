// The therapist's office: what the cards leave for the chapters, and what a player finds who comes back half-way.
#include "game/player/phobias.h"
#include "game/player/progress.h"
#include "game/telling/conversations.h"
#include "tests/playing.h"

namespace {

const std::string CARD_READ = "see_intro1 clk_dlg_therapist clk_card";
const std::string BOX_OPEN = CARD_READ + " clk_therapist_after_card clk_box";

class OfficeTest : public Playing {
 protected:
  void ComeBack() { Do({"switch bar"}); }
  void ComeBackAfter(const std::string& events) {
    Ask("start bar");
    Ask("give " + events);
    ComeBack();
  }
  // A digit a pair: 1 is the left card.
  void Pick(const std::string& sides) {
    for (const char side : sides) Do({std::string("click spr_therapistoffice_interactive_phobias_") + side});
  }
  std::string Phobias() {
    std::string words;
    for (const Fear kind : {Fear::WEAPONS, Fear::FIGURES, Fear::DANGERS, Fear::CREATURES}) {
      words += MainPhobia(level().progress, kind, "none") + " ";
    }
    return words;
  }
  bool SheSpeaks() { return level().conversations.IsRunning(); }
};

TEST_F(OfficeTest, OneFearOfEachKindRemainsAlsoWhenTheGameIsLeftBetweenPicks) {
  const struct {
    const char *before, *after, *phobias;
  } cases[] = {{"", "11111111", "knifes clowns height snakes "},
               {"222", "21111", "guns scarecrows darkness rats "},
               {"121222", "22", "needles dolls drowning insects "},
               {"2121", "1211", "guns dolls darkness snakes "}};
  for (const auto& c : cases) {
    ComeBackAfter(BOX_OPEN);
    Pick(c.before);
    ComeBack();
    EXPECT_FALSE(IsDone("win_phobias"));
    Pick(c.after);
    EXPECT_EQ(Phobias(), c.phobias);
    EXPECT_TRUE(IsDone("win_phobias"));
  }
}

TEST_F(OfficeTest, AGameLeftJustAfterTheLastPickIsWonAndTheFarewellFollows) {
  ComeBackAfter(BOX_OPEN);
  Pick("1111111");
  Ask("click spr_therapistoffice_interactive_phobias_2");
  ASSERT_FALSE(IsDone("win_phobias"));
  ComeBack();
  EXPECT_EQ(Phobias(), "knifes clowns height insects ");
  EXPECT_TRUE(IsDone("win_phobias"));
  EXPECT_TRUE(SheSpeaks());
}

TEST_F(OfficeTest, WithTheCardReadSheGoesOnByHerselfUntilHerBoxIsOpen) {
  ComeBackAfter(CARD_READ);
  for (const char* time : {"first", "second"}) {
    ASSERT_TRUE(SheSpeaks()) << time;
    Do({"read"});
    EXPECT_EQ(Ask("at 512 300"), "obj_therapistoffice_to_clk_box");
    if (time == std::string("first")) ComeBack();
  }
  EXPECT_EQ(driver.engine().scene.Get("obj_therapistoffice_clk_box").alp, 1);
  Do({"click obj_therapistoffice_clk_box_input"});
  EXPECT_TRUE(IsDone("clk_box"));
}

TEST_F(OfficeTest, WhoeverLeavesDuringHerFarewellFindsHerWaitingForAClick) {
  ComeBackAfter(BOX_OPEN);
  Pick("11111111");
  ASSERT_TRUE(SheSpeaks());
  ComeBack();
  EXPECT_FALSE(SheSpeaks());
  Do({"click obj_therapistoffice_clk_therapist_after_card", "read"});
  EXPECT_EQ(Ask("room"), "rm_bar");
}

TEST_F(OfficeTest, TheFirstClickAfterTheFilmOnlyOffersTheTutorialToWhoeverWouldSeeIt) {
  const struct {
    const char *start, *then;
    bool offered;
  } CASES[] = {{"start --tutorial bar", "settle", true},
               {"start --tutorial bar", "switch bar", false},
               {"start bar", "settle", false}};
  for (const auto& one : CASES) {
    Ask(one.start);
    Ask("read");
    Do({one.then, "press 506 340"});
    if (one.offered) {
      for (const std::string page : {"1", "2"}) {
        EXPECT_EQ(Ask("get txt_int_tutorial text"), "str_tutorial_page_" + page);
        Do({"click obj_int_tutorial_buttons_left"});
      }
      EXPECT_EQ(Ask("windows"), "");
      Do({"press 506 340"});
    }
    EXPECT_EQ(Ask("windows"), "int_dialog_task");
  }
}

}  // namespace

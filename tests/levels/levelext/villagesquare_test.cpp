// Tarry: what a player may do in another order, or leave in the middle.
#include "game/interface/interface.h"
#include "game/interface/search/small_search_list.h"
#include "tests/playing.h"

namespace {

class VillageSquare : public Playing {
 protected:
  void ComeTo(const std::string& zone, const std::string& events) {
    Do({"start levelext --profiles " + folder.path(),
        "give see_intro4lvl opn_villagesquare get_villageheadring " + events, "switch levelext",
        "goto rm_villagesquare", "read", "goto " + zone});
  }
  void ComeBackTo(const std::string& zone) { Do({"switch levelext", "read", "goto " + zone}); }
  double Number(const std::string& object, const std::string& property) {
    return std::stod(Ask("get " + object + " " + property));
  }
};

// As fast as a player has to: five presses a second, each towards the middle.
TEST_F(VillageSquare, TheFloatIsHeldInTheMiddleAndRestsWhileThePondIsShut) {
  ComeTo("zz_pond", "get_evilmask use_improvisedrod");
  const std::string panel = "spr_pond_mmg_", chip = panel + "panel_chip";
  const auto hold = [&](int presses) {
    for (int i = 0; i < presses && !IsDone("win_pond") && driver.CanPress(panel + "button_left"); ++i) {
      Ask("click " + panel + (Number(chip, "x") > 0 ? "button_left" : "button_right"));
      Ask("wait 0.18");
    }
  };
  hold(10);
  Do("goto rm_villagesquare");
  const double left_at = Number(chip, "x");
  Ask("wait 5");
  EXPECT_EQ(Number(chip, "x"), left_at);
  Do("goto zz_pond");
  hold(200);
  Do("settle");
  EXPECT_TRUE(IsDone("win_pond"));
  Do({"click spr_pond_wetdiary", "click spr_pond_littlekey"});
}

TEST_F(VillageSquare, ASkipBringsTheFloatToTheMiddleAndFillsTheBar) {
  ComeTo("zz_pond", "get_evilmask use_improvisedrod");
  const std::string panel = "spr_pond_mmg_";
  Ask("wait 8");
  Ask("skip");
  Ask("wait 0.4");
  EXPECT_EQ(Number(panel + "panel_chip", "x"), 0);
  EXPECT_EQ(Ask("get " + panel + "progress crop"), "0 -20 418 40");
}

TEST_F(VillageSquare, ANoticeThatIsReadComesOffWhenItIsPutAway) {
  ComeTo("zz_bulletinboard", "use_poster22");
  const std::string notice = "spr_bulletinboard_mho_poster0", put_away = "obj_bulletinboard_mho_exit_hint";
  const auto& lines = level().interface.Find<SmallSearchList>()->search()->tasks();
  EXPECT_TRUE(std::ranges::none_of(lines, &HoTask::marked)) << "all seven hang in sight";
  Do("click " + notice + "4");
  EXPECT_FALSE(driver.CanPress(notice + "2")) << "under an open note";
  ComeBackTo("zz_bulletinboard");
  EXPECT_FALSE(Exists(notice + "4")) << "whoever left in the middle of reading has read it";

  const std::string beside = "press 60 600";
  Do({"click " + notice + "5", beside, "click " + notice + "1"});
  ComeBackTo("zz_bulletinboard");
  EXPECT_FALSE(Exists(notice + "5"));
  EXPECT_FALSE(Exists(notice + "1"));
  Do({"click " + notice + "3", "click " + put_away});
  for (const std::string number : {"2", "6", "7"}) Do("click " + notice + number);
  EXPECT_TRUE(IsDone("win_bulletinboard"));
  ComeBackTo("zz_bulletinboard");
  Do({"click spr_bulletinboard_pipa", "click spr_bulletinboard_blowgun"});
}

TEST_F(VillageSquare, WhoeverCannotDecideSeesTheBeastsHome) {
  for (const auto& [moves, answer] : {std::pair("wait 25", "1"), {"answer 2", "2"}}) {
    Do({"start levelext", "give see_intro4lvl opn_villagesquare get_villageheadring use_mysterycamera2",
        "switch levelext", "goto rm_villagesquare"});
    Do(moves);
    EXPECT_EQ(Ask("state progress.ext.choice4_2.state.choice"), answer);
    EXPECT_TRUE(driver.CanPress("gmg_villagesquare_monsters"));
  }
}

}  // namespace

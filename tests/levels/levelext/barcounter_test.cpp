// The Moth from behind its counter: what can be mixed, what he says to it, and what is left in the morning.
#include "tests/playing.h"

namespace {

class BarCounter : public Playing {
 protected:
  void ComeToTheMixer() {
    Do({"start levelext", "give opn_barcounter see_intro4lvl dlg_traveler1", "goto rm_barcounter", "read"});
  }
  void Click(const std::string& things) {
    std::istringstream words(things);
    for (std::string thing; words >> thing;) Do({"click spr_barcounter_mixer_" + thing});
  }
};

struct Mix {
  std::string clicks, selected, thanks;
};

// What is clicked while its place is taken changes nothing, and a second click puts a thing back.
TEST_F(BarCounter, AnyFullGlassWillDoAndHeIsPleasedWithFruitJuice) {
  for (const Mix& mix : {
           Mix{"alk_6 bace_4 adcomp_3 adcomp_4", R"({"alk":[6],"bace":[4],"adcomp":[3,4]})", "Fruit juice"},
           Mix{"alk_2 alk_3 bace_2 adcomp_1 adcomp_2 adcomp_5", R"({"alk":[2],"bace":[2],"adcomp":[1,2]})",
               "Strong"},
           Mix{"alk_2 alk_2 alk_3 bace_1 frame_selected_bace bace_3 adcomp_1 adcomp_2 adcomp_1 adcomp_5",
               R"({"alk":[3],"bace":[3],"adcomp":[5,2]})", "Fruit juice"},
       }) {
    ComeToTheMixer();
    Click(mix.clicks + " btn_mix");
    EXPECT_EQ(Ask("state progress.ext.win_mix.selected"), mix.selected) << mix.clicks;
    Ask("click obj_barcounter_clk_traveler2_dlg");
    Ask("wait 1");
    EXPECT_THAT(Ask("get txt_int_dialog_character says"), testing::HasSubstr(mix.thanks)) << mix.clicks;
  }
}

TEST_F(BarCounter, WhoeverLeavesWhileHeDrinksFindsTheSameGlass) {
  ComeToTheMixer();
  Click("alk_1 bace_1 adcomp_1 adcomp_5");
  Ask("click spr_barcounter_mixer_btn_mix");
  const auto fruit = [this] { return Ask("get spr_barcounter_eve_coctail_fruit2 picture"); };
  const std::string before = fruit();
  Do({"switch levelext"});
  EXPECT_EQ(fruit(), before);
  EXPECT_THAT(before, testing::HasSubstr("ice_add"));
}

TEST_F(BarCounter, WhoeverLeavesFindsAnEmptyGlassAndLaterTheWayOn) {
  ComeToTheMixer();
  Click("alk_1 bace_1 adcomp_1");
  Do({"switch levelext", "read"});
  Click("adcomp_2");
  EXPECT_FALSE(driver.CanPress("spr_barcounter_mixer_btn_mix"));

  Do({"give win_mix dlg_traveler2", "switch levelext", "read"});
  EXPECT_TRUE(IsDone("see_gotogame"));
  EXPECT_EQ(Ask("room"), "rm_roundroom");
}

TEST_F(BarCounter, TheNapkinGoesByHerKindness) {
  for (const auto& [answer, shown] : {std::pair("1", "1"), {"2", "2"}}) {
    Do({"start levelext", "give see_intro4lvl dlg_traveler1 win_mix dlg_traveler2 see_gotogame opn_roundroom",
        std::string(R"(set progress.ext.choice4_1 {"done":1,"state":{"choice":)") + answer + "}}",
        "give see_endofgame", "switch levelext", "goto rm_barcounter", "read",
        "click spr_barcounter_napkin"});
    for (const std::string text : {"1", "2"}) {
      EXPECT_EQ(Ask("get txt_barcounter_napkin_" + text + " alp"), text == shown ? "1.0" : "0.0") << answer;
    }
    // Her last word, and the napkin
    for (const char* command : {"wait 1.5", "press 512 400", "press 512 400", "wait 2.5", "press 452 560"})
      Ask(command);
    EXPECT_EQ(Ask("room"), "rm_barcounter") << "first she finds her egg";
    Ask("wait 0.5");
    EXPECT_EQ(Ask("room"), "rm_credits");
    Do("read");
    EXPECT_EQ(Ask("room"), "rm_menu") << "after the credits";
  }
}

}  // namespace

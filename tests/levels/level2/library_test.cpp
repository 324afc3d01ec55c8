// What a walk through the library does not show: the plates' lights, wrong drops, and what must not be left behind.
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

class Library : public Playing {
 protected:
  void Enter(const std::string& events, const std::string& zone) {
    Do({"start level2", "read", "give see_weeklater opn_library clk_notelibrary " + events, "goto rm_library",
        "goto " + zone});
  }
  void Swap(char one, char other) {
    for (const char plate : {one, other}) Do({std::string("click spr_bookracks_plate") + plate});
  }
  // Its left chain, itself and its right chain, as in "/o.".
  std::string Lights(char animal) {
    const auto lit = [&](const std::string& part) {
      const Object& light = level().scene.Get("spr_bookracks_animals_" + (animal + part) + "_light");
      const auto seen = std::ranges::find(level().scene.Layout(), &light, &Placed::object);
      return seen != level().scene.Layout().end() && seen->alp == 1;
    };
    return {lit("_left") ? '/' : '.', lit("") ? 'o' : '.', lit("_right") ? '|' : '.'};
  }
};

TEST_F(Library, AnAnimalAndItsChainsLightUpByTheirOwnPlates) {
  Enter("use_griffinsign use_chain", "zz_bookracks");
  EXPECT_EQ(Lights('3'), "...") << "the worm lies right, but has not been touched";
  const struct {
    char one, other, animal;
    std::string lights;
  } swaps[] = {{'7', '8', '3', "..."}, {'4', '6', '3', "/.."}, {'1', '6', '1', "/o|"},
               {'2', '5', '1', "/.|"}, {'1', '2', '1', "..|"}, {'5', '2', '1', "..."}};
  for (const auto& swap : swaps) {
    Swap(swap.one, swap.other);
    EXPECT_EQ(Lights(swap.animal), swap.lights) << swap.one << " and " << swap.other;
  }
}

TEST_F(Library, ACuttingFitsOnlyItsOwnGapAndStaysThereAfterAReload) {
  Enter("use_librarycard use_wire use_filmreel", "zz_computer");
  Do({"drag spr_computer_interactive_tree_icon obj_computer_interactive_man_use", "read", "wait 1",
      "drag spr_computer_interactive_well_icon obj_computer_interactive_well_use", "switch level2",
      "goto zz_computer"});
  EXPECT_EQ(Ask("state progress.std.win_newspaper.found"), R"(["well"])");
  EXPECT_TRUE(driver.CanPress("spr_computer_interactive_tree_icon"));
  EXPECT_FALSE(driver.CanPress("spr_computer_interactive_well_icon"));
}

TEST_F(Library, TheFingerIsNotLeftWhereNobodyCanComeBackTo) {
  Enter("use_astrologicalsign33", "zz_globe");
  Do({"click spr_globe_librarycard"});
  EXPECT_THAT(Ask("inventory"), Not(HasSubstr("bonefinger"))) << "one click takes one thing";
  Do({"click obj_int_frame_subroom_button_zz_globe"});
  EXPECT_THAT(Ask("inventory"), HasSubstr("bonefinger"));
}

}  // namespace

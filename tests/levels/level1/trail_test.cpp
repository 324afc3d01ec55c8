// What a walk along the mountain trail does not show: wrong moves at the tree, and things that are left lying.
#include <gmock/gmock.h>

#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "tests/driver.h"

using testing::HasSubstr;
using testing::Not;

namespace {

const std::string HALF = "spr_treewithtalismans_ho_obj";

class Trail : public testing::Test {
 protected:
  std::string Ask(const std::string& command) {
    const std::string answer = driver.Run(command);
    EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  void Do(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) Ask(command), Ask("settle");
  }
  void Arrive(const std::string& options = "") { Do({"start " + options + " level1", "read"}); }
  void ClickHalves(std::initializer_list<const char*> halves) {
    for (const char* half : halves) Do({"click " + HALF + half});
  }
  std::string PairsLeft() { return Ask("get txt_zz_treewithtalismans_miniho_counter literal"); }
  bool Exists(const std::string& object) { return driver.level().scene.Exists(object); }

  Driver driver;
};

TEST_F(Trail, APairIsTwoClicksInARowAndStaysFound) {
  Arrive();
  Do({"give use_ancienttalisman use_ancientplate", "goto zz_treewithtalismans"});
  ClickHalves({"1_1", "1_1", "1_2", "3_1", "1_1"});
  EXPECT_THAT(PairsLeft(), HasSubstr("5"));
  // The choice outlasts a look at the room.
  Do({"click subroom_input", "goto zz_treewithtalismans"});
  ClickHalves({"1_2", "2_2", "2_1", "3_1", "3_2", "4_1", "4_2", "5_1"});

  Do({"switch level1"});
  EXPECT_FALSE(Exists(HALF + "2_1_afar"));
  EXPECT_TRUE(Exists(HALF + "5_1_afar"));
  Do({"goto zz_treewithtalismans"});
  EXPECT_THAT(PairsLeft(), HasSubstr("1"));
  EXPECT_THAT(driver.level().hints.GetHint().objects,
              testing::ElementsAre("spr_treewithtalismans_vintagehairpin"));
  Do({"click spr_treewithtalismans_vintagehairpin"});
  EXPECT_THAT(driver.level().hints.GetHint().objects, testing::ElementsAre(HALF + "5_1", HALF + "5_2"));
  ClickHalves({"5_2", "5_1"});
  Do({"click spr_treewithtalismans_travelersamulet"});
}

TEST_F(Trail, WhatIsLeftLyingComesAlong) {
  const struct {
    std::string before, zone, move, item;
  } cases[] = {
      {"use_seeds", "blockage", "click subroom_input", "ancientplate"},
      {"use_seeds get_ancientplate get_axe", "blockage", "drag inv_axe obj_blockage_use_axe",
       "shatteredsphere"},
      {"get_vintagehairpin", "protectivebox", "drag inv_vintagehairpin 800 500", "ancienttalisman"},
      {"use_redlantern", "wallofdesires", "click spr_wallofdesires_arrowcompass", "partsphere33"},
      {"use_redlantern", "wallofdesires", "click spr_wallofdesires_partsphere13", "arrowcompass"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.move);
    Arrive();
    Do({"give " + one.before, "goto zz_" + one.zone});
    EXPECT_THAT(Ask("inventory"), Not(HasSubstr(one.item)));
    Do({one.move});
    EXPECT_THAT(Ask("inventory"), HasSubstr(one.item));
  }
}

TEST_F(Trail, TheTaskIsGivenWithoutATutorial) {
  Arrive();
  EXPECT_THAT(Ask("state task_current"), HasSubstr("findway"));
}

TEST_F(Trail, AnEditionWithoutCollectiblesDoesNotExplainThem) {
  Arrive("--tutorial --edition standard");
  Do({"goto zz_blockage", "read", "click subroom_input"});
  EXPECT_THAT(Ask("get txt_int_tutorial text"), HasSubstr("page_20"));
}

}  // namespace

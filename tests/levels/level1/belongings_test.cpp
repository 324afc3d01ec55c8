// What a player who follows the hints does not try among the luggage.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

class Luggage : public Playing {
 protected:
  void SetUp() override { Do({"start level1", "read", "goto ho_belongings"}); }

  void FindSixWithTheLastInTheDiary() {
    for (const char* thing : {"obj1", "obj8", "obj9", "obj10", "obj12", "gate5", "obj5"})
      Do({std::string("click spr_belongings_") + thing});
  }
  // The number of the only one that can be clicked.
  std::string Circle() {
    std::string shown;
    for (const char number : std::string("123456")) {
      if (driver.CanPress(std::string("spr_belongings_circle") + number)) shown += number;
    }
    return shown;
  }
  std::string Strike(int times) {
    std::string order;
    while (times-- > 0) order += Circle(), Do({"click spr_belongings_circle" + Circle()});
    return order;
  }
};

TEST_F(Luggage, TheScareShutsTheNoteWaitsForEverAndGivesTheSearchBack) {
  FindSixWithTheLastInTheDiary();
  EXPECT_EQ(level().scene.Get("obj_belongings_field5").alp, 0);
  EXPECT_FALSE(driver.CanPress("spr_belongings_gate4"));
  std::string unclicked;
  for (int turn = 0; turn < 6; ++turn) unclicked += Circle(), Ask("wait 1.62");
  EXPECT_EQ(unclicked, "123123");

  EXPECT_EQ(Strike(5), "13246");
  EXPECT_EQ(level().interface.TaskPanelGetHoHint().at(0).object, "spr_belongings_circle5");
  Strike(1);
  EXPECT_TRUE(IsDone("see_scare2"));
  Do({"click spr_belongings_closed_backpack", "click spr_belongings_obj11"});
  EXPECT_EQ(Circle(), "");
}

TEST_F(Luggage, AFightThatWasLeftBeginsAnewAndTheCaseStaysOpen) {
  Do({"drag spr_belongings_obj_ring obj_belongings_obj_ring_use"});
  FindSixWithTheLastInTheDiary();
  Strike(4);
  Do({"click grm_belongings_mountaintrail", "read", "wait 4", "hover 512 5", "goto ho_belongings"});
  EXPECT_EQ(Strike(2), "13");
  Do({"switch level1"});
  EXPECT_EQ(Strike(6), "132465");
  EXPECT_FALSE(Exists("spr_belongings_obj_ring"));
  Do({"click spr_belongings_obj2"});
}

}  // namespace

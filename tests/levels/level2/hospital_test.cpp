// The torch on the landing, and the ways in which the lift pit ends the chapter.
#include "game/player/progress.h"
#include "levels/level2/ho_inshaft/shaft.h"
#include "tests/playing.h"

namespace {

class Hospital : public Playing {
 protected:
  void Enter() { Do({"start level2", "read", "give win_corridors", "goto rm_inhospital", "read"}); }
  void ClimbDown() {
    Enter();
    Do({"give use_jack use_bedsheetrope", "click gho_inhospital_inshaft", "click obj_inshaft_hand_down",
        "read"});
  }
  void FindAll() {
    for (const std::string name : level2::shaft::INSTRUMENTS) Do({"click spr_inshaft_" + name});
  }
  void Place(std::initializer_list<std::string> things) {
    for (const std::string& thing : things)
      Do({"read", "drag spr_inshaft_" + thing + " spr_inshaft_" + thing + "_on"});
  }
  std::string Time() { return *level().scene.Get("txt_inshaft_time").writing.literal; }
  void ExpectEnding(int number) {
    Do({"read"});
    EXPECT_EQ(level().plan.name, "bar");
    EXPECT_EQ(Ask("state progress.std.see_finalstory2.state.ending"), std::to_string(number));
    EXPECT_EQ(Ask("state progress.std.see_finalstory2.done"), "1");
    EXPECT_EQ(Ask("state progress.std.win_corridors.state.result"), "2");
  }
  void Relaunch() { Do({"set currentprogress \"std\"", "switch level2"}); }
};

TEST_F(Hospital, TheTorchFollowsThePointerAlsoAfterAReload) {
  Enter();
  Do({"switch level2", "hover 200 300", "wait 0.1"});
  EXPECT_EQ(level().scene.Get("anm_inhospital_flashlight").x, 200);
}

TEST_F(Hospital, TheBatteryRunsOutOnlyInThePitAndIsFullForTheNextTry) {
  ClimbDown();
  Do({"wait 100", "click grm_inshaft_inhospital"});
  const std::string left = Time();
  EXPECT_THAT(left, testing::StartsWith("1:1"));
  Do({"wait 200", "switch level2", "click gho_inhospital_inshaft"});
  EXPECT_EQ(Time(), left);
  Ask("wait 85");
  ExpectEnding(2);
  Relaunch();
  EXPECT_EQ(Time(), "2:59");
}

TEST_F(Hospital, TheLastFindStopsTheBatteryAndAFullDiaryAlwaysLeadsBack) {
  ClimbDown();
  FindAll();
  Do({"wait 200"});
  Place({"club", "cap", "security", "watches"});
  Do({"switch level2", "click gho_inhospital_inshaft", "drag spr_inshaft_buks spr_inshaft_stethoscope_on"});
  EXPECT_EQ(Ask("state progress.std.win_ho_inshaft.diary_found"), R"(["club","cap","security","watches"])");
  Place({"buks", "stethoscope"});
  ExpectEnding(3);

  Do({"set progress.std.common.currentroom \"rm_inhospital\""});
  Relaunch();
  for (const ProgressRow& row : level().plan.progress) level().progress.SetEventDone(row.event);
  Do({"click gho_inhospital_inshaft"});
  ExpectEnding(3);
}

TEST_F(Hospital, WhoeverGaveUpInTheMazeCanGoOnToTheBestEnding) {
  Do({"start level2", "read", "give opn_nearhospital get_dischargedphone",
      "give get_glasscutter use_bronzekey use_silverkey use_flashlight", "goto mg_corridors", "read", "skip",
      "read"});
  ASSERT_EQ(Ask("state progress.std.see_finalstory2.state.ending"), "1");
  Relaunch();
  Do({"click grm_nearhospital_inhospital", "read", "give use_jack use_bedsheetrope",
      "click gho_inhospital_inshaft", "read"});
  FindAll();
  Place({"cap", "security", "club", "stethoscope", "buks", "watches"});
  ExpectEnding(3);
}

TEST_F(Hospital, AReplayEndsWithTheSearchOrWithTheBattery) {
  for (const bool waits : {false, true}) {
    Do({"start level2 replay:ho_inshaft", "click obj_inshaft_hand_down", "read"});
    waits ? Do({"wait 185"}) : FindAll();
    EXPECT_EQ(level().plan.name, "menu");
  }
}

}  // namespace

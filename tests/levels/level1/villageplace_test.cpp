// What a walk through the village square does not show: the youth's other answer, the shadows in the fog, and a game
// that is left at an awkward moment.
#include "game/play/input_lock.h"
#include "game/player/answers.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

const std::string AFTER_SECOND_TALK = "see_memories1 win_childhoodmemories dlg_ghost2 get_brokenlantern ";

class VillagePlace : public Playing {
 protected:
  void Arrive(const std::string& events) {
    Do({"start level1", "read", "give " + events, "goto rm_villageplace"});
  }
  double Opacity(const std::string& object) { return level().scene.Get(object).alp; }
  int YouthAnswer() { return SavedAnswer(level().progress, "dlg_ghost_youthmemories"); }
};

TEST_F(VillagePlace, AClickCutsHerBeggingShortAndTheGhostGoesOnAtOnce) {
  Arrive(AFTER_SECOND_TALK + "use_kettle use_bowl see_memories2");
  Do({"answer 1"});
  EXPECT_EQ(YouthAnswer(), 1);
  Do({"switch level1"});
  EXPECT_EQ(YouthAnswer(), 2) << "a talk that begins again has no answer yet";

  Do({"answer 1"});
  for (const char* command : {"press 512 640", "wait 1", "press 512 640", "wait 0.6"}) Ask(command);
  EXPECT_TRUE(IsDone("dlg_ghost_youthmemories"));
  EXPECT_TRUE(level().input_lock.IsLocked());
  Do({"read", "read"});
  EXPECT_EQ(YouthAnswer(), 1);
  EXPECT_THAT(Ask("inventory"), testing::AllOf(HasSubstr("teabrush"), HasSubstr("puppet")));
}

TEST_F(VillagePlace, EachVisitStartsTheWaitForTheShadowAfresh) {
  Arrive(AFTER_SECOND_TALK);
  Do({"wait 12", "goto rm_mountaintrail", "goto rm_villageplace", "wait 10"});
  EXPECT_EQ(Opacity("obj_villageplace_shadows"), 0);
  Ask("wait 9.5");
  EXPECT_GT(Opacity("obj_villageplace_shadows"), 0.5);
  EXPECT_EQ(Opacity("spr_villageplace_shadow_snakes"), 1);
}

TEST_F(VillagePlace, TheKettleIsNotLostByLeavingAtTheLastFind) {
  Arrive(AFTER_SECOND_TALK + "use_chisel");
  Do({"goto zz_oldfountain"});
  for (int i = 1; i < 7; ++i) Do({"click spr_mho_oldfountain_" + std::to_string(i)});
  Ask("click spr_mho_oldfountain_7");
  Do({"switch level1", "goto zz_oldfountain"});
  EXPECT_THAT(Ask("inventory"), HasSubstr("kettle"));
  EXPECT_EQ(Opacity("int_taskminipanel"), 0);
  Do({"click spr_oldfountain_bowl"});
  EXPECT_EQ(Ask("zones"), "");
}

}  // namespace

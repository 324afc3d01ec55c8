// What a walk through the room before the chapel does not see.
#include "tests/playing.h"

namespace {

class NearChapel : public Playing {
 protected:
  // As if the player had come back to the game after these events.
  void ResumeAfter(const std::string& events, int fate = 0) {
    Do({"start level3", "give dlg_lu1 see_transformation1 " + events});
    if (fate) Ask("set progress.std.see_lusfate.state " + std::to_string(fate));
    Do({"switch level3"});
  }
  void Click(const std::string& object) { Do({"click spr_strangemonument_" + object}); }
  bool CanPress(const std::string& object) { return driver.CanPress("spr_strangemonument_" + object); }
};

TEST_F(NearChapel, WhoeverLeftDuringTheFirstTalkFindsLuWaitingForAClick) {
  Do({"start level3", "read", "switch level3", "wait 3"});
  EXPECT_EQ(Ask("windows"), "");
  Do({"click spr_nearchapel_lu_hello", "answer 1"});
  EXPECT_TRUE(IsDone("dlg_lu1"));
}

TEST_F(NearChapel, SkippingLusWorrySendsHerHome) {
  const std::string press = "press 512 640";  // the task with the thought, the first words
  Do({"start level3", "wait 9", press, press, "click obj_int_dialog_character_skip"});
  EXPECT_EQ(Ask("state progress.std.dlg_lu1.state.choice"), "3");
}

TEST_F(NearChapel, OnlyALivingLuGivesHerGlass) {
  for (const int fate : {1, 2}) {
    ResumeAfter("see_lusfate see_anm_door", fate);
    EXPECT_EQ(driver.CanPress("obj_nearchapel_clk_lu2_dlg"), fate == 1);
    if (fate == 1) Do({"click obj_nearchapel_clk_lu2_dlg", "answer 1", "read"});
    EXPECT_EQ(IsDone("get_protectivetalisman1"), fate == 1);
    EXPECT_EQ(Ask("get spr_nearchapel_back2 alp"), fate == 1 ? "0.0" : "1.0");
  }
}

TEST_F(NearChapel, AWrongDotLeavesTheSignAsItWas) {
  ResumeAfter("use_bell_3l use_redmarker1");
  Do({"goto zz_chapeldoors"});
  for (const int dot : {5, 2, 6, 3, 7, 4, 8}) Do({"click spr_chapeldoors_dot_" + std::to_string(dot)});
  EXPECT_EQ(Ask("get spr_chapeldoors_line_6 alp"), "0.0");
  EXPECT_FALSE(IsDone("win_paint_3l"));
  Do({"click spr_chapeldoors_dot_6"});
  EXPECT_TRUE(IsDone("win_paint_3l"));
}

TEST_F(NearChapel, TheLightPassesOnlyWhereSocketsTouchAndArrowsPoint) {
  ResumeAfter("use_circlepart33");
  Do({"goto zz_strangemonument"});
  for (const char* socket : {"add_01", "add_12"}) Click(socket);
  EXPECT_FALSE(CanPress("add_22")) << "that socket points inwards";
  for (const char* socket : {"add_01", "add_11", "add_23"}) Click(socket);
  EXPECT_EQ(level().scene.Parent("spr_strangemonument_light"), "spr_strangemonument_add_11");
  EXPECT_FALSE(CanPress("eye_1"));
  Do({"switch level3"});
  EXPECT_EQ(level().scene.Parent("spr_strangemonument_light"), "spr_strangemonument_add_01");
}

TEST_F(NearChapel, ADarkSocketClosesNoFurtherEye) {
  ResumeAfter("use_circlepart33");
  Do({"goto zz_strangemonument"});
  const auto pass = [this](const std::string& from, const std::string& to) {
    Do({"meet spr_strangemonument_" + from + " spr_strangemonument_" + to + " 42"});
    Click(to);
  };
  for (const char* socket : {"add_01", "add_11"}) Click(socket);
  pass("add_11", "add_22");
  pass("add_22", "add_33");
  pass("add_33", "eye_2");
  EXPECT_EQ(level().scene.Parent("spr_strangemonument_light"), "spr_strangemonument_add_01");
  EXPECT_FALSE(CanPress("add_33")) << "it would fetch the light back";
  Do({"meet spr_strangemonument_add_33 spr_strangemonument_eye_3 42"});
  EXPECT_FALSE(level().scene.Get("spr_strangemonument_eye_3").input);
}

TEST_F(NearChapel, ThreeClosedEyesOpenTheDoorAfterAReload) {
  ResumeAfter("use_circlepart33");
  Do({"set progress.std.win_energy.mmg_eyes_closed [true, true, true]", "switch level3",
      "goto zz_strangemonument"});
  EXPECT_TRUE(IsDone("win_energy"));
}

TEST_F(NearChapel, WhoeverSkipsTheRingsHearsOnlyTheDoor) {
  const auto sounds = [&](const std::string& name) {
    return driver.engine().sound.IsPlaying("assets/levels/common/audio/" + name);
  };
  ResumeAfter("use_circlepart33");
  Do({"goto zz_strangemonument"});
  Ask("skip");
  Ask("wait 2.5");
  EXPECT_TRUE(sounds("level3/aud_win_zz_strangemonument"));
  EXPECT_FALSE(sounds("aud_mg_win"));
}

}  // namespace

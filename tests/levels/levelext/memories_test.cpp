// Pell's memories: four riddles, and the picture that goes on between them.
#include "tests/playing.h"

namespace {

class Memories : public Playing {
 protected:
  void SetUp() override {
    Do({"start levelext", "read"}), Ask("give use_vesselofmemories33");
    Do("goto ho_memories");
  }

  void Find(std::initializer_list<int> things) {
    for (const int thing : things) Do("click " + Thing(thing));
  }
  std::string Thing(int number) { return "spr_memories_obj" + std::to_string(number); }
  bool Glows(int line) {
    return level().scene.Get("txt_memories_for_text_obj" + std::to_string(line)).colour.b < 1;
  }
  double Shown(const std::string& object) { return level().scene.Get(object).alp; }
};

TEST_F(Memories, EachStageHasItsOwnThingsAndAReloadKeepsPictureAndLeaf) {
  EXPECT_FALSE(driver.CanPress(Thing(4)));
  EXPECT_EQ(Shown(Thing(4)), 1);
  Find({2});
  EXPECT_TRUE(Glows(1));
  EXPECT_FALSE(Glows(2));
  Find({1, 3, 4});
  for (const bool reloaded : {false, true}) {
    if (reloaded) Do({"switch levelext", "goto ho_memories"});
    EXPECT_EQ(Shown("txt_memories_for_text_obj1"), 0) << reloaded;
    EXPECT_EQ(Shown("txt_memories_for_text_obj4"), 1) << reloaded;
    EXPECT_FALSE(Glows(4)) << reloaded;
    EXPECT_TRUE(Glows(5)) << reloaded;
    EXPECT_EQ(Shown("spr_memories_winter"), 1) << reloaded;
    EXPECT_TRUE(driver.CanPress(Thing(6))) << reloaded;
    EXPECT_FALSE(driver.CanPress(Thing(7))) << reloaded;
  }
}

// The next talk cannot be understood without it.
TEST_F(Memories, TheLanternGoesOutWithTheLastFind) {
  Find({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11});
  EXPECT_EQ(Shown("obj_memories_lantern"), 1);
  Ask("click " + Thing(12)), Ask("wait 1");
  EXPECT_EQ(Shown("obj_memories_lantern"), 0);
  Ask("switch levelext");
  EXPECT_TRUE(IsDone("win_memories"));
  EXPECT_EQ(Ask("room"), "rm_gloomycemetery");
}

}  // namespace

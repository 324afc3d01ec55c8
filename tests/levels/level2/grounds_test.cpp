#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

class Grounds : public Playing {
 protected:
  void Arrive(const std::string& events, const std::string& zone) {
    Ask("start level2"), Ask("give opn_nearhospital get_dischargedphone " + events);
    Do({"goto rm_nearhospital", "goto zz_" + zone});
  }
  void LayRings() {
    Arrive("get_mosaicpart14 get_mosaicpart24 get_mosaicpart34 get_mosaicpart44", "memorial");
    Do({"drag inv_mosaicpart44 obj_memorial_use_mosaicpart44"});
  }
  void Press(int piece) { Do({"click " + Name(piece)}); }
  static std::string Name(int piece) { return "spr_memorial_item_" + std::to_string(piece); }
  std::pair<double, double> At(int piece) {
    const Object& object = level().scene.Get(Name(piece));
    return {object.x, object.y};
  }
  bool Glows(int piece) { return level().scene.Get(Name(piece) + "_light").alp > 0; }
};

TEST_F(Grounds, TheDoorOpensWithTheKeysInEitherOrderAndOnlyThenTakesTheTorch) {
  for (const auto& [first, second] : {std::pair("bronzekey", "silverkey"), {"silverkey", "bronzekey"}}) {
    Arrive("get_silverkey get_flashlight", "hospitaldoor");
    level().interface.InventoryItemAdd("inv_bronzekey"), Ask("settle");
    const auto use = [this](const std::string& item) {
      Do({"drag inv_" + item + " obj_hospitaldoor_use_key"});
    };
    use(first);
    EXPECT_TRUE(IsDone("get_glasscutter"));
    use("flashlight");
    EXPECT_FALSE(IsDone("use_flashlight"));
    use(second);
    use("flashlight");
    EXPECT_TRUE(IsDone("use_flashlight")) << first;
  }
}

TEST_F(Grounds, OnlyPiecesOfOneKindTradePlaces) {
  LayRings();
  EXPECT_TRUE(IsDone("get_folder"));
  Press(1), Press(19);
  EXPECT_FALSE(Glows(1));
  EXPECT_TRUE(Glows(19));
  EXPECT_EQ(At(1), std::pair(-142.0, -58.0));

  Press(4);
  EXPECT_FALSE(Glows(19));
  Do({"switch level2", "goto zz_memorial"});
  EXPECT_EQ(At(19), std::pair(-213.0, 12.0));
  EXPECT_EQ(At(4), std::pair(213.0, 11.0));
}

TEST_F(Grounds, ASkippedMosaicLiesAtHomeWithoutAGlow) {
  LayRings();
  Press(5);
  Do({"skip"});
  EXPECT_TRUE(IsDone("win_mosaic"));
  EXPECT_FALSE(Glows(5));
  Do({"switch level2"});
  EXPECT_EQ(At(5), std::pair(-142.0, -59.0));
}

}  // namespace

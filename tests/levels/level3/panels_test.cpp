// The composite items of chapter 3, in the orders and with the interruptions that a walkthrough does not have.
#include <algorithm>

#include "levels/level3/level3.h"
#include "tests/levels/panel_bench.h"

namespace {

const Recipe RECIPES[] = {
    {"bluntblade", "sharpenedmachete", {"grindstone", "strap"}},
    {"brokenladder", "ladder", {"screwdriver", "screws"}},
    {"brokenrevolver", "chargedrevolver", {"bullets", "revolvercylinder", "revolvertrigger"}},
    {"reticule", "perfume coloredbone55", {"oldmedallion"}},
    {"dischargedcamera", "videocamera2", {"videocamerabattery"}},
    {"pumpkin", "pumpkinhead", {"headdrawing", "knife"}},
    {"brokentractor", "toytractor", {"tractorcabin", "tractortube", "tractorwheel"}}};

Rows Supplies() { return SuppliesFor(RECIPES); }

class Bench : public PanelBench {
 public:
  explicit Bench(const std::string& item) : PanelBench(Level3(), Supplies, item) { Open(); }
};

TEST(Level3Panels, EveryOrderOfThePartsEndsInTheSameThing) {
  for (const Recipe& recipe : RECIPES) {
    std::vector<std::string> order = recipe.parts;
    std::string finished;
    do {
      if (recipe.item == "brokenrevolver" && order.back() != "bullets") continue;
      SCOPED_TRACE(testing::PrintToString(order));
      Bench bench(recipe.item);
      bench.ExpectToAssemble(order, finished);
      bench.Close();
      EXPECT_EQ(bench.Run("inventory"), "ok " + recipe.leaves);
    } while (std::ranges::next_permutation(order).found);
  }
}

TEST(Level3Panels, TheBulletsWaitForCylinderAndTrigger) {
  for (const char* part : {"revolvercylinder", "revolvertrigger"}) {
    Bench bench("brokenrevolver");
    EXPECT_TRUE(bench.Drop(part));
    EXPECT_FALSE(bench.Drop("bullets"));
  }
}

TEST(Level3Panels, TheEmptyPurseIsGoneButOnlyTheBoneClosesIt) {
  const std::string perfume = "spr_reticule_perfume", bone = "spr_reticule_coloredbone4";
  for (const bool bone_last : {true, false}) {
    Bench bench("reticule");
    bench.Drop("oldmedallion");
    bench.Run("click " + (bone_last ? perfume : bone));
    bench.ExpectTheSameAfterAReload();
    bench.Run("click " + (bone_last ? bone : perfume));
    EXPECT_THAT(bench.Run("inventory"), testing::Not(testing::HasSubstr("reticule")));
    EXPECT_EQ(bench.driver.CanPress("spr_int_deploy_inv_close"), !bone_last);
    if (!bone_last) bench.Close();
    bench.Run("switch level3");
    EXPECT_EQ(bench.Run("inventory"), bone_last ? "ok perfume coloredbone55" : "ok coloredbone55 perfume");
  }
}

}  // namespace

// The composite items of the bonus chapter, in the orders and with the interruptions that a walkthrough does not have.
#include <algorithm>

#include "levels/levelext/levelext.h"
#include "tests/levels/panel_bench.h"

namespace {

const Recipe RECIPES[] = {{"riddle1", "pyramidclue", {"magicaldeveloper"}},
                          {"unusualcamera", "mysterycamera1", {"cameracartridge1", "lens", "viewfinder"}},
                          {"unusualcamera2", "mysterycamera2", {"cameracartridge2"}},
                          {"unusualcamera3", "mysterycamera3", {"cameracartridge3"}},
                          {"brokenpuppet", "evepuppet", {"puppethand", "puppethead"}},
                          {"ancientstaff", "defensivestaff", {"animalfang33", "glowingball"}},
                          {"blowgun", "loadedblowgun", {"dartbase", "feathers", "sleepingpotion", "threads"}},
                          {"longbranch", "improvisedrod", {"fishinglinereel", "hook"}},
                          {"brokenspyglass", "unusualspyglass", {"spyglasspart44", "unusualcrystal"}}};

// In the bar two of them are called otherwise than their events.
Get Supply(const std::string& item) {
  const bool has_own_name = item == "hook" || item == "codewheel";
  return {.item = has_own_name ? item + "ext" : item,
          .event = "get_" + item,
          .needs = Never(),
          .by_itself = true};
}

Rows Supplies() {
  Rows rows = {Supply("vintagecase"),
               Supply("codewheel"),
               Supply("musicbox"),
               Supply("dancerfigurine"),
               Supply("boxlever"),
               Supply("musicdisc"),
               Get{.item = "pictureplate", .event = "win_basrelief", .needs = Never(), .by_itself = true}};
  for (const Recipe& recipe : RECIPES) {
    rows.push_back(Supply(recipe.item));
    for (const std::string& part : recipe.parts) rows.push_back(Supply(part));
  }
  return rows;
}

class Bench : public PanelBench {
 public:
  explicit Bench(const std::string& item) : PanelBench(LevelExt(), Supplies, item) { Open(); }

  // Each part comes only when it is needed.
  bool Drop(const std::string& part) override {
    Run("give " + (part == "pictureplate" ? "win_basrelief" : "get_" + part));
    const std::string carried = part == "hook" || part == "codewheel" ? part + "ext" : part;
    Run("drag inv_" + carried + " " + Target("use_" + part));
    return IsDone("use_" + part);
  }
};

TEST(ExtPanels, EachPartMayComeLastAndTheSameThingComesOfIt) {
  for (const Recipe& recipe : RECIPES) {
    std::vector<std::string> order = recipe.parts;
    std::string finished;
    for (std::size_t i = 0; i < order.size(); ++i) {
      std::ranges::rotate(order, order.begin() + 1);
      SCOPED_TRACE(testing::PrintToString(order));
      Bench bench(recipe.item);
      bench.ExpectToAssemble(order, finished);
      bench.Close();
      EXPECT_EQ(bench.Run("inventory"), "ok " + recipe.leaves);
    }
  }
}

TEST(ExtPanels, TheLedgerKeepsItsRollsAndGivesNothingBeforeThePageWasRead) {
  Bench bench("vintagecase");
  EXPECT_TRUE(bench.Drop("codewheel"));
  EXPECT_TRUE(bench.Drop("pictureplate"));
  const std::string head = "obj_vintagecase_roll_sculp", hand = "obj_vintagecase_roll_hand";
  for (int turn = 0; turn < 3; ++turn) {
    EXPECT_EQ(bench.driver.level().hints.Find("win_vintagecase_mmg")->use_place, head);
    bench.Run("click " + head);
  }
  bench.Run("click " + hand);
  bench.Run("hover 10 10");
  bench.ExpectTheSameAfterAReload();
  bench.Run("click " + hand);
  bench.Run("click obj_vintagecase_roll_scythe");
  ASSERT_TRUE(bench.IsDone("win_vintagecase_mmg"));
  bench.ExpectTheSameAfterAReload();

  bench.Close();
  EXPECT_EQ(bench.Run("inventory"), "ok vintagecase");
  bench.Open();
  bench.Run("click spr_vintagecase_riddle1");
  bench.Run("click spr_vintagecase_riddle1_big");
  EXPECT_EQ(bench.Run("inventory"), "ok vintagecase riddle1");
  bench.Close();
  EXPECT_EQ(bench.Run("inventory"), "ok riddle1 skullkey");
}

TEST(ExtPanels, AShutMusicBoxGivesThePendulumOnlyAfterTheWing) {
  Bench bench("musicbox");
  for (const char* part : {"musicdisc", "boxlever", "dancerfigurine"}) EXPECT_TRUE(bench.Drop(part));
  bench.ExpectTheSameAfterAReload();
  bench.Close();
  EXPECT_EQ(bench.Run("inventory"), "ok musicbox");
  bench.Open();
  bench.Run("click spr_musicbox_birdwing");
  EXPECT_EQ(bench.Run("inventory"), "ok musicbox birdwing");
  bench.Close();
  EXPECT_EQ(bench.Run("inventory"), "ok birdwing biolocationpendulum");
}

}  // namespace

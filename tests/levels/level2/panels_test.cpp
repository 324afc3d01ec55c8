// The composite items of chapter 2, in the orders and with the interruptions that a walkthrough does not have.
#include <algorithm>

#include "game/play/input_lock.h"
#include "levels/level2/level2.h"
#include "tests/levels/panel_bench.h"

namespace {

const Recipe RECIPES[] = {{"sealedbox", "boxkey filmreel", {"paperknife"}},
                          {"brokenstatuette", "angelstatuette", {"glue", "statuettepart33"}},
                          {"cane", "improvisedscoopnet", {"lace", "metalrim", "net", "staplegun"}},
                          {"dischargedphone", "flashlight", {"bandaid", "damagedpowerbank"}}};

Rows Supplies() {
  Rows rows = SuppliesFor(RECIPES);
  for (const char* item : {"folder", "hint", "codewheel", "kaylasphone"}) rows.push_back(Supply(item));
  return rows;
}

class Bench : public PanelBench {
 public:
  explicit Bench(const std::string& item) : PanelBench(Level2(), Supplies, item) { Open(); }

  // The number of clicks until the event is done or the hint names that object.
  int FollowHints(const std::string& event, const std::string& until = "-") {
    int clicks = 0;
    for (; clicks < 50 && !IsDone(event) && Target(event) != until; ++clicks) {
      driver.EndThought();
      const Vec at = driver.engine().scene.PositionIn(Target(event));
      Run("press " + std::to_string(at.x) + " " + std::to_string(at.y));
    }
    return clicks;
  }
};

TEST(Level2Panels, EveryOrderOfThePartsEndsInTheSameThing) {
  for (const Recipe& recipe : RECIPES) {
    std::vector<std::string> order = recipe.parts;
    std::string finished;
    do {
      if (recipe.item == "cane" && std::max(order[0], order[1]) != "metalrim") continue;
      SCOPED_TRACE(testing::PrintToString(order));
      Bench bench(recipe.item);
      bench.ExpectToAssemble(order, finished);
      bench.Close();
      EXPECT_EQ(bench.Run("inventory"), "ok " + recipe.leaves);
      EXPECT_EQ(bench.IsDone("get_powerbank"), recipe.item == "dischargedphone");
    } while (std::ranges::next_permutation(order).found);
  }
}

TEST(Level2Panels, NetAndStaplesWaitUntilTheRimIsTiedOn) {
  Bench bench("cane");
  EXPECT_TRUE(bench.Drop("metalrim"));
  EXPECT_FALSE(bench.Drop("net"));
  EXPECT_FALSE(bench.Drop("staplegun"));
}

// A part is often dragged right after a click on its place.
TEST(Level2Panels, AWrongClickHoldsNobodyUp) {
  for (const Recipe& recipe : RECIPES) {
    if (recipe.item == "brokenstatuette") continue;  // its glow is waited for
    Bench bench(recipe.item);
    bench.driver.Run("click " + bench.Target("use_" + recipe.parts.front()));
    EXPECT_FALSE(bench.driver.level().input_lock.IsLocked()) << recipe.item;
  }
}

TEST(Level2Panels, TheFolderYieldsItsBrushOnlyAfterCodeAndFirstPage) {
  Bench bench("folder");
  bench.Drop("codewheel");
  EXPECT_FALSE(bench.driver.CanPress("spr_folder_wheel_2"));
  bench.Drop("hint");
  // One too far, so that it has to go round.
  for (int i = 0; i < 3; ++i) bench.Run("click spr_folder_wheel_3");
  EXPECT_EQ(bench.FollowHints("win_code"), 3 + 2 + 2 + 2);
  bench.ExpectTheSameAfterAReload();

  bench.Close();
  EXPECT_FALSE(bench.IsDone("get_brush"));
  bench.Open();
  bench.Run("click spr_folder_document_1");
  bench.Run("read");
  bench.Run("click spr_folder_document_1_");
  bench.Run("click inv_folder");
  EXPECT_FALSE(bench.IsDone("get_brush")) << "closed over the open page";
  bench.Open();
  bench.Close();
  EXPECT_EQ(bench.Run("inventory"), "ok brush");
}

TEST(Level2Panels, ThePhoneKeepsItsLettersAndItsHintsLeadToTheResult) {
  const std::string search = "win_mysteriousphoto", result = "obj_kaylasphone_dlg_friends5";
  Bench bench("kaylasphone");
  EXPECT_EQ(bench.FollowHints("clk_kaylasphone"), 2);
  EXPECT_FALSE(bench.driver.CanPress("spr_kaylasphone_letter_t")) << "in a photograph that is not enlarged";
  EXPECT_EQ(bench.FollowHints(search, "obj_kaylasphone_previous"), 3) << "four photographs, one, its letter";

  bench.FollowHints(search, "spr_kaylasphone_letter_p");
  bench.Reload();
  bench.Close();
  bench.Open();
  EXPECT_EQ(bench.Run("get txt_kaylasphone_miniho_counter says"), "ok 4");

  bench.FollowHints(search, result);
  bench.Reload();
  EXPECT_FALSE(bench.IsDone(search));
  EXPECT_EQ(bench.Target(search), result);
  EXPECT_TRUE(bench.driver.CanPress(result));
}

}  // namespace

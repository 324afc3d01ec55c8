// The composite items, apart from the rooms that hand out their parts. A walkthrough puts the parts in in one
// order only.
#include <gmock/gmock.h>

#include <algorithm>

#include "game/content/rows.h"
#include "levels/level1/level1.h"
#include "tests/levels/panel_bench.h"

using testing::HasSubstr;

namespace {

struct Recipe {
  std::string item, result;
  std::vector<std::string> parts;
  std::string prefix = item;  // of the names of its places and its result
};

const Recipe COMPASS = {"basecompass", "selfmadecompass", {"arrowcompass", "piecebark", "waterinbottle"}};
const Recipe SPHERE = {"shatteredsphere", "jadesphere", {"partsphere33", "reisin"}};
const Recipe FIREWORK = {"fireworksrecipe",
                         "ancientfirework",
                         {"gunpowderfireworks", "wick", "winevessel"},
                         "deploy_inv_fireworksrecipe"};
const Recipe LANTERN = {"brokenlantern", "burninglantern", {"candle", "coloredglass", "flint"}};
const Recipe KITE = {"oldsnake", "kite", {"coilsnake", "needlewiththread", "scissors", "silkscarf"}};
const Recipe SKULL = {"strangeskull", "amuletfrommonsters", {"bell", "mysteriousamulet"}};
const Recipe RECIPES[] = {COMPASS, SPHERE, FIREWORK, LANTERN, KITE, SKULL};

std::vector<std::string> PiecesOf(const std::string& item) {
  if (item == "bell") return {"bell13", "bell23", "bell33"};
  if (item == "partsphere33") return {"partsphere13", "partsphere23", "partsphere33"};
  return {item};
}

std::string EventOf(const std::string& part) { return part == "flint" ? "use_flint3" : "use_" + part; }

Rows Supplies() {
  Rows rows;
  const auto supply = [&](const std::string& item) {
    for (const std::string& piece : PiecesOf(item)) {
      const std::string adds = PiecesOf(item).size() > 1 ? item : "";
      rows.push_back(Supply(piece, adds));
    }
  };
  for (const Recipe& recipe : RECIPES) {
    supply(recipe.item);
    std::ranges::for_each(recipe.parts, supply);
  }
  return rows;
}

class Bench : public PanelBench {
 public:
  explicit Bench(const Recipe& recipe) : PanelBench(Level1(), Supplies, recipe.item), recipe_(recipe) {}

  void Give(const std::string& item) {
    for (const std::string& piece : PiecesOf(item)) Run("give get_" + piece);
  }

  bool Drop(const std::string& part) override {
    Run("drag inv_" + part + " obj_" + recipe_.prefix + "_" + EventOf(part));
    return IsDone(EventOf(part));
  }

 private:
  const Recipe& recipe_;
};

bool IsPossible(const std::vector<std::string>& order) {
  const auto at = [&](const char* part) { return std::ranges::find(order, part); };
  return at("silkscarf") <= at("scissors") && at("flint") >= order.end() - 1;
}

TEST(Level1Panels, EveryOrderOfThePartsEndsInTheSameThing) {
  for (const Recipe& recipe : RECIPES) {
    std::vector<std::string> order = recipe.parts;
    std::string finished;
    bool by_closing = false;
    do {
      if (!IsPossible(order)) continue;
      SCOPED_TRACE(testing::PrintToString(order));
      Bench bench(recipe);
      for (const std::string& part : order) bench.Give(part);
      bench.Open();
      if (recipe.item == COMPASS.item) bench.Run("click obj_basecompass_clk_waterinbottle");
      for (const std::string& part : order) {
        if (part == order.back()) bench.ExpectTheSameAfterAReload();
        EXPECT_TRUE(bench.Drop(part)) << part;
      }
      if (finished.empty()) {
        finished = bench.Looks();
        bench.ExpectTheSameAfterAReload();
      }
      EXPECT_EQ(bench.Looks(), finished);

      by_closing = !by_closing;
      bench.Run(by_closing ? "click spr_int_deploy_inv_close"
                           : "click spr_" + recipe.prefix + "_" + recipe.result);
      EXPECT_THAT(bench.Run("inventory"),
                  AllOf(HasSubstr(recipe.result), testing::Not(HasSubstr(recipe.item))));
    } while (std::ranges::next_permutation(order).found);
  }
}

TEST(Level1Panels, WhatComesTooEarlyStaysInTheBar) {
  const struct {
    const Recipe& recipe;
    std::string part, events;
  } cases[] = {{COMPASS, "waterinbottle", "get_waterinbottle"},
               {SPHERE, "partsphere33", "get_partsphere13 get_partsphere33"},
               {LANTERN, "flint", "get_flint get_candle use_candle"},
               {KITE, "scissors", "get_scissors"},
               {SKULL, "bell", "get_bell23 get_bell33"}};
  for (const auto& [recipe, part, events] : cases) {
    Bench bench(recipe);
    bench.Run("give " + events);
    bench.Open();
    EXPECT_FALSE(bench.Drop(part)) << part;
    EXPECT_THAT(bench.Run("inventory"), HasSubstr(part));
  }
}

}  // namespace

// A chapter's composite item, apart from the rooms that hand out its parts.
#pragma once

#include <gmock/gmock.h>

#include "game/content/planned_module.h"
#include "game/content/rows.h"
#include "game/help/hints.h"
#include "game/player/progress.h"
#include "tests/driver.h"

struct Recipe {
  std::string item;
  std::string leaves;  // what is in the bar when its panel has been closed over the finished thing
  std::vector<std::string> parts;
};

// Lets `give` hand out the item, or a piece of the one that it `adds` to.
inline Get Supply(const std::string& item, const std::string& adds = "") {
  return {.item = item, .needs = Never(), .adds = adds, .by_itself = true};
}

template <class Recipes>
Rows SuppliesFor(const Recipes& recipes) {
  Rows rows;
  for (const Recipe& recipe : recipes) {
    rows.push_back(Supply(recipe.item));
    for (const std::string& part : recipe.parts) rows.push_back(Supply(part));
  }
  return rows;
}

class PanelBench {
 public:
  // `supplies` stands in for the first room, and has a Get row for all that `give` is to hand out.
  PanelBench(LevelPlan plan, Rows (*supplies)(), std::string item)
      : level_(plan.name), item_(std::move(item)) {
    plan.modules = {Plan(plan.start_room, supplies)};
    driver.levels.push_back(plan);
    Run("start " + level_);
    Run("give get_" + item_);
  }

  virtual ~PanelBench() = default;

  std::string Run(const std::string& command) {
    const std::string answer = driver.Run(command);
    EXPECT_THAT(answer, testing::StartsWith("ok")) << command;
    EXPECT_EQ(driver.Run("settle"), "ok");
    return answer;
  }

  bool IsDone(const std::string& event) { return driver.level().progress.IsEventDone(event); }
  void Open() { Run("click inv_" + item_); }
  void Close() { Run("click spr_int_deploy_inv_close"); }
  void Reload() { Run("switch " + level_), Open(); }

  // What the hint points at for the event.
  std::string Target(const std::string& event) { return driver.level().hints.Find(event)->use_place; }

  // From the bar, into which it comes only now. Whether it went in.
  virtual bool Drop(const std::string& part) {
    Run("give get_" + part);
    Run("drag inv_" + part + " " + Target("use_" + part));
    return IsDone("use_" + part);
  }

  // All of the panel that shows, as it lies.
  std::string Looks() {
    Run("wait 0.5");  // what lasts is blended in
    std::ostringstream looks;
    Scene& scene = driver.engine().scene;
    for (const Placed& placed : scene.Layout()) {
      const Object& object = *placed.object;
      if (!scene.IsBelow(object.name, "deploy_inv_" + item_)) continue;
      if (object.picture.empty() || placed.alp < 0.01) continue;
      looks << object.picture << ' ' << object.x << ' ' << object.y << ' ' << object.ang << '\n';
    }
    return looks.str();
  }

  void ExpectTheSameAfterAReload() {
    const std::string looks = Looks(), items = Run("inventory");
    Reload();
    EXPECT_EQ(Looks(), looks);
    EXPECT_EQ(Run("inventory"), items);
  }

  // Each part goes in, and outlasts a reload. The first order tells how it looks when `finished`, for all later ones.
  void ExpectToAssemble(const std::vector<std::string>& order, std::string& finished) {
    for (const std::string& part : order) {
      EXPECT_TRUE(Drop(part)) << part;
      ExpectTheSameAfterAReload();
    }
    if (finished.empty()) finished = Looks();
    EXPECT_EQ(Looks(), finished);
  }

  Driver driver;

 private:
  const std::string level_, item_;
};

// A chapter's composite item, apart from the rooms that hand out its parts.
#pragma once

#include <gmock/gmock.h>

#include "game/content/planned_module.h"
#include "game/player/progress.h"
#include "tests/driver.h"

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

  Driver driver;

 private:
  const std::string level_, item_;
};

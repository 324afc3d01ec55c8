// A hidden-object scene as a table: what is looked for, where the player returns to, and what is won.
//
//   task "moth" of scene "attic": text tsk_attic_moth, object spr_attic_moth
//   task "candle" with a count of 3: objects spr_attic_candle1 to spr_attic_candle3
#pragma once

#include <string>
#include <vector>

#include "game/content/steps.h"
#include "game/level_plan.h"
#include "game/places/module.h"

struct Task {
  std::string name;
  int count = 1;
};

struct ScenePlan {
  std::string name;    // "attic"
  std::string room;    // where its gate is and where the player returns to: "kitchen"
  std::string reward;  // the item that is won: "lantern"
  std::vector<Task> tasks;
  Steps room_after = {};  // more that changes in the room when the scene is won
};

class PlannedScene : public Module {
 public:
  PlannedScene(Level& level, const ScenePlan& plan);

  void Init() override;
  void PreOpen() override;
  void Open() override;
  void PreClose() override;
  void HoComplete() override;

 private:
  std::vector<std::string> Objects(const Task& task) const;
  const ScenePlan& plan_;
};

ModulePlan MakeScene(const ScenePlan& plan);

// The game as long as the program runs: the levels that there are, and the one that is played.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/framework/level_plan.h"

class Engine;
class Level;

class Game {
 public:
  Game(Engine& engine, std::vector<LevelPlan> levels);
  ~Game();
  Game(const Game&) = delete;

  Engine& engine;

  // At launch without a level: the menu.
  void Start(const std::string& level = "", const std::string& param = "");
  // Leaves the running level when the present callback has returned, and starts the other. What the player has
  // changed is kept without being written to the disk.
  void LevelSwitch(const std::string& level, const std::string& param = "");

  Level& level() { return *level_; }
  const std::vector<LevelPlan>& levels() const { return levels_; }

  int CursorNumber(const std::string& name) const;

 private:
  const LevelPlan* FindPlan(const std::string& level) const;

  std::vector<LevelPlan> levels_;
  std::unique_ptr<Level> level_;
};

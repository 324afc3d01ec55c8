// The game as long as the program runs: the levels that there are, and the one that is played.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/messages.h"
#include "game/level_plan.h"

class Engine;
class Level;
class Tools;

// What a function key of the developers jumps to: a level, played up to an event.
struct CheatKey {
  std::string level;
  std::string startroom = {};  // if not where the level starts
  std::string prg_elem = {};   // the first event that is not done; none for a level that begins anew
};

class Game {
 public:
  Game(Engine& engine, std::vector<LevelPlan> levels);
  ~Game();
  Game(const Game&) = delete;

  Engine& engine;

  // At launch without a level: the menu. Throws a runtime_error for a level that there is not.
  void Start(const std::string& level = "", const std::string& param = "");
  // Leaves the running level when the present callback has returned, and starts the other. What the player
  // has changed is kept without being written to the disk.
  void LevelSwitch(const std::string& level, const std::string& param = "");
  // The parameter that brings the player back to the menu because the saved game cannot be read.
  static constexpr const char* DAMAGED = "damaged";

  Level& level() { return *level_; }
  // The developers' tools of the level; null in the game that players have.
  Tools* tools() const { return tools_.get(); }
  const std::vector<LevelPlan>& levels() const { return levels_; }
  const LevelPlan* FindPlan(const std::string& level) const;

  // Makes the developers' tools anew, where there are any.
  void CheaterReset();

  // The collector's and the survey edition have rooms for what was collected.
  bool HasBonusRooms() const;

  // The player watches: no frame may wait for a picture.
  bool has_window = false;

  // By the number of the function key.
  std::map<int, CheatKey> cheat_keys;
  // By the number as the level's parameter; null for any other parameter.
  const CheatKey* FindCheatKey(const std::string& param) const;

 private:
  void SubscribeEvents();
  void KeyDown(const std::string& key);
  void TellOfFailedSave();

  bool has_told_of_save_ = false;

  std::vector<LevelPlan> levels_;
  std::unique_ptr<Level> level_;
  std::unique_ptr<Tools> tools_;
  Subscriptions subscriptions_;  // of what the machine tells; the parts of a level have their own
};

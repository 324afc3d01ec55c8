// The 25 awards that a player earns once and keeps through new games: for scenes and mini-games won without
// help or in little time, for finds that follow each other quickly, for collectibles, and for the best ends.
// They are given where there is a room to see them in; elsewhere only the counters go on.
//
// A place, "ho_attic" or "zz_fountain", and a game, "shrine", have a stopwatch each. It stands still while
// the player is somewhere else and goes on from there after a restart. Replays count for nothing.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/value.h"

class Level;

struct Achievement {
  std::string name;     // texts str_achievements_name_NAME and str_achievements_description_NAME
  std::string counter;  // what is counted for it; empty for one that a single event earns
  int threshold;
  int position;  // in the achievements room
};

class Achievements {
 public:
  explicit Achievements(Level& level) : level_(level) {}

  // What a new player has.
  static Value NewRecord();
  // Null when no achievement has that place in the room.
  static const Achievement* AtPosition(int position);
  bool IsHeld(const std::string& name) const;

  // Shows a new one to the player. It is held already, so that it is not lost when the player leaves before.
  std::function<void(const std::string& name, bool is_new)> on_given;

  // --- Searches: the panel opens and closes, something was found, everything was found.
  void PassingHoStart(const std::string& place);
  void PassingHoStop(const std::string& place);
  void PassingHoCheck(const std::string& place);
  void PassingHoWin(const std::string& place);

  // --- Mini-games and puzzles in rooms, by the bare name.
  void PassingMgStart(const std::string& game);
  void PassingMgStop(const std::string& game);
  void PassingMgWin(const std::string& name);

  // What the stopwatches say goes into the saved state.
  void KeepTimes();

  // A replayed scene or mini-game was won.
  void PassingSecretWin(const std::string& place);
  // A chapter came to its end: "red" is the best, beside "blue" and "black".
  void PassingBestEnd(const std::string& end, int chapter);
  // "get_collect" and so on: one more, and what is earned by it.
  void Count(const std::string& counter);
  // One that is held stays as it is.
  void GiveAchiev(const std::string& name);
  // Remembers which game modes this story was played in.
  void CountHardMode(int mode);

 private:
  // The entry of a win that counts now; none when it has counted already in this story.
  std::optional<Value> TakeWin(const std::string& name);

  void StartWatch(const std::string& name);
  void StopWatch(const std::string& name);
  void KeepTime(const std::string& name);
  std::optional<double> Seconds(const std::string& name) const;  // none without a watch

  Level& level_;
  std::map<std::string, std::vector<double>> finds_;  // by place: when, by the clock that never rests
};

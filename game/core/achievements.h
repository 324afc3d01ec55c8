// What the player is honoured for.
#pragma once

#include <string>

class Level;

class Achievements {
 public:
  explicit Achievements(Level&) {}

  // The watches of scenes and mini-games, and what counts towards an award. Nothing is counted yet.
  void PassingHoStart(const std::string& /*place*/) {}
  void PassingHoStop(const std::string& /*place*/) {}
  void PassingHoCheck(const std::string& /*place*/) {}
  void PassingMgStart(const std::string& /*game*/) {}
  void PassingMgStop(const std::string& /*game*/) {}
  void PassingHoWin() {}
  void PassingMgWin() {}
};

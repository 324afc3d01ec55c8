// Visits to the rooms where awards and collectibles can be looked at, and to the credits, from within a
// story. The interface steps aside meanwhile, and the visit leaves no trace in where the player is: after a look at the
// awards or the credits he is back in his close-up, too.
#pragma once

#include <string>

class Level;

class BonusRooms {
 public:
  explicit BonusRooms(Level& level) : level_(level) {}

  // "rm_achievements"; nothing happens where the room is not there.
  void EnterBonusRm(const std::string& room);
  // The same at the player's wish; false while the story cannot be left.
  bool Visit(const std::string& room);
  // Called by the room when it closes.
  void ExitBonusRm();

 private:
  void ShowHud(bool shown);

  Level& level_;
};

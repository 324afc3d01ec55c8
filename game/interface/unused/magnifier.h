// A magnifier: a lens that the player drags over a room, where it shows what the eye cannot see. A sign on
// which it rests comes to light. No chapter of this game has one; a level that wants it adds the widget and
// tells it in which rooms there is something to find.
//
//   rm_cellar_loupe         all that only the lens shows, beside the room in its scene data
//   anm_cellar_rune_1       a sign in it, which plays while the lens rests there; event clk_cellar_point_1
#pragma once

#include <map>
#include <string>

#include "game/interface/widget.h"

class Magnifier : public Widget {
 public:
  static constexpr const char* NAME = "int_loupe";
  explicit Magnifier(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  // The room, "cellar", and how many signs it has; `found` runs when the last of them has come to light.
  void AddRoom(const std::string& room, int signs, Action found);

 private:
  struct Search {
    int signs;
    Action found;
  };
  void Take();
  void Move();
  void Drop();
  void Discover(const std::string& room, int sign);
  bool IsFound(const std::string& room, int sign) const;

  std::map<std::string, Search> searches_;
  std::string room_;  // over which the lens is, if there is anything to find
};

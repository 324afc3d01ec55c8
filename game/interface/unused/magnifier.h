// A magnifier: a lens that the player drags over a room, where it shows what the eye cannot see. A sign on
// which it rests comes to light. No chapter of this game has one; a level that wants it adds the widget and
// tells it in which rooms there is something to find.
//
//   rm_cellar_loupe         all that only the lens shows, beside the room in its scene data
//   anm_cellar_rune_1       a sign in it, which plays while the lens rests there; event clk_cellar_point_1
//   vid_cellar_loupe        the event that ends the search
//   inv_wondermagnifier     if the player has it, it is the lens, and out of the bar meanwhile
//
// Where there are several signs, the item stays in the bar, and what the lens shows stays on the screen after the last
// of them, until Hide.
#pragma once

#include <map>
#include <string>

#include "game/interface/widget.h"

class Magnifier : public Widget {
 public:
  static constexpr const char* NAME = "int_loupe";
  explicit Magnifier(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  // The signs that were found earlier.
  void Load() override;

  struct Search {
    int signs = 0;
    // Once the last of them has come to light; after a reload again, if it has not ended the search.
    Action found = {};
  };
  // The room is called "cellar".
  void AddRoom(const std::string& room, Search search) { searches_[room] = std::move(search); }
  void Hide() override;

 private:
  void Take();
  void Move();
  void Drop();
  // A sign that the lens has left too soon.
  void Darken(const std::string& rune);
  void Discover(const std::string& room, int sign);
  void EndSearch(const std::string& room);
  bool IsFound(const std::string& room, int sign) const;
  bool HasSeveral() { return searches_[room_].signs > 1; }

  std::map<std::string, Search> searches_;
  std::string room_;  // over which the lens is; none in a scene or a mini-game
  bool is_item_ = false, stays_ = false;
};

// What lies about in the rooms beside the story: the pieces of the picture puzzle, the collect items, and
// morphing items, which turn into something else and back. Each is taken once and for good: it stays taken
// through new games. Where there are no rooms to see them in, they are not there at all.
//
// To have one, a room needs a row in the level's progress and a picture in its scene data; the rest follows:
//
//   {"get_collect2_obj_7", "rm_cellar"}            spr_cellar_collect2_item7
//   {"get_collect_item_1_3", "rm_cellar"}          spr_cellar_collect_item: chapter 1, its third
//   {"get_collect_morph_item_1_3", "rm_cellar"}    obj_cellar_morph, and in it obj_cellar_collect_morph_item
//                                                  with spr_cellar_collect_morph_item, and what it turns
//                                                  into, obj_cellar_replace_morph_item
#pragma once

#include <optional>
#include <string>

#include "engine/value.h"

class Level;

class Collectibles {
 public:
  explicit Collectibles(Level& level) : level_(level) {}

  // Completes the records of a new player.
  static void AddRecords(Value& state);

  // The player's progress is there: what was taken before is taken out of the rooms, the rest can be clicked.
  void Load();
  // By its event, in whichever story or revisit it was taken.
  bool IsTaken(const std::string& event) const;

 private:
  struct Thing;
  static std::optional<Thing> ThingOf(const std::string& event, const std::string& room);
  void Add(const Thing& thing);
  bool IsTaken(const Thing& thing) const;
  void Take(const Thing& thing);
  void Remember(const Thing& thing);
  void Morph(const std::string& room);

  Level& level_;
};

// What a player has collected beside the story: the pieces of the picture puzzle, the collect items, and morphing
// items, which turn into something else and back. Each is taken once and for good: it stays taken through new games.
// Where there are no rooms to see them in, there are none.
//
// Their events tell what they are: "get_collect2_obj_7" is the seventh piece, "get_collect_item_1_3" the third collect
// item of chapter 1, "get_collect_morph_item_1_3" its third morphing item.
#pragma once

#include <optional>
#include <string>

#include "engine/value.h"

class Level;

struct Collectible {
  enum class Kind { PIECE, ITEM, MORPH };
  Kind kind;
  std::string event;
  std::string number;  // "7", or "1_3"

  // None for any other event.
  static std::optional<Collectible> Of(const std::string& event);
};

class Collectibles {
 public:
  static constexpr int PIECES = 24, ITEMS = 12;

  explicit Collectibles(Level& level) : level_(level) {}

  // Completes the records of a new player.
  static void AddRecords(Value& state);

  // In whichever story or revisit it was taken.
  bool IsTaken(const std::string& event) const;
  // Nothing happens to one that was taken before.
  void Add(const Collectible& thing);
  // How many the player has.
  int Count(Collectible::Kind kind) const;

 private:
  Level& level_;
};

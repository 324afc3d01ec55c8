// The rules of the clockwork churchyard. The angel steps from point to point, and every step moves the two skulls
// and swings the red flame. The blue ball moves the grille from before the crypt; the red one puts the flame out.
#pragma once

#include <vector>

#include "engine/value.h"

namespace level2 {

// Both count from 1, from the top left.
struct Point {
  int line, column;
  friend bool operator==(const Point&, const Point&) = default;
};

struct Board {
  static constexpr int LINES = 5, COLUMNS = 6;
  static constexpr Point CRYPT{1, 3}, TRAP{4, 5};
  enum Ball { LYING, CARRIED, PLACED, SPENT };  // the red one is spent at once

  Point angel{5, 4};
  int green = 0;  // the skulls' phase, from 0 to 3
  Ball blue = LYING, red = LYING;
  bool flame_on_trap = true;  // otherwise it stands at the end of the middle line

  // Up, left, right, down; none in a dead end.
  std::vector<Point> Offers() const;
  Board After(Point step) const;
  // The flame has come down on her.
  bool IsTrapped() const { return angel == TRAP && red != SPENT; }

 private:
  bool IsOpen(Point point) const;
};

Value Saved(const Board& board);
Board Restored(const Value& state);

}  // namespace level2

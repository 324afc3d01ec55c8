// The moving parts of the medicine cabinet. A tall case slides sideways and covers one of three columns; in each
// column a small case slides up and down, and two of them trip a door below them whenever they rise.
#pragma once

#include <array>
#include <compare>

#include "game/content/seek.h"

namespace level1 {

struct Cabinet {
  enum Column { LEFT, CENTRE, RIGHT };

  int covered = CENTRE;
  std::array<bool, 3> up = {false, true, true};
  std::array<bool, 3> door_open = {};  // the left column has none

  bool Shows(Column column) const { return covered != column; }
  bool ShowsTop(Column column) const { return Shows(column) && !up[column]; }
  bool ShowsBehindDoor(Column column) const { return Shows(column) && up[column] && door_open[column]; }
  auto operator<=>(const Cabinet&) const = default;
};

// The arrows move it. It stands above the search, which it puts back to its beginning at each start of the level.
Row CabinetArrows();

Condition CabinetIs(std::function<bool(const Cabinet&)> test);

// The arrows, each for as long as the shortest way to a cabinet that is `wanted` begins with it.
std::vector<Seek::Clue> WayTo(std::function<bool(Level&, const Cabinet&)> wanted);

}  // namespace level1

// Pictures on a page: in rows across it, none of them cut.
#pragma once

#include <vector>

#include "engine/geometry.h"

struct PictureRows {
  std::vector<Rect> places;  // from the top left corner of the room on
  double height = 0;         // of all rows
};

// Of all ways to put the pictures into rows, in their order, the one in which the smallest shows largest. `gap` lies
// between them, and `below` under each row.
PictureRows ArrangeInRows(const std::vector<Vec>& sizes, Vec room, double gap, double below);

#include "game/interface/views/picture_rows.h"

#include <algorithm>

namespace {

// Bit i of `breaks` begins a new row after picture i.
PictureRows Arrange(const std::vector<Vec>& sizes, unsigned breaks, Vec room, double gap, double below) {
  struct Row {
    std::size_t first, end;
    double height;  // across the whole room
  };
  std::vector<Row> rows;
  double heights = 0;
  for (std::size_t first = 0, i = 0; i < sizes.size(); ++i) {
    if (i + 1 < sizes.size() && !(breaks >> i & 1)) continue;
    double width = 0;  // of pictures one unit high
    for (std::size_t k = first; k <= i; ++k) width += sizes[k].x / sizes[k].y;
    rows.push_back({first, i + 1, (room.x - gap * double(i - first)) / width});
    heights += rows.back().height;
    first = i + 1;
  }
  const double between = gap * double(rows.size() - 1) + below * double(rows.size());
  const double scale = std::min(1.0, (room.y - between) / heights);

  PictureRows arranged;
  for (const Row& row : rows) {
    const double height = row.height * scale;
    double width = gap * double(row.end - row.first - 1);
    for (std::size_t i = row.first; i < row.end; ++i) width += height * sizes[i].x / sizes[i].y;
    double x = (room.x - width) / 2;
    for (std::size_t i = row.first; i < row.end; ++i) {
      arranged.places.push_back({x, arranged.height, height * sizes[i].x / sizes[i].y, height});
      x += arranged.places.back().w + gap;
    }
    arranged.height += height + below + gap;
  }
  arranged.height -= gap;
  return arranged;
}

double SmallestArea(const PictureRows& rows) {
  const auto area = [](const Rect& place) { return place.w * place.h; };
  return area(std::ranges::min(rows.places, {}, area));
}

}  // namespace

PictureRows ArrangeInRows(const std::vector<Vec>& sizes, Vec room, double gap, double below) {
  if (sizes.empty()) return {};
  PictureRows best;
  for (unsigned breaks = 0; breaks < 1u << (sizes.size() - 1); ++breaks) {
    PictureRows rows = Arrange(sizes, breaks, room, gap, below);
    if (best.places.empty() || SmallestArea(rows) > SmallestArea(best)) best = std::move(rows);
  }
  return best;
}

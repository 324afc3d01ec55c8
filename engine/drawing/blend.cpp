#include "engine/drawing/blend.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>

#include "engine/drawing/wide.h"

namespace {

using Bytes = std::uint8_t __attribute__((vector_size(16)));
using Words = std::uint16_t __attribute__((vector_size(16)));  // two pixels with room to calculate

// Places in the picture count in parts of a pixel.
constexpr int PLACE_BITS = 32;
constexpr double ONE_PIXEL = double(1LL << PLACE_BITS);

struct Source {
  const std::uint8_t* pixels;
  int width, height;
  std::ptrdiff_t stride;
  std::uint16_t alp;  // 0 to 255
  bool additive;
  bool goes_on;  // beyond its edges, which else are soft

  std::uint32_t At(int x, int y) const {
    if (goes_on) {
      x = std::clamp(x, 0, width - 1);
      y = std::clamp(y, 0, height - 1);
    }
    if (x < 0 || y < 0 || x >= width || y >= height) return 0;
    std::uint32_t pixel;
    std::memcpy(&pixel, pixels + y * stride + 4 * std::ptrdiff_t(x), 4);
    return pixel;
  }
};

// As most pictures of things are painted. Then nothing is seen of their edges.
bool IsClearAround(const Source& source) {
  for (int x = 0; x < source.width; ++x) {
    if (source.At(x, 0) || source.At(x, source.height - 1)) return false;
  }
  for (int y = 0; y < source.height; ++y) {
    if (source.At(0, y) || source.At(source.width - 1, y)) return false;
  }
  return true;
}

// A row of the target: the place of its first pixel in the picture, and the way to the next one.
struct Row {
  std::uint8_t* out;
  int count;
  std::int64_t x, y, step_x, step_y;

  void Skip(int pixels) {
    out += 4 * pixels;
    count -= pixels;
    x += pixels * step_x;
    y += pixels * step_y;
  }
};

__attribute__((always_inline)) inline Words Widen(std::uint64_t two_pixels) {
  using Twice = std::uint64_t __attribute__((vector_size(16)));
  return (Words)__builtin_shufflevector((Bytes)Twice{two_pixels}, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20,
                                        5, 21, 6, 22, 7, 23);
}

__attribute__((always_inline)) inline std::uint64_t Narrow(Words two_pixels) {
  using HalfOfBytes = std::uint8_t __attribute__((vector_size(8)));
  const Words most = Words{} + 255;
  return std::uint64_t(__builtin_convertvector(two_pixels > most ? most : two_pixels, HalfOfBytes));
}

__attribute__((always_inline)) inline Words Over255(Words product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}

// From one to the other, `part` of 256.
__attribute__((always_inline)) inline Words Between(Words one, Words other, Words part) {
  return ((one << 8) + (other - one) * part + 128) >> 8;
}

// What a place in the picture lies between: two neighbours, and the two below them.
struct Square {
  std::uint64_t above, below;
  std::uint16_t part_x, part_y;  // how far it is from the first, of 256

  bool IsEmpty() const { return (above | below) == 0; }
  __attribute__((always_inline)) Words Columns() const {
    return Between(Widen(above), Widen(below), Words{} + part_y);
  }
};

std::uint16_t PartOf(std::int64_t place) { return place >> (PLACE_BITS - 8) & 255; }

// Two pixels of the target, and the places where they lie in the picture.
__attribute__((always_inline)) inline std::uint64_t BlendTwo(const Source& source, std::uint64_t before,
                                                             const Square& a, const Square& b) {
  const Words first = a.Columns(), second = b.Columns();
  const Words left = __builtin_shufflevector(first, second, 0, 1, 2, 3, 8, 9, 10, 11);
  const Words right = __builtin_shufflevector(first, second, 4, 5, 6, 7, 12, 13, 14, 15);
  const Words part =
      __builtin_shufflevector(Words{} + a.part_x, Words{} + b.part_x, 0, 1, 2, 3, 8, 9, 10, 11);
  Words pixels = Between(left, right, part);
  if (source.alp < 255) pixels = Over255(pixels * source.alp);
  Words below = Widen(before);
  if (!source.additive)
    below = Over255(below * (255 - __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7)));
  return Narrow(pixels + below);
}

// At the edges of the picture, one by one.
void BlendEdge(const Source& source, Row row) {
  for (; row.count > 0; row.Skip(1)) {
    const int left = int(row.x >> PLACE_BITS), top = int(row.y >> PLACE_BITS);
    const Square square{source.At(left, top) | std::uint64_t(source.At(left + 1, top)) << 32,
                        source.At(left, top + 1) | std::uint64_t(source.At(left + 1, top + 1)) << 32,
                        PartOf(row.x), PartOf(row.y)};
    if (square.IsEmpty()) continue;
    std::uint32_t pixel;
    std::memcpy(&pixel, row.out, 4);
    pixel = std::uint32_t(BlendTwo(source, pixel, square, {}));
    std::memcpy(row.out, &pixel, 4);
  }
}

// Where each place has all four neighbours.
FOR_WIDE_PROCESSORS
void BlendInside(const Source& source, Row row) {
  const auto square_at = [&](std::int64_t x, std::int64_t y) {
    const std::uint8_t* from = source.pixels + (y >> PLACE_BITS) * source.stride + 4 * (x >> PLACE_BITS);
    Square square{0, 0, PartOf(x), PartOf(y)};
    std::memcpy(&square.above, from, 8);
    std::memcpy(&square.below, from + source.stride, 8);
    return square;
  };
  for (; row.count > 1; row.Skip(2)) {
    const Square a = square_at(row.x, row.y), b = square_at(row.x + row.step_x, row.y + row.step_y);
    if (a.IsEmpty() && b.IsEmpty()) continue;
    std::uint64_t pixels;
    std::memcpy(&pixels, row.out, 8);
    pixels = BlendTwo(source, pixels, a, b);
    std::memcpy(row.out, &pixels, 8);
  }
  BlendEdge(source, row);
}

// Pixels of a row; `last` is just outside.
struct Span {
  int first, last;
};

// Those whose place is at least `from` and less than `to`.
Span Within(std::int64_t place, std::int64_t step, std::int64_t from, std::int64_t to, Span span) {
  if (step == 0) return place >= from && place < to ? span : Span{0, 0};
  if (step < 0) {
    place = from + to - 1 - place;
    step = -step;
  }
  const auto pixels = [&](std::int64_t way) { return way <= 0 ? 0 : (way + step - 1) / step; };
  const int first = int(std::max<std::int64_t>(span.first, pixels(from - place)));
  return {first, std::max(first, int(std::min<std::int64_t>(span.last, pixels(to - place))))};
}

}  // namespace

void Blend(const Patch& patch, const Box& box, cairo_surface_t* target) {
  const Picture& picture = *patch.picture;
  const Box part = Common(patch.box, box);
  const Source source{cairo_image_surface_get_data(picture.surface()),
                      picture.width(),
                      picture.height(),
                      cairo_image_surface_get_stride(picture.surface()),
                      std::uint16_t(std::lround(255 * patch.alp)),
                      patch.additive,
                      picture.is_opaque() && patch.at.xy == 0 && patch.at.yx == 0};
  const Transform to_picture = patch.at.Inverse();
  const auto places = [](double pixels) { return std::int64_t(std::llround(pixels * ONE_PIXEL)); };
  // Pixels are meant by their middles. Counted from the target's corner, so that a part looks as in the whole.
  const Vec corner = to_picture({0.5, 0.5}) - Vec{0.5, 0.5};
  const std::int64_t step_x = places(to_picture.xx), step_y = places(to_picture.yx);
  const std::int64_t down_x = places(to_picture.xy), down_y = places(to_picture.yy);
  const std::int64_t corner_x = places(corner.x) + part.x0 * step_x,
                     corner_y = places(corner.y) + part.x0 * step_y;
  const std::int64_t pixel = places(1), width = places(source.width), height = places(source.height);
  const std::int64_t edge = IsClearAround(source) ? 0 : pixel;
  cairo_surface_flush(target);
  for (int y = part.y0; y < part.y1; ++y) {
    const Row row{cairo_image_surface_get_data(target) +
                      y * std::ptrdiff_t(cairo_image_surface_get_stride(target)) + 4 * part.x0,
                  part.x1 - part.x0,
                  corner_x + y * down_x,
                  corner_y + y * down_y,
                  step_x,
                  step_y};
    Span seen{0, row.count};
    if (!source.goes_on) {
      seen = Within(row.x, step_x, -edge, width - pixel + edge, seen);
      seen = Within(row.y, step_y, -edge, height - pixel + edge, seen);
    }
    const auto is_inside = [&](int i) {
      const std::int64_t x = row.x + i * step_x, y = row.y + i * step_y;
      return x >= 0 && x < width - pixel && y >= 0 && y < height - pixel;
    };
    Span inside = seen;
    while (inside.first < inside.last && !is_inside(inside.first)) ++inside.first;
    while (inside.first < inside.last && !is_inside(inside.last - 1)) --inside.last;
    const auto part_of_row = [&](int first, int last) {
      Row pixels = row;
      pixels.Skip(first);
      pixels.count = last - first;
      return pixels;
    };
    BlendEdge(source, part_of_row(seen.first, inside.first));
    BlendInside(source, part_of_row(inside.first, inside.last));
    BlendEdge(source, part_of_row(inside.last, seen.last));
  }
  cairo_surface_mark_dirty(target);
}

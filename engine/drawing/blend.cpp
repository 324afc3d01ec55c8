#include "engine/drawing/blend.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>

#include "engine/drawing/wide.h"

namespace {

using Bytes = std::uint8_t __attribute__((vector_size(4)));
using TwoBytes = std::uint8_t __attribute__((vector_size(8)));
using Words = std::uint16_t __attribute__((vector_size(8)));  // a pixel with room to calculate
using TwoWords = std::uint16_t __attribute__((vector_size(16)));

// Places in the picture count in parts of a pixel.
constexpr int PLACE_BITS = 32;
constexpr double ONE_PIXEL = double(1LL << PLACE_BITS);

struct Source {
  const std::uint8_t* pixels;
  int width, height;
  std::ptrdiff_t stride;
  std::uint16_t alp;  // 0 to 255
  bool additive;

  // Nothing lies beyond the edges, which makes them soft.
  std::uint32_t At(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= height) return 0;
    std::uint32_t pixel;
    std::memcpy(&pixel, pixels + y * stride + 4 * std::ptrdiff_t(x), 4);
    return pixel;
  }
};

__attribute__((always_inline)) inline Words Over255(Words product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}

// The row of the target from `out` on; the place of its first pixel in the picture, and the way to the next one.
FOR_WIDE_PROCESSORS
void BlendRow(const Source& source, std::uint8_t* out, int count, std::int64_t x, std::int64_t y,
              std::int64_t step_x, std::int64_t step_y) {
  const Words alp = Words{} + source.alp;
  for (; count > 0; --count, out += 4, x += step_x, y += step_y) {
    const int left = int(x >> PLACE_BITS), top = int(y >> PLACE_BITS);
    std::uint64_t above, below;  // two neighbours each
    if (unsigned(left) < unsigned(source.width - 1) && unsigned(top) < unsigned(source.height - 1)) {
      const std::uint8_t* from = source.pixels + top * source.stride + 4 * std::ptrdiff_t(left);
      std::memcpy(&above, from, 8);
      std::memcpy(&below, from + source.stride, 8);
    } else {
      above = source.At(left, top) | std::uint64_t(source.At(left + 1, top)) << 32;
      below = source.At(left, top + 1) | std::uint64_t(source.At(left + 1, top + 1)) << 32;
    }
    if ((above | below) == 0) continue;
    const auto part_x = std::uint16_t(x >> (PLACE_BITS - 8) & 255);
    const auto part_y = std::uint16_t(y >> (PLACE_BITS - 8) & 255);
    TwoBytes bytes_above, bytes_below;
    std::memcpy(&bytes_above, &above, 8);
    std::memcpy(&bytes_below, &below, 8);
    const TwoWords column = (__builtin_convertvector(bytes_above, TwoWords) * std::uint16_t(256 - part_y) +
                             __builtin_convertvector(bytes_below, TwoWords) * part_y + 128) >>
                            8;
    const Words first = __builtin_shufflevector(column, column, 0, 1, 2, 3);
    const Words second = __builtin_shufflevector(column, column, 4, 5, 6, 7);
    Words pixel = (first * std::uint16_t(256 - part_x) + second * part_x + 128) >> 8;
    if (source.alp < 255) pixel = Over255(pixel * alp);

    Bytes before;
    std::memcpy(&before, out, 4);
    Words below_it = __builtin_convertvector(before, Words);
    if (!source.additive) below_it = Over255(below_it * (255 - (Words{} + pixel[3])));
    Words sum = pixel + below_it;
    const Words most = Words{} + 255;
    sum = sum > most ? most : sum;
    const Bytes after = __builtin_convertvector(sum, Bytes);
    std::memcpy(out, &after, 4);
  }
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
                      patch.additive};
  const Transform to_picture = patch.at.Inverse();
  const auto places = [](double pixels) { return std::int64_t(std::llround(pixels * ONE_PIXEL)); };
  cairo_surface_flush(target);
  for (int y = part.y0; y < part.y1; ++y) {
    // Pixels are meant by their middles.
    const Vec first = to_picture({part.x0 + 0.5, y + 0.5}) - Vec{0.5, 0.5};
    std::uint8_t* out = cairo_image_surface_get_data(target) +
                        y * std::ptrdiff_t(cairo_image_surface_get_stride(target)) + 4 * part.x0;
    BlendRow(source, out, part.x1 - part.x0, places(first.x), places(first.y), places(to_picture.xx),
             places(to_picture.yx));
  }
  cairo_surface_mark_dirty(target);
}

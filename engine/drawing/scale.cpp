#include "engine/drawing/scale.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/drawing/bands.h"
#include "engine/drawing/pixels.h"
#include "engine/drawing/wide.h"

namespace {

using Pixel = float __attribute__((vector_size(16)));  // blue, green, red, alpha
using Row = std::vector<Pixel>;

// The pixels that make up each new one along a line: `count` of them from `first` on, which may lie beyond
// the edges.
struct Taps {
  int count;  // four at least
  std::vector<int> first;
  std::vector<float> weights;
};

double Cubic(double x) {
  x = std::abs(x);
  if (x < 1) return (1.5 * x - 2.5) * x * x + 1;
  return x < 2 ? ((-0.5 * x + 2.5) * x - 4) * x + 2 : 0;
}

// For the new pixels from one place up to another.
Taps TapsFor(const Stretch& way, int from, int to) {
  const auto step = [&](std::size_t cell) {
    return (way.cuts[cell + 1] - way.cuts[cell]) / (way.places[cell + 1] - way.places[cell]);
  };
  double widest = 1;
  for (std::size_t cell = 0; cell + 1 < way.cuts.size(); ++cell) {
    if (way.places[cell + 1] > way.places[cell]) widest = std::max(widest, step(cell));
  }
  Taps taps{int(std::ceil(4 * widest)), {}, {}};
  for (std::size_t cell = 0; cell + 1 < way.cuts.size(); ++cell) {
    const int end = std::min(to, int(way.places[cell + 1]));
    for (int i = std::max(from, int(way.places[cell])); i < end; ++i) {
      const double spread = std::max(1.0, step(cell));
      const double middle = way.cuts[cell] + (i + 0.5 - way.places[cell]) * step(cell) - 0.5;
      const int first = int(std::floor(middle - 2 * spread)) + 1;
      double sum = 0;
      for (int k = 0; k < taps.count; ++k) sum += Cubic((first + k - middle) / spread);
      for (int k = 0; k < taps.count; ++k) {
        taps.weights.push_back(float(Cubic((first + k - middle) / spread) / sum));
      }
      taps.first.push_back(first);
    }
  }
  return taps;
}

std::uint8_t* RowOf(cairo_surface_t* surface, int y) {
  return cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
}

// One line at its new width. `line` has room for as many pixels beside each edge as there are taps.
FOR_WIDE_PROCESSORS
void ScaleAcross(const std::uint8_t* bytes, int width, const Taps& taps, Row& line, Row& out) {
  using Bytes = std::uint8_t __attribute__((vector_size(4)));
  const int margin = taps.count;
  const auto* pixels = reinterpret_cast<const Bytes*>(bytes);
  Pixel* inside = line.data() + margin;
  for (int x = 0; x < width; ++x) inside[x] = __builtin_convertvector(pixels[x], Pixel);
  // The edges go on beyond the picture, so that they do not fade.
  std::fill(line.data(), inside, inside[0]);
  std::fill(inside + width, inside + width + margin, inside[width - 1]);

  const float* w = taps.weights.data();
  const int* first = taps.first.data();
  const std::size_t count = out.size();
  Pixel* to = out.data();
  for (std::size_t x = 0; x < count; ++x, w += taps.count) {
    const Pixel* from = inside + first[x];
    Pixel sum = w[0] * from[0] + w[1] * from[1] + w[2] * from[2] + w[3] * from[3];
    for (int k = 4; k < taps.count; ++k) sum += w[k] * from[k];
    to[x] = sum;
  }
}

FOR_WIDE_PROCESSORS
void AddRow(const Row& row, float weight, Row& sum) {
  for (std::size_t x = 0; x < row.size(); ++x) sum[x] += weight * row[x];
}

// The sum of the rows, and of the rest that was summed up before.
FOR_WIDE_PROCESSORS
void WriteRow(const Row* const (&rows)[4], const float* w, const Row& rest, std::uint8_t* bytes) {
  using Bytes = std::uint8_t __attribute__((vector_size(4)));
  using Whole = std::int32_t __attribute__((vector_size(16)));
  const Pixel *a = rows[0]->data(), *b = rows[1]->data(), *c = rows[2]->data(), *d = rows[3]->data();
  auto* out = reinterpret_cast<Bytes*>(bytes);
  const std::size_t width = rest.size();
  for (std::size_t x = 0; x < width; ++x) {
    Pixel sum = rest[x] + w[0] * a[x] + w[1] * b[x] + w[2] * c[x] + w[3] * d[x];
    // The filter overshoots at sharp edges, but no colour may be stronger than the alpha.
    const Pixel none{}, full = none + 255.0f;
    sum = sum < none ? none : sum;
    sum = sum > full ? full : sum;
    const Pixel alpha = __builtin_shuffle(sum, Whole{3, 3, 3, 3});
    sum = sum > alpha ? alpha : sum;
    out[x] = __builtin_convertvector(__builtin_convertvector(sum + 0.5f, Whole), Bytes);
  }
}

// The new lines from `top` up to `bottom`.
void ScaleBand(const Picture& picture, const Taps& across, const Taps& down, int top, int bottom,
               cairo_surface_t* surface) {
  const int width = int(across.first.size()), count = down.count;
  // The lines that the next new one needs, each at its number modulo their count.
  std::vector<Row> rows(count, Row(width));
  Row line(picture.width() + 2 * across.count), rest(width);
  const auto row = [&](int y) -> Row& { return rows[(y + count * 2) % count]; };
  int ready = down.first[top];
  for (int y = top; y < bottom; ++y) {
    const int first = down.first[y];
    ready = first < ready - count ? first : ready;  // a cell that shrinks looks back further
    for (; ready < first + count; ++ready) {
      const int from = std::clamp(ready, 0, picture.height() - 1);
      ScaleAcross(RowOf(picture.surface(), from), picture.width(), across, line, row(ready));
    }
    const float* weights = &down.weights[std::size_t(y) * count];
    if (count > 4) std::fill(rest.begin(), rest.end(), Pixel{});
    for (int k = 4; k < count; ++k) AddRow(row(first + k), weights[k], rest);
    WriteRow({&row(first), &row(first + 1), &row(first + 2), &row(first + 3)}, weights, rest,
             RowOf(surface, y));
  }
}

PicturePtr Scaled(const Picture& picture, const Taps& across, const Taps& down, int most_bands) {
  constexpr int LEAST_BAND = 50'000;  // pixels that are worth a thread
  const int width = int(across.first.size()), height = int(down.first.size());
  cairo_surface_t* surface = NewPixels(!picture.is_opaque(), width, height);
  const int bands = std::clamp(width * height / LEAST_BAND, 1, most_bands);
  InBands(height, bands,
          [&](int top, int bottom) { ScaleBand(picture, across, down, top, bottom, surface); });
  cairo_surface_mark_dirty(surface);
  return std::make_shared<Picture>(surface);
}

}  // namespace

PicturePtr Scaled(const Picture& picture, int width, int height, const Box& part, int bands) {
  return Scaled(picture, TapsFor({{0, double(picture.width())}, {0, double(width)}}, part.x0, part.x1),
                TapsFor({{0, double(picture.height())}, {0, double(height)}}, part.y0, part.y1), bands);
}

PicturePtr Stretched(const Picture& picture, const Stretch& across, const Stretch& down, int bands) {
  return Scaled(picture, TapsFor(across, 0, int(across.places.back())),
                TapsFor(down, 0, int(down.places.back())), bands);
}

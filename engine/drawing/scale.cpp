#include "engine/drawing/scale.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/drawing/bands.h"

namespace {

using Pixel = float __attribute__((vector_size(16)));  // blue, green, red, alpha
using Row = std::vector<Pixel>;

// The pixels that make up each new one along a line: `count` of them from `first` on, which may lie beyond
// the edges.
struct Taps {
  int count;
  std::vector<int> first;
  std::vector<float> weights;
};

double Cubic(double x) {
  x = std::abs(x);
  if (x < 1) return (1.5 * x - 2.5) * x * x + 1;
  return x < 2 ? ((-0.5 * x + 2.5) * x - 4) * x + 2 : 0;
}

Taps TapsFor(int from, int to) {
  const double step = double(from) / to, spread = std::max(1.0, step);
  Taps taps{int(std::ceil(4 * spread)), {}, {}};
  for (int i = 0; i < to; ++i) {
    const double middle = (i + 0.5) * step - 0.5;
    const int first = int(std::floor(middle - 2 * spread)) + 1;
    double sum = 0;
    for (int k = 0; k < taps.count; ++k) sum += Cubic((first + k - middle) / spread);
    for (int k = 0; k < taps.count; ++k) {
      taps.weights.push_back(float(Cubic((first + k - middle) / spread) / sum));
    }
    taps.first.push_back(first);
  }
  return taps;
}

const std::uint8_t* RowOf(cairo_surface_t* surface, int y) {
  return cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
}

// One line of the picture at its new width.
void ScaleAcross(const Picture& picture, int y, const Taps& taps, Row& wide, Row& out) {
  const std::uint8_t* bytes = RowOf(picture.surface(), std::clamp(y, 0, picture.height() - 1));
  const int width = picture.width();
  // The edges go on beyond the picture, so that they do not fade.
  const int margin = taps.count;
  wide.resize(width + 2 * margin);
  for (int x = -margin; x < width + margin; ++x) {
    const std::uint8_t* p = bytes + 4 * std::clamp(x, 0, width - 1);
    wide[x + margin] = Pixel{float(p[0]), float(p[1]), float(p[2]), float(p[3])};
  }
  const float* weight = taps.weights.data();
  for (std::size_t x = 0; x < out.size(); ++x) {
    const Pixel* from = &wide[taps.first[x] + margin];
    Pixel sum{};
    for (int k = 0; k < taps.count; ++k) sum += *weight++ * from[k];
    out[x] = sum;
  }
}

void Write(const Pixel& pixel, std::uint8_t* out) {
  // The filter overshoots at sharp edges, but no colour may be stronger than the alpha.
  const float alpha = std::clamp(pixel[3], 0.0f, 255.0f);
  for (int i = 0; i < 3; ++i) out[i] = std::uint8_t(std::clamp(pixel[i], 0.0f, alpha) + 0.5f);
  out[3] = std::uint8_t(alpha + 0.5f);
}

// The new lines from `top` up to `bottom`.
void ScaleBand(const Picture& picture, const Taps& across, const Taps& down, int top, int bottom,
               cairo_surface_t* surface) {
  const int width = int(across.first.size());
  // The lines that the next new one needs, each at its number modulo their count.
  std::vector<Row> rows(down.count, Row(width));
  Row wide, sum(width);
  int ready = down.first[top];
  for (int y = top; y < bottom; ++y) {
    for (; ready < down.first[y] + down.count; ++ready) {
      ScaleAcross(picture, ready, across, wide, rows[(ready + down.count * 2) % down.count]);
    }
    std::fill(sum.begin(), sum.end(), Pixel{});
    for (int k = 0; k < down.count; ++k) {
      const float weight = down.weights[y * down.count + k];
      const Row& row = rows[(down.first[y] + k + down.count * 2) % down.count];
      for (int x = 0; x < width; ++x) sum[x] += weight * row[x];
    }
    auto* out = const_cast<std::uint8_t*>(RowOf(surface, y));
    for (int x = 0; x < width; ++x) Write(sum[x], out + 4 * x);
  }
}

}  // namespace

PicturePtr Scaled(const Picture& picture, int width, int height) {
  constexpr int LEAST_BAND = 100'000, MOST_BANDS = 4;  // pixels that are worth a thread
  const bool is_even = picture.is_even();              // then its first pixel tells all
  const Taps across = TapsFor(is_even ? 1 : picture.width(), width);
  const Taps down = TapsFor(is_even ? 1 : picture.height(), height);
  cairo_surface_t* surface = cairo_image_surface_create(
      picture.is_opaque() ? CAIRO_FORMAT_RGB24 : CAIRO_FORMAT_ARGB32, width, height);
  const int bands = std::clamp(width * height / LEAST_BAND, 1, MOST_BANDS);
  InBands(height, bands,
          [&](int top, int bottom) { ScaleBand(picture, across, down, top, bottom, surface); });
  cairo_surface_mark_dirty(surface);
  return std::make_shared<Picture>(surface);
}

#include "engine/drawing/copies.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/scale.h"

namespace {

constexpr std::uint32_t WHITE = 0xFFFFFF;
// A picture that changes its colour leaves a copy behind in every frame, so time alone is no measure.
constexpr int PAINTS_KEPT = 600;
constexpr long PIXELS_KEPT = 1'500'000;

std::uint32_t Packed(Colour colour) {
  const auto byte = [](double part) { return std::uint32_t(std::lround(std::clamp(part, 0.0, 1.0) * 255)); };
  return byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
}

void Tint(cairo_surface_t* surface, std::uint32_t tint) {
  using Bytes = std::uint8_t __attribute__((vector_size(4)));
  using Words = std::uint16_t __attribute__((vector_size(8)));
  const Words factors = {std::uint8_t(tint), std::uint8_t(tint >> 8), std::uint8_t(tint >> 16), 255};
  cairo_surface_flush(surface);
  auto* pixels = reinterpret_cast<Bytes*>(cairo_image_surface_get_data(surface));
  const int count = cairo_image_surface_get_width(surface) * cairo_image_surface_get_height(surface);
  for (int i = 0; i < count; ++i) {
    const Words product = __builtin_convertvector(pixels[i], Words) * factors + 128;
    pixels[i] = __builtin_convertvector((product + (product >> 8)) >> 8, Bytes);  // divided by 255
  }
  cairo_surface_mark_dirty(surface);
}

PicturePtr TintedOrMirrored(const Picture& picture, bool mirror_x, bool mirror_y, std::uint32_t tint) {
  cairo_surface_t* surface =
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.width(), picture.height());
  cairo_t* cr = cairo_create(surface);
  cairo_translate(cr, mirror_x ? picture.width() : 0, mirror_y ? picture.height() : 0);
  cairo_scale(cr, mirror_x ? -1 : 1, mirror_y ? -1 : 1);
  cairo_set_source_surface(cr, picture.surface(), 0, 0);
  cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_NEAREST);
  cairo_set_operator(cr, CAIRO_OPERATOR_SOURCE);
  cairo_paint(cr);
  cairo_destroy(cr);
  if (tint != WHITE) Tint(surface, tint);
  return std::make_shared<Picture>(surface);
}

// The transform that takes three points to three others.
Transform Between(const Vec (&from)[3], const Vec (&to)[3]) {
  const auto corner = [](const Vec(&p)[3]) {
    return Transform{p[1].x - p[0].x, p[2].x - p[0].x, p[1].y - p[0].y, p[2].y - p[0].y, p[0].x, p[0].y};
  };
  return corner(to) * corner(from).Inverse();
}

// Fills the triangle `to`, or with `whole` the parallelogram of which it is a half.
void DrawCell(cairo_t* cr, const Picture& picture, const Vec (&from)[3], const Vec (&to)[3], bool whole) {
  const Transform at = Between(from, to);
  const cairo_matrix_t matrix = {at.xx, at.yx, at.xy, at.yy, at.dx, at.dy};
  if (std::abs(at.xx * at.yy - at.xy * at.yx) < 1e-6) return;
  cairo_save(cr);
  const Vec opposite = whole ? to[1] + to[2] - to[0] : to[2];
  for (const Vec point : {to[0], to[1], opposite, to[2]}) cairo_line_to(cr, point.x, point.y);
  cairo_close_path(cr);
  cairo_transform(cr, &matrix);
  cairo_set_source_surface(cr, picture.surface(), 0, 0);
  // Lets the picture go on beyond its edges, so that they do not fade.
  cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  cairo_set_operator(cr, CAIRO_OPERATOR_SOURCE);
  cairo_fill(cr);
  cairo_restore(cr);
}

PicturePtr Stretched(const Picture& picture, const Mesh& mesh, const std::vector<Vec>& points) {
  Vec size;
  for (const Vec point : points) size = {std::max(size.x, point.x), std::max(size.y, point.y)};
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(size.x), int(size.y));
  cairo_t* cr = cairo_create(surface);
  // Each pixel then belongs to just one cell: no seams.
  cairo_set_antialias(cr, CAIRO_ANTIALIAS_NONE);
  const std::size_t columns = mesh.cut_x.size();
  for (std::size_t row = 0; row + 1 < mesh.cut_y.size(); ++row) {
    for (std::size_t column = 0; column + 1 < columns; ++column) {
      const double x0 = mesh.cut_x[column], x1 = mesh.cut_x[column + 1];
      const double y0 = mesh.cut_y[row], y1 = mesh.cut_y[row + 1];
      const Vec* above = &points[row * columns + column];
      const Vec* below = above + columns;
      // The cells of a frame are rectangles, and one of those is drawn much faster than two triangles.
      const bool whole = above[1] - above[0] == below[1] - below[0];
      DrawCell(cr, picture, {{x0, y0}, {x1, y0}, {x0, y1}}, {above[0], above[1], below[0]}, whole);
      if (!whole)
        DrawCell(cr, picture, {{x1, y1}, {x0, y1}, {x1, y0}}, {below[1], below[0], above[1]}, false);
    }
  }
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

PicturePtr Swept(const Picture& picture, double degrees) {
  constexpr double RIGHT_ANGLE = std::numbers::pi / 2;
  const int w = picture.width(), h = picture.height();
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w, h);
  cairo_t* cr = cairo_create(surface);
  cairo_move_to(cr, w / 2.0, h / 2.0);
  cairo_arc(cr, w / 2.0, h / 2.0, w + h, -RIGHT_ANGLE, degrees / 90 * RIGHT_ANGLE - RIGHT_ANGLE);
  cairo_close_path(cr);
  cairo_set_source_surface(cr, picture.surface(), 0, 0);
  cairo_fill(cr);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

}  // namespace

Vec Corner(const Mesh& mesh) {
  Vec corner = mesh.points.front();
  for (const Vec point : mesh.points) corner = {std::min(corner.x, point.x), std::min(corner.y, point.y)};
  return corner;
}

std::size_t Copies::Hash::operator()(const Key& key) const {
  std::size_t hash = std::hash<const void*>()(key.picture) + key.tint;
  for (const double number : key.shape) hash = hash * 31 + std::hash<double>()(number);
  return hash;
}

template <class Make>
PicturePtr Copies::Get(const PicturePtr& picture, Key key, const Make& make) {
  const Copy* copy = copies_.Find(key);
  if (copy && !copy->of.expired()) return copy->picture;
  const PicturePtr made = make();
  new_pixels_ += long(made->width()) * made->height();
  return copies_.Keep(key, {picture, made}).picture;
}

void Copies::Age() {
  if (++paints_ < PAINTS_KEPT && new_pixels_ < PIXELS_KEPT) return;
  paints_ = new_pixels_ = 0;
  copies_.Age();
}

PicturePtr Copies::Get(const PicturePtr& picture, int width, int height, Colour colour) {
  const std::uint32_t tint = Packed(colour);
  const bool same_size = std::abs(width) == picture->width() && std::abs(height) == picture->height();
  const bool same_look = width > 0 && height > 0 && tint == WHITE;
  if (same_size && same_look) return picture;
  return Get(picture, {picture.get(), tint, {double(width), double(height)}}, [&] {
    const PicturePtr scaled = same_size ? picture : Scaled(*picture, std::abs(width), std::abs(height));
    return same_look ? scaled : TintedOrMirrored(*scaled, width < 0, height < 0, tint);
  });
}

PicturePtr Copies::Get(const PicturePtr& picture, const Mesh& mesh, double scale) {
  const Vec corner = Corner(mesh);
  std::vector<Vec> points;
  Key key{picture.get(), WHITE, mesh.cut_x};
  key.shape.insert(key.shape.end(), mesh.cut_y.begin(), mesh.cut_y.end());
  for (const Vec point : mesh.points) {
    points.push_back({std::round((point.x - corner.x) * scale), std::round((point.y - corner.y) * scale)});
    key.shape.insert(key.shape.end(), {points.back().x, points.back().y});
  }
  return Get(picture, std::move(key), [&] { return Stretched(*picture, mesh, points); });
}

PicturePtr Copies::Get(const PicturePtr& picture, double sweep) {
  const double degrees = std::floor(360 * std::clamp(sweep, 0.0, 1.0));
  if (degrees == 360) return picture;
  return Get(picture, {picture.get(), WHITE, {degrees}}, [&] { return Swept(*picture, degrees); });
}

/*
 * Makes altered copies of pictures (scaled, tinted, mirrored, stretched over a mesh or swept like
 * a clock) and keeps them under the source's address, the tint and the numbers of the shape. The
 * public Get overloads build such a key, a cost in pixels and a closure, and pass them to the
 * private Get. That one looks among the kept copies, then among the running orders; otherwise it
 * makes the copy at once within a budget for each paint, or orders it from a worker and returns
 * null. Age must follow each paint, as it renews the budget. Workers share only the queue and the
 * orders with the frame loop.
 */
#include "engine/drawing/copies.h"

#include <cairo.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <mutex>
#include <numbers>
#include <optional>
#include <thread>

#include "engine/drawing/bands.h"
#include "engine/drawing/pixels.h"
#include "engine/drawing/scale.h"
#include "engine/drawing/wide.h"

namespace {

// As a tint it changes nothing, so the callers compare with it to skip the work. The top byte
// stays empty here, as in every packed tint, and is filled just before the pixels are multiplied.
constexpr std::uint32_t WHITE = 0xFFFFFF;
// A picture that changes its colour leaves a copy behind in every frame, so time alone is no measure.
constexpr int PAINTS_KEPT = 600;
constexpr long PIXELS_KEPT = 1'500'000;
constexpr long PIXELS_AT_ONCE = 200'000;  // scaled between two frames; takes a millisecond
// The frame loop may split one copy among several bands, while a worker makes its copy in a single
// one.
constexpr int WORKERS = 3, MOST_BANDS = 4;
constexpr int LEAST_BAND = 100'000;  // pixels that are worth a thread

// Gives 0xRRGGBB: {1, 0.5, 0} becomes 0xFF8000, since 127.5 is rounded up to 128. Parts above 1
// are cut off, so a tint can darken a picture but not brighten it.
std::uint32_t Packed(Colour colour) {
  const auto byte = [](double part) { return std::uint32_t(std::lround(std::clamp(part, 0.0, 1.0) * 255)); };
  return byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
}

// The stride counts bytes and may be more than four times the width, so the step is added before
// the cast to whole pixels.
std::uint32_t* LineOf(cairo_surface_t* surface, int y) {
  return reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface) +
                                          y * std::ptrdiff_t(cairo_image_surface_get_stride(surface)));
}

using Bytes = std::uint8_t __attribute__((vector_size(16)));  // four pixels
using Words = std::uint16_t __attribute__((vector_size(32)));

Bytes Tinted(Bytes pixels, Bytes tint) {
  // Sixteen bits are just enough: the largest product is 255 * 255 + 128 = 65153, and adding its
  // own upper byte, 254, gives 65407. For 255 times 128 the sum is 32768 + 128 = 32896, and its
  // upper byte is 128 again.
  const Words product = __builtin_convertvector(pixels, Words) * __builtin_convertvector(tint, Words) + 128;
  return __builtin_convertvector((product + (product >> 8)) >> 8, Bytes);  // divided by 255
}

FOR_WIDE_PROCESSORS
void TintLine(const std::uint32_t* from, int width, std::uint32_t tint, std::uint32_t* to) {
  const std::uint32_t four[] = {tint, tint, tint, tint};
  Bytes factors, pixels;
  std::memcpy(&factors, four, sizeof factors);
  for (int x = 0; x < width; x += 4) {
    const std::size_t size = 4 * std::min(4, width - x);
    // Whole groups of four pixels take a copy of fixed size, which can be a single load. The rest
    // is copied by its true size, so that nothing past the end of the line is touched: a width of
    // 10 gives 16, 16 and 8 bytes.
    if (size == sizeof pixels) {
      std::memcpy(&pixels, from + x, sizeof pixels);
    } else {
      std::memcpy(&pixels, from + x, size);
    }
    pixels = Tinted(pixels, factors);
    if (size == sizeof pixels) {
      std::memcpy(to + x, &pixels, sizeof pixels);
    } else {
      std::memcpy(to + x, &pixels, size);
    }
  }
}

// Joins the bits of all pixels instead of comparing them, which is quick but an upper bound: 0x80
// and 0x7F together give 0xFF. No channel comes out below its true maximum.
FOR_WIDE_PROCESSORS
std::uint32_t StrongestBits(const std::uint32_t* line, int width) {
  std::uint32_t bits = 0;
  for (int x = 0; x < width; ++x) bits |= line[x];
  return bits;
}

PicturePtr TintedOrMirrored(const Picture& picture, bool mirror_x, bool mirror_y, std::uint32_t tint,
                            int bands) {
  const int width = picture.width(), height = picture.height();
  cairo_surface_t* surface = NewPixels(!picture.is_opaque(), width, height);
  // Each band writes lines of its own, so the threads need no lock. 500 by 500 pixels make 250000
  // / 100000 = 2 bands, if the caller allows as many.
  InBands(height, std::clamp(width * height / LEAST_BAND, 1, bands), [&](int top, int bottom) {
    for (int y = top; y < bottom; ++y) {
      std::uint32_t* to = LineOf(surface, y);
      // A full alpha byte in the tint leaves the picture's alpha as it is. The line is tinted into
      // its new place first, and only then reversed there, so the source is never changed.
      TintLine(LineOf(picture.surface(), mirror_y ? height - 1 - y : y), width, tint | 0xFF000000, to);
      if (mirror_x) std::reverse(to, to + width);
    }
  });
  // The pixels were written without Cairo's knowledge, so it has to be told before it draws from
  // them.
  cairo_surface_mark_dirty(surface);
  return std::make_shared<Picture>(surface);
}

PicturePtr SizedAndTinted(const PicturePtr& picture, int width, int height, std::uint32_t tint, int bands) {
  const int w = std::abs(width), h = std::abs(height);
  // At its own size the picture itself goes on to the next step. The signs of the sizes are left
  // out here, as mirroring is done after scaling.
  const bool same_size = w == picture->width() && h == picture->height();
  const PicturePtr sized = same_size ? picture : Scaled(*picture, w, h, {0, 0, w, h}, bands);
  if (width > 0 && height > 0 && tint == WHITE) return sized;
  return TintedOrMirrored(*sized, width < 0, height < 0, tint, bands);
}

// The transform that takes three points to three others.
Transform Between(const Vec (&from)[3], const Vec (&to)[3]) {
  // This transform takes (0, 0), (1, 0) and (0, 1) to the three points. Undoing it for `from` and
  // then applying it for `to` joins the two: (0, 0), (10, 0), (0, 10) to (5, 5), (25, 5), (5, 15)
  // gives a scale of 2 by 1 and a shift of 5, 5. The points of `from` must not lie on one line.
  const auto corner = [](const Vec(&p)[3]) {
    return Transform{p[1].x - p[0].x, p[2].x - p[0].x, p[1].y - p[0].y, p[2].y - p[0].y, p[0].x, p[0].y};
  };
  return corner(to) * corner(from).Inverse();
}

// Half of it: the triangle `to`.
void DrawCell(cairo_t* cr, const Picture& picture, const Vec (&from)[3], const Vec (&to)[3]) {
  const Transform at = Between(from, to);
  const cairo_matrix_t matrix = {at.xx, at.yx, at.xy, at.yy, at.dx, at.dy};
  // A matrix that cannot be inverted would put the Cairo context into an error state, and all
  // later cells would be lost with this one.
  if (std::abs(at.xx * at.yy - at.xy * at.yx) < 1e-6) return;
  cairo_save(cr);
  // The path is laid before the transform is set, because `to` is already in pixels of the result;
  // only the picture is to be transformed.
  for (const Vec point : to) cairo_line_to(cr, point.x, point.y);
  cairo_close_path(cr);
  cairo_transform(cr, &matrix);
  cairo_set_source_surface(cr, picture.surface(), 0, 0);
  // Lets the picture go on beyond its edges, so that they do not fade.
  cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  cairo_set_operator(cr, CAIRO_OPERATOR_SOURCE);
  cairo_fill(cr);
  cairo_restore(cr);
}

// As long as all cells are upright, as those of a frame are.
std::optional<std::pair<Stretch, Stretch>> Upright(const Mesh& mesh, const std::vector<Vec>& points) {
  const std::size_t columns = mesh.cut_x.size();
  Stretch across{mesh.cut_x, {}}, down{mesh.cut_y, {}};
  for (std::size_t i = 0; i < columns; ++i) across.places.push_back(points[i].x);
  for (std::size_t i = 0; i < points.size(); i += columns) down.places.push_back(points[i].y);
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (points[i] != Vec{across.places[i % columns], down.places[i / columns]}) return {};
  }
  // A mesh that is folded or mirrored has places that run backwards, and is left to the triangles.
  if (!std::ranges::is_sorted(across.places) || !std::ranges::is_sorted(down.places)) return {};
  return std::pair{across, down};
}

PicturePtr Stretched(const Picture& picture, const Mesh& mesh, const std::vector<Vec>& points, int bands) {
  if (const auto cells = Upright(mesh, points)) return Stretched(picture, cells->first, cells->second, bands);
  Vec size;
  // The largest point is also the size, as Get has moved the points so that the least x and y are
  // zero.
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
      // Both triangles share the line from the upper right corner to the lower left. One transform
      // can place only three corners freely, so a cell that is no parallelogram needs two.
      DrawCell(cr, picture, {{x0, y0}, {x1, y0}, {x0, y1}}, {above[0], above[1], below[0]});
      DrawCell(cr, picture, {{x1, y1}, {x0, y1}, {x1, y0}}, {below[1], below[0], above[1]});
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
  // The radius w + h reaches beyond every corner, so the arc itself never shows. It starts
  // straight up and runs clockwise, as y grows downwards: 90 degrees leave the upper right
  // quarter.
  cairo_arc(cr, w / 2.0, h / 2.0, w + h, -RIGHT_ANGLE, degrees / 90 * RIGHT_ANGLE - RIGHT_ANGLE);
  cairo_close_path(cr);
  cairo_set_source_surface(cr, picture.surface(), 0, 0);
  cairo_fill(cr);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

}  // namespace

Vec Corner(const Mesh& mesh) {
  // The mesh must have at least one point.
  Vec corner = mesh.points.front();
  for (const Vec point : mesh.points) corner = {std::min(corner.x, point.x), std::min(corner.y, point.y)};
  return corner;
}

// --- What is made beside the frame loop

namespace {

// Counts the orders of all Copies together. One that is done still counts until it is fetched or
// dropped, so a painter that waits for zero does come back for it. It is atomic because a worker
// may be the last to let go of an order.
std::atomic<int> awaited = 0;

struct Awaited {
  Awaited() { ++awaited; }
  ~Awaited() { --awaited; }
};

}  // namespace

struct Copies::Order {
  // The closure holds the source picture, so its address cannot pass to another picture while the
  // order is in the map.
  std::function<PicturePtr()> make;
  // The worker writes `made` before it sets `done`, and the frame loop reads `made` only after it
  // has seen `done`. That order is what makes the plain pointer usable from both threads.
  std::atomic<bool> dropped = false, done = false;
  PicturePtr made = {};  // once it is done
  bool asked = true;     // since the last paint
  Awaited count = {};
};

class Copies::Workshop {
 public:
  void Take(std::shared_ptr<Order> order) {
    const std::lock_guard lock(mutex_);
    orders_.push_back(std::move(order));
    // Threads start only with the first orders, one for each until there are WORKERS of them.
    if (workers_.size() < WORKERS)
      workers_.emplace_back([this](std::stop_token stop) { Work(std::move(stop)); });
    wanted_.notify_one();
  }

 private:
  void Work(std::stop_token stop) {
    LetFrameLoopGoFirst();
    std::unique_lock lock(mutex_);
    // Once a stop is asked for, the wait still yields true while orders are left, so a worker ends
    // only when the queue is empty.
    while (wanted_.wait(lock, stop, [this] { return !orders_.empty(); })) {
      const std::shared_ptr<Order> order = std::move(orders_.front());
      orders_.pop_front();
      // Making a copy takes long, and holding the lock meanwhile would stall the frame loop in
      // Take. An order dropped while it waited is skipped; one already begun is finished.
      lock.unlock();
      if (!order->dropped) {
        order->made = order->make();
        order->done = true;
      }
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any wanted_;
  std::deque<std::shared_ptr<Order>> orders_;
  std::vector<std::jthread> workers_;  // last, so that they end before the rest
};

// --- All copies

Copies::Copies() : workshop_(std::make_unique<Workshop>()) {}
// Stands here because Workshop must be complete where the unique_ptr destroys it. That also joins
// the workers.
Copies::~Copies() = default;

std::size_t Copies::Hash::operator()(const Key& key) const {
  std::size_t hash = std::hash<const void*>()(key.picture) + key.tint;
  for (const double number : key.shape) hash = hash * 31 + std::hash<double>()(number);
  return hash;
}

// `make` is told among how many threads it may share the work.
template <class Make>
PicturePtr Copies::Get(const PicturePtr& picture, const Key& key, long pixels, const Make& make) {
  // A copy whose source is gone counts as not found, even if the key matches.
  if (const Copy* copy = copies_.Find(key); copy && !copy->of.expired()) return copy->picture;
  const auto keep = [&](const PicturePtr& made) {
    new_pixels_ += long(made->width()) * made->height();
    return copies_.Keep(key, {picture, made}).picture;
  };
  // While an order runs, its copy is not made a second time here, even if the budget would allow
  // it. Being asked for in each paint keeps the order alive.
  if (const auto order = orders_.find(key); order != orders_.end()) {
    order->second->asked = true;
    return order->second->done ? keep(orders_.extract(order).mapped()->made) : nullptr;
  }
  // After 150000 pixels in one paint, a copy of 80000 is ordered, but one of 40000 still fits. The
  // sum never passes the limit, so a copy told as 0 pixels is always made at once; callers that
  // cannot handle null rely on this.
  if (pixels_at_once_ + pixels <= PIXELS_AT_ONCE) {
    pixels_at_once_ += pixels;
    return keep(make(MOST_BANDS));
  }
  workshop_->Take(orders_[key] = std::make_shared<Order>([make] { return make(1); }));
  return nullptr;
}

int Copies::StrengthOf(const PicturePtr& picture, bool additive) {
  if (!additive) return 255;
  const auto [found, is_new] = strengths_.try_emplace(picture.get());
  Strength& light = found->second;
  // The map goes by address, so an expired entry belongs to an earlier picture and is measured
  // anew. Alpha is left out of the maximum, as light only adds its colours.
  if (is_new || light.of.expired()) {
    std::uint32_t bits = 0;
    for (int y = 0; y < picture->height(); ++y)
      bits |= StrongestBits(LineOf(picture->surface(), y), picture->width());
    light = {picture, int(std::max({bits & 255, bits >> 8 & 255, bits >> 16 & 255}))};
  }
  return light.strength;
}

bool Copies::AreAwaited() { return awaited > 0; }

void Copies::Age() {
  pixels_at_once_ = 0;
  std::erase_if(orders_, [](const auto& entry) {
    Order& order = *entry.second;
    // Reads the mark and clears it in one step, so an order goes after the first paint in which
    // nobody asked for it. The single = is meant: it tells the worker, and yields true for the
    // erasure.
    return !std::exchange(order.asked, false) && (order.dropped = true);
  });
  if (++paints_ < PAINTS_KEPT && new_pixels_ < PIXELS_KEPT) return;
  paints_ = new_pixels_ = 0;
  std::erase_if(strengths_, [](const auto& entry) { return entry.second.of.expired(); });
  // A count above one means that someone besides the cache still holds the copy, such as a patch.
  copies_.Age([](const Copy& copy) { return copy.picture.use_count() > 1; });
}

PicturePtr Copies::Get(const PicturePtr& picture, int width, int height, Colour colour) {
  const std::uint32_t tint = Packed(colour);
  const bool same_size = std::abs(width) == picture->width() && std::abs(height) == picture->height();
  if (same_size && width > 0 && height > 0 && tint == WHITE) return picture;
  // To tint it takes no time, nor does the one pixel of an even picture.
  const bool takes_time = !same_size && std::abs(long(width) * height) > 1;
  const long pixels = takes_time ? std::abs(long(width) * height) : 0;
  // The signed sizes give a mirrored copy a key of its own. The length of the shape keeps the
  // kinds apart: two numbers here, six for a box, one for a sweep.
  return Get(picture, {picture.get(), tint, {double(width), double(height)}}, pixels,
             [=](int bands) { return SizedAndTinted(picture, width, height, tint, bands); });
}

PicturePtr Copies::Get(const PicturePtr& picture, const Box& box, const Box& seen, Colour colour) {
  const std::uint32_t tint = Packed(colour);
  const int width = box.x1 - box.x0, height = box.y1 - box.y0;
  // What is seen, counted from the corner of the box: a box from -500 to 1500 seen from 0 to 800
  // gives 500 to 1300. Only this part is scaled and counted against the budget.
  const Box part{seen.x0 - box.x0, seen.y0 - box.y0, seen.x1 - box.x0, seen.y1 - box.y0};
  const Key key{
      picture.get(),
      tint,
      {double(width), double(height), double(part.x0), double(part.y0), double(part.x1), double(part.y1)}};
  return Get(picture, key, part.Area(), [=](int bands) {
    const PicturePtr sized = Scaled(*picture, width, height, part, bands);
    return tint == WHITE ? sized : TintedOrMirrored(*sized, false, false, tint, bands);
  });
}

PicturePtr Copies::Get(const PicturePtr& picture, const Mesh& mesh, double scale) {
  const Vec corner = Corner(mesh);
  std::vector<Vec> points;
  Vec size;
  Key key{picture.get(), WHITE, mesh.cut_x};
  key.shape.insert(key.shape.end(), mesh.cut_y.begin(), mesh.cut_y.end());
  for (const Vec point : mesh.points) {
    // Rounding lets meshes that differ by less than a pixel share one copy, and puts the cells'
    // edges on whole pixels.
    points.push_back({std::round((point.x - corner.x) * scale), std::round((point.y - corner.y) * scale)});
    key.shape.insert(key.shape.end(), {points.back().x, points.back().y});
    size = {std::max(size.x, points.back().x), std::max(size.y, points.back().y)};
  }
  return Get(picture, key, long(size.x * size.y),
             [=](int bands) { return Stretched(*picture, mesh, points, bands); });
}

PicturePtr Copies::Get(const PicturePtr& picture, double sweep) {
  // Whole degrees limit a picture to 360 such copies: 0.999 gives 359, and only a full 1 returns
  // the picture itself.
  const double degrees = std::floor(360 * std::clamp(sweep, 0.0, 1.0));
  if (degrees == 360) return picture;
  return Get(picture, {picture.get(), WHITE, {degrees}}, 0, [=](int) { return Swept(*picture, degrees); });
}

// A block of pixels that shows a list of patches. What is shown next is compared with what is there, and only
// the places that differ are drawn again.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/drawing/pictures.h"
#include "engine/geometry.h"

// Whole pixels; x1 and y1 are just outside.
struct Box {
  int x0 = 0, y0 = 0, x1 = 0, y1 = 0;

  bool IsEmpty() const { return x0 >= x1 || y0 >= y1; }
  bool Contains(const Box& b) const { return x0 <= b.x0 && y0 <= b.y0 && x1 >= b.x1 && y1 >= b.y1; }
  long Area() const { return long(x1 - x0) * (y1 - y0); }
  friend bool operator==(const Box&, const Box&) = default;
};

Box Common(const Box& a, const Box& b);
Box Around(const Box& a, const Box& b);
// The nearest whole pixels, and all that it touches.
Box PixelsIn(const Rect& rect);
Box PixelsAround(const Rect& rect);

// A picture at its place.
struct Patch {
  std::uint64_t object = 0;  // with `part` the name by which the patch is found again in the next list
  int part = 0;
  PicturePtr picture;
  PicturePtr source;  // that `picture` was made from; only kept
  Transform at;       // from the picture's pixels to the canvas
  double alp = 1;
  bool additive = false;
  Box box;           // what it covers
  bool cut = false;  // the box is smaller than the picture

  friend bool operator==(const Patch&, const Patch&) = default;
};

class Canvas {
 public:
  ~Canvas();

  // Only `shown` is ever drawn to; the rest stays black.
  void Resize(int width, int height, const Box& shown);
  void SetGamma(double gamma);

  // Back to front. False when nothing had to be drawn.
  bool Show(std::vector<Patch> patches);
  const std::vector<Box>& changed() const { return changed_; }
  const std::vector<Patch>& patches() const { return patches_; }
  const Box& shown() const { return shown_; }

  cairo_surface_t* surface() const { return surface_; }

 private:
  std::vector<Box> Differences(const std::vector<Patch>& patches) const;
  void DrawInBands(const Box& box);
  void Draw(const Box& box);
  void ApplyGamma(const Box& box);

  cairo_surface_t* surface_ = nullptr;
  Box shown_;
  std::vector<Box> changed_;
  bool is_new_ = false;  // and not yet black, which a game that nobody sees need not be
  bool all_changed_ = true;
  std::vector<Patch> patches_;
  std::array<std::uint8_t, 256> gamma_{};
  bool has_gamma_ = false;
};

// Points, rectangles, colours and the transforms between the spaces of the scene tree.
#pragma once

#include <algorithm>
#include <cmath>

struct Vec {
  double x = 0, y = 0;
  friend bool operator==(const Vec&, const Vec&) = default;
};

inline Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y}; }
inline Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y}; }
inline Vec operator*(Vec a, double k) { return {a.x * k, a.y * k}; }
inline double Length(Vec v) { return std::hypot(v.x, v.y); }

struct Rect {
  double x = 0, y = 0, w = 0, h = 0;
  bool Contains(Vec p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// What two rectangles have in common; without width or height when there is nothing.
inline Rect Common(const Rect& a, const Rect& b) {
  const double x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0, std::min(a.x + a.w, b.x + b.w) - x),
          std::max(0.0, std::min(a.y + a.h, b.y + b.h) - y)};
}

struct Colour {
  double r = 1, g = 1, b = 1;
  friend bool operator==(const Colour&, const Colour&) = default;
};

inline Colour operator*(Colour a, Colour b) { return {a.r * b.r, a.g * b.g, a.b * b.b}; }

// Takes a point of an object's own space to the space around it: x' = xx * x + xy * y + dx, and so on.
struct Transform {
  double xx = 1, xy = 0, yx = 0, yy = 1, dx = 0, dy = 0;

  Vec operator()(Vec p) const { return {xx * p.x + xy * p.y + dx, yx * p.x + yy * p.y + dy}; }

  // The inner transform first, then this one.
  Transform operator*(const Transform& inner) const {
    return {xx * inner.xx + xy * inner.yx,      xx * inner.xy + xy * inner.yy,
            yx * inner.xx + yy * inner.yx,      yx * inner.xy + yy * inner.yy,
            xx * inner.dx + xy * inner.dy + dx, yx * inner.dx + yy * inner.dy + dy};
  }

  // An object shrunk to nothing has no inverse: every point is then far outside it.
  Transform Inverse() const {
    const double det = xx * yy - xy * yx;
    if (std::abs(det) < 1e-9) return {0, 0, 0, 0, 1e9, 1e9};
    return {yy / det, -xy / det, -yx / det, xx / det, (xy * dy - yy * dx) / det, (yx * dx - xx * dy) / det};
  }

  static Transform Of(Vec at, Vec scale, double angle) {
    if (angle == 0) return {scale.x, 0, 0, scale.y, at.x, at.y};  // nearly every object
    const double c = std::cos(angle), s = std::sin(angle);
    return {c * scale.x, -s * scale.y, s * scale.x, c * scale.y, at.x, at.y};
  }

  friend bool operator==(const Transform&, const Transform&) = default;
};

// The smallest upright rectangle around a transformed one.
inline Rect Around(const Transform& at, const Rect& rect) {
  const Vec corners[] = {at({rect.x, rect.y}), at({rect.x + rect.w, rect.y}), at({rect.x, rect.y + rect.h}),
                         at({rect.x + rect.w, rect.y + rect.h})};
  Vec low = corners[0], high = corners[0];
  for (const Vec corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

#include "engine/drawing/canvas.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <unordered_map>
#include <utility>

#include "engine/drawing/bands.h"
#include "engine/drawing/blend.h"
#include "engine/drawing/pixels.h"

namespace {

// Places are drawn in one go when that costs at most this many pixels more than one by one.
constexpr long WASTE = 4096;
// A large place is drawn in bands, side by side: more than there are threads, so that all end together. A smaller band
// is not worth its thread.
constexpr long LEAST_BAND = 150'000, MOST_BANDS = 12;

// The same pixels under a surface of their own, which no other thread knows.
cairo_surface_t* ViewOf(cairo_surface_t* surface, cairo_format_t format) {
  return cairo_image_surface_create_for_data(
      cairo_image_surface_get_data(surface), format, cairo_image_surface_get_width(surface),
      cairo_image_surface_get_height(surface), cairo_image_surface_get_stride(surface));
}

void AddBox(std::vector<Box>& boxes, Box box) {
  if (box.IsEmpty()) return;
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const Box both = Around(boxes[i], box);
    if (both.Area() > boxes[i].Area() + box.Area() + WASTE) continue;
    // The larger one may now reach others that were looked at before.
    box = both;
    boxes.erase(boxes.begin() + i);
    i = std::size_t(-1);
  }
  boxes.push_back(box);
}

bool Hides(const Patch& patch, const Box& box) {
  const bool fills_box = patch.at.xy == 0 && patch.at.yx == 0;  // else it has soft edges
  return fills_box && patch.alp >= 1 && !patch.additive && patch.picture->is_opaque() &&
         patch.box.Contains(box);
}

void SetColour(cairo_t* cr, const Picture& even) {
  const std::uint8_t* pixel = cairo_image_surface_get_data(even.surface());
  const double alp = pixel[3] / 255.0;
  const auto part = [&](int i) { return pixel[3] > 0 ? double(pixel[i]) / pixel[3] : 0; };
  cairo_set_source_rgba(cr, part(2), part(1), part(0), alp);
}

// The clip holds the box.
void DrawPatch(cairo_t* cr, const Patch& patch, const Box& box) {
  const Transform& at = patch.at;
  const Picture& picture = *patch.picture;
  const bool is_upright = at.xy == 0 && at.yx == 0;
  const bool is_copy = at == Transform{1, 0, 0, 1, std::round(at.dx), std::round(at.dy)};
  const bool is_even = picture.is_even() && is_upright;
  // All else costs cairo several times as much.
  const bool suits_cairo = is_copy || is_even || (is_upright && at.xx > 0 && at.yy > 0 && !patch.additive);
  if (!suits_cairo) return Blend(patch, box, cairo_get_target(cr));

  const Box part = Common(patch.box, box);
  cairo_save(cr);
  cairo_rectangle(cr, part.x0, part.y0, part.x1 - part.x0, part.y1 - part.y0);
  cairo_clip(cr);
  // To let it shine through is several times as fast with a format that has room for it.
  cairo_surface_t* source =
      ViewOf(picture.surface(),
             patch.alp < 1 ? CAIRO_FORMAT_ARGB32 : cairo_image_surface_get_format(picture.surface()));
  if (is_even) {
    SetColour(cr, picture);
  } else {
    const cairo_matrix_t matrix = {at.xx, 0, 0, at.yy, at.dx, at.dy};
    cairo_transform(cr, &matrix);
    cairo_set_source_surface(cr, source, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cr), is_copy ? CAIRO_FILTER_NEAREST : CAIRO_FILTER_BILINEAR);
    // Without soft edges there is no need to blend.
    if (picture.is_opaque()) cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  }
  cairo_surface_destroy(source);
  cairo_set_operator(cr, patch.additive                          ? CAIRO_OPERATOR_ADD
                         : picture.is_opaque() && patch.alp >= 1 ? CAIRO_OPERATOR_SOURCE
                                                                 : CAIRO_OPERATOR_OVER);
  if (patch.alp < 1) {
    cairo_paint_with_alpha(cr, patch.alp);
  } else {
    cairo_paint(cr);
  }
  cairo_restore(cr);
}

}  // namespace

Box Common(const Box& a, const Box& b) {
  return {std::max(a.x0, b.x0), std::max(a.y0, b.y0), std::min(a.x1, b.x1), std::min(a.y1, b.y1)};
}

Box Around(const Box& a, const Box& b) {
  return {std::min(a.x0, b.x0), std::min(a.y0, b.y0), std::max(a.x1, b.x1), std::max(a.y1, b.y1)};
}

Box PixelsIn(const Rect& rect) {
  return {int(std::lround(rect.x)), int(std::lround(rect.y)), int(std::lround(rect.x + rect.w)),
          int(std::lround(rect.y + rect.h))};
}

Box PixelsAround(const Rect& rect) {
  return {int(std::floor(rect.x)), int(std::floor(rect.y)), int(std::ceil(rect.x + rect.w)),
          int(std::ceil(rect.y + rect.h))};
}

Canvas::~Canvas() { cairo_surface_destroy(surface_); }

void Canvas::Resize(int width, int height, const Box& shown) {
  cairo_surface_destroy(surface_);
  surface_ = NewPixels(false, width, height);
  shown_ = Common(shown, {0, 0, width, height});
  is_new_ = all_changed_ = true;
}

void Canvas::SetGamma(double gamma) {
  has_gamma_ = gamma != 1;
  for (int i = 0; i < 256; ++i) gamma_[i] = std::uint8_t(std::lround(255 * std::pow(i / 255.0, 1 / gamma)));
  all_changed_ = true;
}

bool Canvas::Show(std::vector<Patch> patches) {
  if (std::exchange(is_new_, false)) {
    std::memset(
        cairo_image_surface_get_data(surface_), 0,
        std::size_t(cairo_image_surface_get_height(surface_)) * cairo_image_surface_get_stride(surface_));
  }
  changed_ = all_changed_ ? std::vector{shown_} : Differences(patches);
  patches_ = std::move(patches);
  for (const Box& box : changed_) {
    DrawInBands(box);
    if (has_gamma_) ApplyGamma(box);
  }
  // The bars around the field are new as well.
  if (std::exchange(all_changed_, false)) {
    changed_ = {{0, 0, cairo_image_surface_get_width(surface_), cairo_image_surface_get_height(surface_)}};
  }
  return !changed_.empty();
}

// Both lists are in drawing order. Patches that stayed the same, in the same order, need no drawing.
std::vector<Box> Canvas::Differences(const std::vector<Patch>& patches) const {
  std::vector<Box> boxes;
  std::vector<bool> found(patches_.size());
  std::unordered_map<std::uint64_t, std::size_t> places;
  const auto name = [](const Patch& patch) { return patch.object << 12 | std::uint64_t(patch.part & 4095); };
  for (std::size_t i = 0; i < patches_.size(); ++i) places[name(patches_[i])] = i;

  std::size_t last = 0;
  for (const Patch& patch : patches) {
    const auto place = places.find(name(patch));
    if (place == places.end()) {
      AddBox(boxes, patch.box);
      continue;
    }
    const std::size_t i = place->second;
    found[i] = true;
    if (i < last || patch != patches_[i]) {
      AddBox(boxes, patch.box);
      AddBox(boxes, patches_[i].box);
    }
    last = std::max(last, i);
  }
  for (std::size_t i = 0; i < patches_.size(); ++i) {
    if (!found[i]) AddBox(boxes, patches_[i].box);
  }
  return boxes;
}

void Canvas::DrawInBands(const Box& box) {
  const int bands = int(std::clamp<long>(box.Area() / LEAST_BAND, 1, MOST_BANDS));
  InBands(box.y1 - box.y0, bands, [&](int top, int bottom) {
    Draw({box.x0, box.y0 + top, box.x1, box.y0 + bottom});
  });
}

void Canvas::Draw(const Box& box) {
  cairo_surface_t* target = ViewOf(surface_, cairo_image_surface_get_format(surface_));
  cairo_t* cr = cairo_create(target);
  cairo_surface_destroy(target);
  cairo_rectangle(cr, box.x0, box.y0, box.x1 - box.x0, box.y1 - box.y0);
  cairo_clip(cr);
  auto first =
      std::find_if(patches_.rbegin(), patches_.rend(), [&](const Patch& p) { return Hides(p, box); });
  if (first == patches_.rend()) {
    cairo_set_source_rgb(cr, 0, 0, 0);
    cairo_paint(cr);
  } else {
    ++first;
  }
  for (auto patch = first.base(); patch != patches_.end(); ++patch) {
    if (!Common(patch->box, box).IsEmpty()) DrawPatch(cr, *patch, box);
  }
  cairo_destroy(cr);
}

void Canvas::ApplyGamma(const Box& box) {
  cairo_surface_flush(surface_);
  const int stride = cairo_image_surface_get_stride(surface_);
  for (int y = box.y0; y < box.y1; ++y) {
    std::uint8_t* row = cairo_image_surface_get_data(surface_) + y * stride;
    std::transform(row + 4 * box.x0, row + 4 * box.x1, row + 4 * box.x0,
                   [this](std::uint8_t value) { return gamma_[value]; });
  }
  cairo_surface_mark_dirty(surface_);
}

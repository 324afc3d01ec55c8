/*
 * Turns the pictures, sparks, texts and blocks of an object into patches, in the order of the
 * calls. SetWindow must come first and Begin before each object, as Put relies on the window,
 * transform and crop they set; the caller may then adjust `crop`, `moves` and `changes`.
 * Everything ends in Put, which drops what cannot be seen and chooses which copy to ask of Copies:
 * one pixel, the picture's own size, the part that is seen or the exact size.
 */
#include "engine/drawing/easel.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/typesetter.h"

namespace {

constexpr double SPECK = 0.04;  // of a picture's size: too small for a sharp copy to matter

// Mirrored pictures and those turned by half a circle pass too, so the signs of xx and yy are
// looked at separately.
bool IsUpright(const Transform& at) {
  constexpr double NOTHING = 1e-6;
  return std::abs(at.xy) < NOTHING && std::abs(at.yx) < NOTHING;
}

// Cairo cannot draw a picture that is shrunk to a line.
bool IsFlat(const Transform& at) { return std::abs(at.xx * at.yy - at.xy * at.yx) < 1e-6; }

PicturePtr WhitePixel() {
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1, 1);
  cairo_t* cr = cairo_create(surface);
  cairo_set_source_rgb(cr, 1, 1, 1);
  cairo_paint(cr);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

}  // namespace

bool IsOnlyWeaker(bool additive, Colour colour) {
  return additive && colour.r == colour.g && colour.g == colour.b && colour.r <= 1;
}

Easel::Easel(Pictures& pictures, Typesetter& typesetter)
    : pictures_(pictures), typesetter_(typesetter), white_(WhitePixel()) {}

void Easel::SetWindow(const Box& shown, double scale) {
  shown_ = shown;
  scale_ = scale;
}

void Easel::Begin(const Placed& next, const Transform& to_window) {
  placed = &next;
  at = to_window;
  crop = shown_;
  part_ = 0;
  moves = changes = is_unfinished = false;
}

void Easel::Put(const PicturePtr& picture, const Transform& to_object, const Style& style) {
  const Transform to = at * to_object;
  const Rect covered = Around(to, {0, 0, double(picture->width()), double(picture->height())});
  // The part is counted even if nothing is put in the end, so the numbers of the later parts do
  // not depend on what is visible.
  Patch patch{.object = placed->object->id, .part = part_++, .source = picture, .at = to};
  patch.alp = std::min(1.0, style.alp * placed->alp);
  patch.additive = style.additive;
  Colour colour = style.colour;
  // Grey light of 0.5 at an alp of 0.8 becomes plain light at 0.4, so light that fades by its
  // colour keeps using one copy.
  if (IsOnlyWeaker(patch.additive, colour)) patch.alp *= std::exchange(colour, {}).r;
  Box box = PixelsAround(covered);
  if (Common(box, crop).IsEmpty() || patch.alp <= 0 || IsFlat(to)) return;

  const bool is_huge = covered.w * covered.h > 2 * double(shown_.Area());
  // As all things are when a close-up begins to grow. The smaller a copy, the longer it takes to make.
  const bool is_speck = covered.w < SPECK * picture->width() && covered.h < SPECK * picture->height();
  if (IsUpright(to) && picture->is_even()) {
    if (!moves) box = PixelsIn(covered);
    patch.picture = copies.Get(picture, 1, 1, colour);
    patch.at = Move({covered.x, covered.y}) * Transform{covered.w, 0, 0, covered.h, 0, 0};
  } else if (!IsUpright(to) || changes || is_speck || (is_huge && (moves || to.xx < 0 || to.yy < 0))) {
    patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
  } else if (is_huge) {
    // A copy of what is seen of it.
    box = PixelsIn(covered);
    const Box seen = Common(box, shown_);
    patch.picture = copies.Get(picture, box, seen, colour);
    if (patch.picture) {
      patch.at = Move({double(seen.x0), double(seen.y0)});
    } else {
      // The copy at the picture's own size is never null, so there is something to show until the
      // better one has come.
      patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
      is_unfinished = true;
    }
  } else {
    // A copy of just this size: it is drawn much faster, and sharper, than by a transform.
    const bool is_between_pixels = moves && !picture->is_soft();
    if (!moves) box = PixelsIn(covered);
    // What moves takes its rounded size, not that of its box, which may change by a pixel on the
    // way and call for another copy each time: 100.4 stays 100 wherever it is. Neither side may
    // become 0.
    const int w = std::max(1, moves ? int(std::lround(covered.w)) : box.x1 - box.x0);
    const int h = std::max(1, moves ? int(std::lround(covered.h)) : box.y1 - box.y0);
    patch.picture = copies.Get(picture, to.xx < 0 ? -w : w, to.yy < 0 ? -h : h, colour);
    if (patch.picture) {
      patch.at = is_between_pixels ? Move({covered.x, covered.y})
                                   : Move({std::round(covered.x), std::round(covered.y)});
    } else {
      patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
      is_unfinished = true;
    }
  }
  patch.box = Common(box, crop);
  patch.cut = patch.box != box;
  patches.push_back(std::move(patch));
}

void Easel::PutSparks(const Effect& effect, const std::vector<Spark>& sparks, const Transform& to_object,
                      double alp) {
  if (sparks.empty() || effect.picture.empty()) return;
  const PicturePtr picture = pictures_.Get(effect.picture);
  const Transform to_middle = Move(Vec{picture->width() / -2.0, picture->height() / -2.0});
  for (const Spark& spark : sparks) {
    Put(picture, to_object * Transform::Of(spark.at, {spark.Size(), spark.Size()}, spark.angle) * to_middle,
        {alp * spark.Strength(), effect.colour * placed->colour, effect.additive});
  }
}

void Easel::PutText(const std::string& text, const Writing& writing, Vec corner, const Style& style) {
  // Letters are set at their true size on the screen only if that holds still and is the same both
  // ways. Otherwise they are set at the window's scale and transformed, which spares new letters
  // in each frame.
  const bool is_even = !changes && IsUpright(at) && at.xx > 0 && std::abs(at.xx - at.yy) < 1e-6;
  const double scale = is_even ? at.xx : scale_;
  const PicturePtr letters = typesetter_.Draw(text, writing, style.colour, scale);
  // The colour is already in the letters, so the style passes none; 1 / scale takes their pixels
  // back to the object's units.
  Put(letters, Move(corner) * Scale(1 / scale), {style.alp, {}, style.additive});
}

void Easel::PutBlock(const Rect& rect, const Style& style) {
  Put(white_, Move({rect.x, rect.y}) * Transform{rect.w, 0, 0, rect.h, 0, 0}, style);
}

// Where an object is put together from its pictures. Each becomes a patch for the canvas, in a copy of just the size
// that it is drawn at.
#pragma once

#include <string>
#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/copies.h"
#include "engine/drawing/pictures.h"
#include "engine/geometry.h"
#include "engine/scene/particles.h"
#include "engine/scene/scene.h"

class Typesetter;

inline Transform Move(Vec by) { return {1, 0, 0, 1, by.x, by.y}; }
inline Transform Scale(double k) { return {k, 0, 0, k, 0, 0}; }

struct Style {
  double alp = 1;
  Colour colour;
  bool additive = false;
};

// Light that is grey is only weaker, and needs no copy for it.
bool IsOnlyWeaker(bool additive, Colour colour);

class Easel {
 public:
  Easel(Pictures& pictures, Typesetter& typesetter);

  // The part of the window that shows the field, and its pixels per field unit.
  void SetWindow(const Box& shown, double scale);

  // --- The object that is being put together
  void Begin(const Placed& next, const Transform& to_window);
  const Placed* placed = nullptr;
  Transform at;  // from the object's space to the window
  Box crop;
  bool moves = false;          // then it need not keep to whole pixels
  bool changes = false;        // its size or angle: a copy of just that size is not worth the time
  bool is_unfinished = false;  // some of it comes only with a later frame

  // `to_object` takes the picture's pixels to the object's space.
  void Put(const PicturePtr& picture, const Transform& to_object, const Style& style);
  void PutSparks(const Effect& effect, const std::vector<Spark>& sparks, const Transform& to_object,
                 double alp);
  void PutText(const std::string& text, const Writing& writing, Vec corner, const Style& style);
  void PutBlock(const Rect& rect, const Style& style);

  // Of all objects, back to front.
  std::vector<Patch> patches;
  Copies copies;

 private:
  Pictures& pictures_;
  Typesetter& typesetter_;
  const PicturePtr white_;
  Box shown_;
  double scale_ = 1;
  int part_ = 0;
};

// Pictures made ready for the canvas: scaled, tinted or stretched once and kept, so that a frame only copies
// them.
#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/recent.h"
#include "engine/scene/scene.h"

// The least x and y of all points.
Vec Corner(const Mesh& mesh);

class Copies {
 public:
  Copies();
  ~Copies();

  // What takes long is made beside the frame loop. Null until it has come.

  // The picture at just that size in pixels; a negative one mirrors it. At its own size, or as one pixel, it is always
  // there at once.
  PicturePtr Get(const PicturePtr& picture, int width, int height, Colour tint);
  // The part that is seen of a picture that fills the box.
  PicturePtr Get(const PicturePtr& picture, const Box& box, const Box& seen, Colour tint);
  // The picture's cells, each stretched between its corners. `scale` is that of the output. The result begins
  // at the Corner of the mesh.
  PicturePtr Get(const PicturePtr& picture, const Mesh& mesh, double scale);
  // Only what the hand of a clock has passed over after that part of its way round; it moves by whole degrees.
  PicturePtr Get(const PicturePtr& picture, double sweep);

  // By how much of 255 the picture can change what it covers, or adds its light to.
  int StrengthOf(const PicturePtr& picture, bool additive);

  // Whether some are still being made, for any painter.
  static bool AreAwaited();

  // After each paint. Drops what has not been used for long, or since much else was made.
  void Age();

 private:
  struct Key {
    const Picture* picture;
    std::uint32_t tint;
    std::vector<double> shape;
    friend bool operator==(const Key&, const Key&) = default;
  };
  struct Hash {
    std::size_t operator()(const Key& key) const;
  };
  struct Copy {
    std::weak_ptr<const Picture> of;  // another picture may come to lie at the address of one that is gone
    PicturePtr picture;
  };
  template <class Make>
  PicturePtr Get(const PicturePtr& picture, const Key& key, long pixels, const Make& make);

  class Workshop;
  struct Order;
  std::unique_ptr<Workshop> workshop_;
  std::unordered_map<Key, std::shared_ptr<Order>, Hash> orders_;
  long pixels_at_once_ = 0;  // made by the frame loop since the last paint

  Recent<Key, Copy, Hash> copies_;
  struct Strength {
    std::weak_ptr<const Picture> of;
    int strength;
  };
  std::unordered_map<const Picture*, Strength> strengths_;  // of light
  int paints_ = 0;                                          // since copies were last dropped
  long new_pixels_ = 0;
};

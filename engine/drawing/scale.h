// Scales pictures with a cubic filter: sharper than cairo's fast filter, and much faster than its best one.
#pragma once

#include <vector>

#include "engine/drawing/canvas.h"
#include "engine/drawing/pictures.h"

// A part of the picture at its new size. So many threads share the work; more than one only for the frame loop.
PicturePtr Scaled(const Picture& picture, int width, int height, const Box& part, int bands);

// Where a picture is cut along one side, in its own pixels, and where these places come to lie; both rise from 0 on.
struct Stretch {
  std::vector<double> cuts, places;
};
// Each cell between two cuts is stretched by itself.
PicturePtr Stretched(const Picture& picture, const Stretch& across, const Stretch& down, int bands);

// Frames of nine cells, fitted to what they hold: the corners keep their size, the rest stretches.
#pragma once

#include <string>

#include "engine/scene/scene.h"

// How the frames of one widget are fitted. Each size counts for itself: a width or height of 0 sets no bound.
struct FrameLook {
  Vec corner, mid;  // of the cells; no frame is smaller than two corners and a middle
  Vec border;       // added to the size of the content
  Vec min, max;
  Vec fixed;  // whatever the content
};

// Shrinks a picture until it is no larger than the box.
void FitPicture(Scene& scene, Name picture, Vec box);

// The size of the frame around a content of that size.
Vec GetParamsForGrid(const FrameLook& look, Vec content);

// Lays out the grid "grd_NAME" around its own middle, together with the points that mark its edges and
// corners: "pnt_NAME_top", "pnt_NAME_rgt_top" and so on, as far as they are there.
void FrameGridSet(Scene& scene, const std::string& name, Vec size, const FrameLook& look,
                  Here here = Here::current());

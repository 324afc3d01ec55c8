// Draws pictures that are turned, mirrored or scaled, several times as fast as cairo does.
#pragma once

#include "engine/drawing/canvas.h"

// The part of the patch inside the box. Each new pixel is mixed of the four that lie around its place in the picture.
void Blend(const Patch& patch, const Box& box, cairo_surface_t* target);

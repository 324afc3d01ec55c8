// Texts that must fit their boxes, whatever their length and their alphabet.
#pragma once

#include "engine/scene.h"

// Makes the letters smaller until the wrapped text is no higher than that; a short text keeps the size that
// the scene data gave it.
void FitText(Scene& scene, Name text, double height);

// Texts that must fit their boxes, whatever their length and their alphabet.
#pragma once

#include "engine/scene/scene.h"

// Makes the letters smaller until the text is no larger than the box; a side of 0 sets no bound. A short text
// keeps the size that the scene data gave it.
void FitText(Scene& scene, Name text, Vec box);
// The same, and wraps it: as many lines as the box's width needs, but of like length, so that no word is left alone on
// the last one.
void WrapText(Scene& scene, Name text, Vec box);

// Writes the text of a key out, letter by letter, in that time.
void PrintText(Scene& scene, Name text, const std::string& key, double seconds = 3, Action end = {});
// Shows all of it at the next tick; the end action runs.
void ShowText(Scene& scene, Name text);

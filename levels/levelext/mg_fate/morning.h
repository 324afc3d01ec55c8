// How the dream ends: the things come down from the stars and are laid on a table, the dial runs on from ten past three,
// and the sun takes its place in the middle of it.
#pragma once

#include "engine/scene/scene.h"

// So many seconds since the last thing has come to its place; 0 for the night. Until then the dial only tries: `strain`,
// up to 1, brings it towards eleven past three.
void ShowMorning(Scene& scene, double seconds, double strain);

// From 0 to 1 as the value goes from one to the other, and the same with a soft beginning and end.
double Part(double value, double from, double to);
double SoftPart(double value, double from, double to);

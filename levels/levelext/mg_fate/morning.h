// How the dream ends: the things come down from the stars and are laid on a table, the dial runs on from ten past three,
// and the sun takes its place in the middle of it.
#pragma once

#include "engine/scene/scene.h"

// So many seconds since the last thing has come to its place; 0 for the night.
void ShowMorning(Scene& scene, double seconds);

// From 0 to 1 as the value goes from one to the other, and the same with a soft beginning and end.
double Part(double value, double from, double to);
double SoftPart(double value, double from, double to);

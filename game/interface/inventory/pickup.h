// How something found is celebrated: it lights up where it is, in a burst of stars, and fades away.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Level;

// The object takes no more clicks; it is drawn above the interface meanwhile, and deleted before the end
// action runs. The whole takes `seconds`.
void PickUp(Level& level, const std::string& object, double seconds, Action end = {},
            Here here = Here::current());
// Its place closes meanwhile: it goes with it, without the end action.
void LeaveBehind(Scene& scene, const std::string& object);

// The same for what is taken in passing, which stays where it is: a copy of it lights up and fades. Whoever takes it
// removes it in the end action.
void FlashOver(Level& level, const std::string& object, Action end = {}, Here here = Here::current());

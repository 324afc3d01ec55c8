// Layers of a place that shift a little against the pointer's way, the near ones more than the far ones, so that the
// picture gains depth.
#pragma once

#include <string>
#include <vector>

class Level;

struct Layer {
  std::string object;
  double depth;  // how far it shifts while the pointer goes from one edge of the screen to the other; below 0
                 // against it
  double beside = 0;  // how far it stands aside in a window that shows only the field
};

// From now on, for as long as time passes in the place. The layers rest where the scene data put them.
// `across` is how much of their depth they show sideways.
void ShiftLayers(Level& level, const std::string& place, const std::vector<Layer>& layers, double across = 1);

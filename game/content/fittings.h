// What many places are fitted with: lights under the pointer, displays at the edge of the window.
#pragma once

#include <functional>
#include <string>

#include "game/content/place.h"
#include "game/interface/controls/fades.h"

// Is told when the pointer comes to the object, and when it goes; beside the cursor that its row gives it.
void OnPoint(Place& place, const std::string& object, std::function<void(bool there)> point);
// Then the light over the object comes up, evenly.
void LightUp(Place& place, const std::string& object, const std::string& light,
             double seconds = HOVER_SECONDS);
// It shines for as long as the test says, which knows whether the pointer is there.
void LightUp(Place& place, const std::string& object, const std::string& light,
             std::function<bool(bool there)> shines, Curve curve = Curve::LINEAR);

// The same among the rows.
struct Highlight {
  std::string object, light;
  double seconds = HOVER_SECONDS;

  void Install(Place& place) const { LightUp(place, object, light, seconds); }
};

// A display that stands near the edge of the window, and goes out with it in a wide one.
struct AtEdge {
  std::string object;
  double goes_out = 171;  // so far, in the widest window

  void Install(Place& place) const;
};

// An item that does nothing there, although anybody would try it. Among the rows it gives the answer, in place of a "no".
#pragma once

#include <string>

#include "game/content/place.h"
#include "game/content/steps.h"

struct Misuse {
  std::string item;
  std::string object;
  Steps play;

  void Install(Place& place) const;
};

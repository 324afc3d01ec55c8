// An item that does nothing there, although anybody would try it. Among the rows it gives the answer, in place of a "no".
#pragma once

#include <string>

#include "game/content/place.h"
#include "game/content/steps.h"

struct Misuse {
  std::string item;
  std::string object;
  Steps play;
  Condition when = {};  // for an answer that would not be true for ever

  void Install(Place& place) const;
};

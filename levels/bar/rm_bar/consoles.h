// The three consoles on the counter. Each opens large, slides its cover off and leads into its chapter.
#pragma once

#include "game/content/place.h"

namespace bar {

Row ConsoleOf(int chapter);

// The console as it lies on the counter, and where.
std::string SmallConsole(int chapter);
Vec PlaceOfConsole(int chapter);

}  // namespace bar

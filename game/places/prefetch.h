// Pictures are decoded when they are first drawn, unless somebody has asked for them before: then it is done
// beside the running frames.
#pragma once

#include <string>

class Level;

// All that the object and those below it show. Without a window there is no frame that must not wait, and
// nothing is done.
void Prefetch(Level& level, const std::string& root);

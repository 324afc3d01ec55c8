// A room of a chapter, seen from the menu. It is built from the room's own scene data, so it has its people and things
// as the player knows them, and follows whatever is painted anew there.
#pragma once

#include <string>

class Level;

// The group is the room's field, and should take no input. What it held before is gone.
void ShowMiniature(Level& level, const std::string& group, const std::string& chapter,
                   const std::string& room);

// What the map marks when it opens.
#pragma once

#include <map>
#include <string>

class Level;

struct RoomMarks {
  bool task = false;  // something can be done there now, beside a search in a scene of its own and the way on
  bool collect = false;  // a piece of the picture puzzle is still there
};

// By the rooms' names without prefix: "cellar".
std::map<std::string, RoomMarks> FindMapMarks(const Level& level);

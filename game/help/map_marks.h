// What the map marks when it opens: in its rooms, and in the player's own bag.
#pragma once

#include <map>
#include <string>

class Level;

struct RoomMarks {
  bool task = false;     // something can be done there now, beside a search in a scene of its own
  bool collect = false;  // a piece of the picture puzzle is still there
};

// By the rooms' names without prefix: "cellar".
std::map<std::string, RoomMarks> FindMapMarks(const Level& level);

// A composite item in the bar, "inv_compass", in whose panel something can be done now; empty when there is none.
std::string FindItemToWorkOn(const Level& level);

// How a player gets from one place of a level to another: by gates, close buttons, the bar and the map. The
// developers' bot goes by it, and so do the players of the tests.
#pragma once

#include <string>
#include <vector>

class Level;
struct HintRecord;

// Places go by their names: "rm_cellar", "zz_chest", "ho_attic", "mg_shrine" or, for a panel, "inv_compass".
std::string PlaceOf(const HintRecord& step);

// What to click next, one after the other, to get nearer to a place that is not in front; nothing when no way leads
// there. The map serves from so many rooms away, and wherever no gate does.
std::vector<std::string> ClicksTowards(Level& level, const std::string& place, std::size_t map_from);

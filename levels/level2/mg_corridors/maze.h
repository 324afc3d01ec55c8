// The hospital as the Watchman remembers it: twelve forks and sixteen dead ends, which form a tree.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/geometry.h"

namespace level2 {

enum class Way { LEFT, FORWARD, RIGHT };

enum class Fright {
  NOTHING,
  KIT,
  CREATURE,  // crosses at every arrival, and costs nothing
  // Scares: the first time they cost a segment of the meter.
  DOLL,
  GHOST,
  CHAINS,
  // Traps: each time they cost a segment, and the player wakes at the start.
  PHOBIA,
  SPIKES,
  SAW,
};

struct Spot {
  std::string_view name;  // "7" is a fork, "7_right" a dead end
  std::string_view previous;
  Way way;  // from there to here
  Vec on_map;
  int heading;  // on the map, in quarter turns clockwise from the right
  Fright fright = Fright::NOTHING;

  bool IsDeadEnd() const { return name.find('_') != name.npos; }
  bool HasScare() const { return fright >= Fright::DOLL && fright <= Fright::CHAINS; }
  bool HasTrap() const { return fright >= Fright::PHOBIA; }
};

constexpr std::string_view MAZE_START = "1", MAZE_EXIT = "13";

std::span<const Spot> Spots();
const Spot& SpotCalled(std::string_view name);
// Null where there is no door.
const Spot* Behind(const Spot& spot, Way door);

}  // namespace level2

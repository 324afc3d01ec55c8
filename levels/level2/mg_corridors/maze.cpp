#include "levels/level2/mg_corridors/maze.h"

#include <algorithm>

namespace level2 {
namespace {

using enum Way;
using enum Fright;

constexpr int EAST = 0, SOUTH = 1, WEST = 2, NORTH = 3;

constexpr Spot SPOTS[] = {
    {"1", "", FORWARD, {-212, -10}, EAST},
    {"1_forward", "1", FORWARD, {-123, -11}, EAST, PHOBIA},
    {"2", "1", LEFT, {-145, -38}, NORTH},
    {"2_left", "2", LEFT, {-167, -87}, WEST},
    {"3", "1", RIGHT, {-148, 28}, SOUTH, DOLL},
    {"3_right", "3", RIGHT, {-167, 59}, WEST, KIT},
    {"3_forward", "3", FORWARD, {-146, 79}, SOUTH},
    {"4", "2", RIGHT, {-110, -87}, EAST, GHOST},
    {"4_left", "4", LEFT, {-47, -104}, NORTH},
    {"5", "4", FORWARD, {-21, -86}, EAST, CREATURE},
    {"5_forward", "5", FORWARD, {48, -84}, EAST},
    {"5_left", "5", LEFT, {27, -109}, NORTH, SAW},
    {"6", "4", RIGHT, {-50, -43}, SOUTH},
    {"6_left", "6", LEFT, {-25, 11}, EAST, KIT},
    {"7", "6", FORWARD, {-51, 52}, SOUTH},
    {"7_forward", "7", FORWARD, {-48, 128}, SOUTH},
    {"7_right", "7", RIGHT, {-75, 107}, WEST, SPIKES},
    {"8", "7", LEFT, {-12, 107}, EAST, CREATURE},
    {"8_forward", "8", FORWARD, {72, 108}, EAST, SAW},
    {"9", "8", LEFT, {51, 78}, NORTH, CHAINS},
    {"9_forward", "9", FORWARD, {53, 11}, NORTH, KIT},
    {"10", "9", RIGHT, {89, 35}, EAST, GHOST},
    {"10_forward", "10", FORWARD, {166, 35}, EAST, KIT},
    {"11", "10", LEFT, {149, -6}, NORTH, DOLL},
    {"11_forward", "11", FORWARD, {149, -58}, NORTH, SPIKES},
    {"11_right", "11", RIGHT, {165, -38}, EAST},
    {"12", "10", RIGHT, {147, 73}, SOUTH, CREATURE},
    {"12_forward", "12", FORWARD, {150, 129}, SOUTH, PHOBIA},
    {MAZE_EXIT, "12", LEFT, {}, EAST},
};

}  // namespace

std::span<const Spot> Spots() { return SPOTS; }

const Spot& SpotCalled(std::string_view name) {
  const Spot* found = std::ranges::find(SPOTS, name, &Spot::name);
  return found == std::end(SPOTS) ? SPOTS[0] : *found;
}

const Spot* Behind(const Spot& spot, Way door) {
  const Spot* found = std::ranges::find_if(
      SPOTS, [&](const Spot& next) { return next.previous == spot.name && next.way == door; });
  return found == std::end(SPOTS) ? nullptr : found;
}

}  // namespace level2

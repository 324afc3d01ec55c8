// The levels that the players of these tests get through. A level adds its name once its walkthrough.txt is there.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <string>
#include <tuple>

#include "tests/driver.h"

inline auto PlayedLevels() {
  return testing::Values<std::string>("sample", "bar", "level1", "level2", "level3", "levelext");
}

// Of so many moments a test looks at every Nth, so that about `wanted` are left. With VELTRANE_FULL in the environment
// it looks at all of them.
inline int EveryNth(std::size_t moments, std::size_t wanted) {
  return std::getenv("VELTRANE_FULL") ? 1 : int(std::max<std::size_t>(1, moments / wanted));
}

// Nobody watches, so time may pass as on a very slow machine.
constexpr double HURRIED_TICK = 0.1;

// A long play is cut into parts, which run side by side.
using LevelPart = std::tuple<std::string, int>;
inline auto LevelParts(int parts) { return testing::Combine(PlayedLevels(), testing::Range(0, parts)); }

inline std::string LevelName(const testing::TestParamInfo<std::string>& info) { return info.param; }
inline std::string PartName(const testing::TestParamInfo<LevelPart>& info) {
  return std::get<0>(info.param) + "_" + std::to_string(std::get<1>(info.param));
}

// How many pictures a second the window shows.
#pragma once

#include <chrono>

#include "engine/engine.h"

class FrameRate {
 public:
  // Since the last call.
  double Count(const Engine& engine) {
    const auto now = Clock::now();
    const std::chrono::duration<double> passed = now - std::exchange(since_, now);
    const std::uint64_t shown = engine.frames - std::exchange(frames_, engine.frames);
    return double(shown) / passed.count();
  }

 private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point since_ = Clock::now();
  std::uint64_t frames_ = 0;
};

// Work on the lines of a picture, shared among threads.
#pragma once

#include <thread>
#include <vector>

// Calls `work(top, bottom)` for each of so many bands of the lines from 0 to `height`, side by side, and waits for all.
template <class Work>
void InBands(int height, int bands, const Work& work) {
  std::vector<std::jthread> others;
  for (int n = 1; n < bands; ++n) others.emplace_back(work, height * n / bands, height * (n + 1) / bands);
  work(0, height / bands);
}

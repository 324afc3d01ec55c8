// One of several pages, from 1. After the last comes the first, and before the first the last.
#pragma once

#include <string>

struct Pages {
  int count, number = 1;

  int After(int by) const { return (number - 1 + by + count) % count + 1; }
  std::string Text() const { return std::to_string(number) + "/" + std::to_string(count); }
};

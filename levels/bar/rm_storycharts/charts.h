// What the three charts show: every way that a chapter could have gone, and the one that it went.
#pragma once

#include <set>
#include <vector>

class Progress;

namespace bar {

constexpr int CHARTS = 3;

struct Block {
  enum class Kind { HEADING, OPTION, OUTCOME };
  int number;
  Kind kind;
  int row;
  double column;           // from -1 to 1
  bool is_long;            // alone in the middle of its row
  std::vector<int> after;  // the blocks that lead to it
};

// Charts count from 1, like their chapters.
std::vector<Block> BlocksOf(int chart);

struct Path {
  std::set<int> lit, framed;  // what is lit is framed too
  int ending = 0;             // from 1, the worst, to 3; 0 before there is one
};

Path PathTaken(const Progress& progress, int chart);

}  // namespace bar

#include "levels/bar/rm_storycharts/charts.h"

#include <algorithm>
#include <sstream>
#include <string>

#include "game/player/answers.h"

namespace bar {
namespace {

// --- The blocks

// Rows from the top, divided by "|". "#" marks a heading and "?" an option; "." keeps a column free. A block follows
// the one above it, or the whole row above if there is none, unless "<" tells which.
constexpr const char* LAYOUTS[CHARTS] = {
    "#1 | ?2 ?3 ?4 | 5<2,4 6<3 | #7 | ?8 ?9 ?10 | 11<8 12<9,10 | 13 | #14 | #15 | ?16 ?17 | 18 19 |"
    "#20 | ?21 ?22 | 23 24 | #25 | #26 | ?27 ?28 | 29 30 | #31 | ?32 ?33 ?34 | 35 36 37 | 38 |"
    "#39 | ?40 ?41 ?42 | 43 44 45",

    "#1 | ?2 ?3 ?4 | 5<2,4 6<3 | #7 | #8 | ?9 ?10 ?11 | 12 13 14 | #15 | #16 | ?17 ?18 | 19 20 |"
    "#21 | #22 | ?23 ?24 ?25 | 26<23,25 27<24 | 28 29 | #30 | #31 | ?32 ?33 ?34 | 35<32,34 36<33 |"
    "#37 | #38 | ?39 . ?40 | . . 41 | . . 42 | . 43 44 | 45<39 46 47",

    "#1 | ?2 ?3 ?4 | 5<2,4 6<3 | #7 | #8 | ?9 ?10 ?11 | 12<9,11 13<10 | 14 15 |"
    "#16 | ?17 . ?18 | . . 19 | . 20 21 | . 22 23 | #24<17,22,23 | #25 | ?26 ?27 ?28 | 29<26,27 30<28 |"
    "#31 | ?32 . ?33 | 34 . 35 | . . 36 | . 37 38 | . 39 40 | #41<34,39,40 | #42 | ?43 ?44 ?45 | 46 47 48",
};

std::vector<std::string> Split(const std::string& text, char at) {
  std::vector<std::string> parts;
  std::istringstream stream(text);
  for (std::string part; std::getline(stream, part, at);) {
    if (!part.empty()) parts.push_back(part);
  }
  return parts;
}

std::vector<int> LeadingTo(const std::string& word, const Block& block, const std::vector<Block>& earlier) {
  std::vector<int> named, above, row_above;
  if (const auto mark = word.find('<'); mark != word.npos) {
    for (const std::string& number : Split(word.substr(mark + 1), ',')) named.push_back(std::stoi(number));
    return named;
  }
  for (const Block& other : earlier) {
    if (other.row != block.row - 1) continue;
    row_above.push_back(other.number);
    if (other.column == block.column) above.push_back(other.number);
  }
  return above.empty() || block.is_long ? row_above : above;
}

// --- The way through them

class Walk {
 public:
  explicit Walk(const Progress& progress) : progress_(progress) {}

  // How it went, from 1; `otherwise` if nobody knows, and 0 before it is done.
  int Outcome(const char* event, int otherwise) const { return OutcomeOf(progress_, event, otherwise); }

  // Lights the blocks that all ways share, and those of the one taken, from 1. False if none was.
  bool Fork(int taken, const std::set<int>& shared, const std::vector<std::set<int>>& ways) {
    if (taken < 1 || taken > std::ssize(ways)) return false;
    Light(shared);
    Light(ways[taken - 1]);
    return true;
  }
  void Light(const std::set<int>& blocks) {
    path.lit.insert(blocks.begin(), blocks.end());
    path.framed.insert(blocks.begin(), blocks.end());
  }

  Path path;

 private:
  const Progress& progress_;
};

void WalkTheVillage(Walk& walk) {
  walk.Fork(walk.Outcome("choice_1_1", 1), {1}, {{2, 5}, {3, 6}, {4, 5}});
  walk.Fork(walk.Outcome("dlg_ghost1", 1), {7}, {{8, 11}, {9, 12}, {10, 12}});
  walk.Fork(walk.Outcome("win_childhoodmemories", 1), {14, 15}, {{16, 18}, {17, 19}});
  walk.Fork(walk.Outcome("dlg_ghost_youthmemories", 2), {20}, {{21, 23}, {22, 24}});
  if (walk.Fork(walk.Outcome("win_memoriesdeath", 1), {31}, {{32, 35}, {33, 36}, {34, 37}})) {
    walk.path.framed.insert(38);
  }
  walk.path.ending = walk.Outcome("see_finalstory1", 1);
  walk.Fork(walk.path.ending, {39}, {{40, 43}, {41, 44}, {42, 45}});
}

void WalkTheCalls(Walk& walk) {
  walk.Fork(walk.Outcome("dlg_friends2", 1), {1}, {{2, 5}, {3, 6}, {4, 5}});
  walk.Fork(walk.Outcome("dlg_friends3", 1), {7, 8}, {{9, 12}, {10, 13}, {11, 14}});
  walk.Fork(walk.Outcome("choice_2_1", 1), {15, 16}, {{17, 19, 37}, {18, 20}});
  walk.Fork(walk.Outcome("choice_2_2", 1), {21, 22}, {{23, 26, 28, 37}, {24, 27, 29}, {25, 26, 28, 37}});
  // Without an answer when both friends are dead.
  walk.Fork(walk.Outcome("dlg_friends5", 4), {30, 31, 37}, {{32, 35}, {33, 36}, {34, 35}, {}});

  const int maze = walk.Outcome("win_corridors", 1);
  walk.Fork(maze, {38}, {{39, 45}, {40}});
  const int shaft = walk.Outcome("see_finalstory2", 2);
  if (maze == 1) walk.path.ending = 1;
  if (maze != 2 || shaft == 0) return;
  walk.path.ending = shaft == 2 ? 2 : 3;
  walk.Fork(walk.path.ending - 1, {}, {{43, 46}, {44, 47}});
  walk.path.framed.insert({41, 42});
}

void WalkTheFilmTown(Walk& walk) {
  walk.Fork(walk.Outcome("dlg_lu1", 3), {1}, {{2, 5}, {3, 6}, {4, 5}});
  walk.Fork(walk.Outcome("choice_3_1", 3), {7, 8}, {{9, 12, 14}, {10, 13, 15}, {11, 12, 14}});
  const int lu = walk.Outcome("see_lusfate", 2);
  walk.Fork(lu, {16}, {{18, 19}, {17}});
  if (lu == 1) walk.Fork(walk.Outcome("dlg_lu2", 2), {}, {{20, 22}, {21, 23}});
  walk.Fork(walk.Outcome("dlg_zud2", 2), {24, 25}, {{26, 29}, {27, 29}, {28, 30}});
  const int zud = walk.Outcome("choice_3_2", 1);
  walk.Fork(zud, {31}, {{32, 34}, {33, 35, 36}});
  if (zud == 2) walk.Fork(walk.Outcome("dlg_zud3", 2), {}, {{37, 39}, {38, 40}});
  walk.path.ending = walk.Outcome("dlg_defeatfears", 1);
  walk.Fork(walk.path.ending, {41, 42}, {{43, 46}, {44, 47}, {45, 48}});
}

}  // namespace

std::vector<Block> BlocksOf(int chart) {
  std::vector<Block> blocks;
  int row = 0;
  for (const std::string& line : Split(LAYOUTS[chart - 1], '|')) {
    const std::vector<std::string> words = Split(line, ' ');
    for (int i = 0; i < std::ssize(words); ++i) {
      const std::string& word = words[i];
      if (word == ".") continue;
      using enum Block::Kind;
      const Block::Kind kind = word[0] == '#' ? HEADING : word[0] == '?' ? OPTION : OUTCOME;
      Block block{std::stoi(word.substr(kind != OUTCOME)), kind, row, i - (words.size() - 1) / 2.0,
                  words.size() == 1};
      block.after = LeadingTo(word, block, blocks);
      blocks.push_back(block);
    }
    ++row;
  }
  return blocks;
}

Path PathTaken(const Progress& progress, int chart) {
  constexpr void (*WALKS[CHARTS])(Walk&) = {WalkTheVillage, WalkTheCalls, WalkTheFilmTown};
  Walk walk(progress);
  WALKS[chart - 1](walk);
  return walk.path;
}

}  // namespace bar

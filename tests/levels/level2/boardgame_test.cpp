// The rules of the clockwork churchyard, and its trap.
#include <deque>
#include <set>

#include "levels/level2/mg_boardgame/board.h"
#include "tests/playing.h"

using level2::Board;
using level2::Point;

namespace {

TEST(BoardRules, TheShortestWinTakes25StepsAndSomeWaysEndNowhere) {
  std::deque<std::pair<Board, int>> boards = {{Board(), 0}};
  std::set<std::string> seen;
  std::set<std::pair<int, int>> dead_ends;
  int shortest = 0;
  for (; !boards.empty(); boards.pop_front()) {
    const auto [board, steps] = boards.front();
    if (board.angel == Board::CRYPT && shortest == 0) shortest = steps;
    if (board.angel == Board::CRYPT || board.IsTrapped() || !seen.insert(Saved(board).dump()).second)
      continue;
    if (board.Offers().empty()) dead_ends.insert({board.angel.line, board.angel.column});
    for (const Point step : board.Offers()) boards.emplace_back(board.After(step), steps + 1);
  }
  EXPECT_EQ(shortest, 25);
  EXPECT_THAT(dead_ends, testing::IsSupersetOf({std::pair{2, 2}, std::pair{1, 4}}));
}

using BoardGame = Playing;

TEST_F(BoardGame, TheFlameSendsEverythingBackToTheStart) {
  Do({"start level2", "read", "goto mg_boardgame"});
  for (const std::string point : {"4_4", "4_3", "4_4", "4_5"}) Do({"click obj_boardgame_move_" + point});
  EXPECT_EQ(Ask("state progress.std.win_boardgame.angel"), "[5,4]");
  EXPECT_EQ(Ask("state progress.std.win_boardgame.get_blue_ball"), "false");
  EXPECT_EQ(Ask("get spr_boardgame_angel alp"), "1.0");
  EXPECT_EQ(Ask("get spr_boardgame_blue_ball_get alp"), "0.0");
}

}  // namespace

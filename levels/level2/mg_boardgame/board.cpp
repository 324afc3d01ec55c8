#include "levels/level2/mg_boardgame/board.h"

#include <algorithm>

namespace level2 {
namespace {

constexpr Point BLUE_BALL{4, 3}, BLUE_RING{1, 2}, BLUE_PLATE{2, 2};
constexpr Point RED_BALL{3, 1}, RED_RING{3, 5}, BEHIND_THE_WALL{2, 5};
constexpr Point FLAME{3, 6}, FLAME_HUB{4, 6};

constexpr Point GRAVES[] = {{1, 1}, {2, 1}, {2, 3}, {2, 4}, {5, 1}, {5, 3}, {5, 5}, {5, 6}};
constexpr Point SKULLS[4][2] = {{{4, 2}, {1, 5}}, {{5, 2}, {1, 6}}, {{4, 2}, {2, 6}}, {{3, 2}, {2, 5}}};

}  // namespace

bool Board::IsOpen(Point point) const {
  if (point.line < 1 || point.line > LINES || point.column < 1 || point.column > COLUMNS) return false;
  if (std::ranges::count(GRAVES, point) + std::ranges::count(SKULLS[green], point) > 0) return false;
  if (point == CRYPT) return blue == SPENT;
  if (point == BLUE_RING) return blue != SPENT;
  if (red == SPENT) return true;
  if (point == RED_RING) return red == CARRIED;
  return point != FLAME_HUB && point != (flame_on_trap ? TRAP : FLAME);
}

std::vector<Point> Board::Offers() const {
  const auto [line, column] = angel;
  std::vector<Point> offers = {
      {line - 1, column}, {line, column - 1}, {line, column + 1}, {line + 1, column}};
  std::erase_if(offers, [this](Point to) {
    const bool through_wall =
        (angel == RED_RING && to == BEHIND_THE_WALL) || (angel == BEHIND_THE_WALL && to == RED_RING);
    return through_wall || !IsOpen(to);
  });
  return offers;
}

Board Board::After(Point step) const {
  Board next = *this;
  next.angel = step;
  next.green = (green + 1) % std::size(SKULLS);
  if (red != SPENT && step != RED_RING) next.flame_on_trap = !flame_on_trap;

  const bool hands_free = blue != CARRIED && red != CARRIED;
  if (step == BLUE_BALL && hands_free && blue == LYING) next.blue = CARRIED;
  if (step == BLUE_RING && blue == CARRIED) next.blue = PLACED;
  if (step == BLUE_PLATE && blue == PLACED) next.blue = SPENT;
  if (step == RED_BALL && hands_free && red == LYING) next.red = CARRIED;
  if (step == RED_RING && red == CARRIED) next.red = SPENT;
  return next;
}

Value Saved(const Board& board) {
  return {{"angel", {board.angel.line, board.angel.column}},
          {"green", board.green + 1},
          {"blue", {board.blue >= Board::PLACED, board.blue == Board::SPENT}},
          {"red", {board.red == Board::SPENT, board.flame_on_trap ? 2 : 1}},
          {"get_blue_ball", board.blue == Board::CARRIED},
          {"get_red_ball", board.red == Board::CARRIED}};
}

Board Restored(const Value& state) {
  const auto is = [](const Value& flag) { return flag.get<bool>(); };
  const Value &blue = state["blue"], &red = state["red"];
  return {{state["angel"][0], state["angel"][1]},
          state["green"].get<int>() - 1,
          is(blue[1])                  ? Board::SPENT
          : is(blue[0])                ? Board::PLACED
          : is(state["get_blue_ball"]) ? Board::CARRIED
                                       : Board::LYING,
          is(red[0])                  ? Board::SPENT
          : is(state["get_red_ball"]) ? Board::CARRIED
                                      : Board::LYING,
          red[1] == 2};
}

}  // namespace level2

#include "game/content/code_lock.h"

CodeLock::CodeLock(Place& place, const Setting& setting, std::vector<Wheel> wheels, int signs)
    : Puzzle(place, setting), wheels_(std::move(wheels)), signs_(signs) {
  for (std::size_t i = 0; i < wheels_.size(); ++i) Clickable(wheels_[i].object, [this, i] { Click(i); });
}

Value CodeLock::Signs(int Wheel::*sign) const {
  Value signs = Value::array();
  for (const Wheel& wheel : wheels_) signs.push_back(wheel.*sign);
  return signs;
}

void CodeLock::Draw() {
  for (std::size_t i = 0; i < wheels_.size(); ++i) DrawWheel(wheels_[i].object, State()[i]);
}

std::vector<std::string> CodeLock::Hint() const {
  std::size_t wheel = 0;
  while (wheel + 1 < wheels_.size() && State()[wheel] == wheels_[wheel].wanted) ++wheel;
  return {wheels_[wheel].object};
}

void CodeLock::Click(std::size_t wheel) {
  const int from = State()[wheel];
  Value next = State();
  next[wheel] = from % signs_ + 1;
  const Steps turn = TurnOn(wheels_[wheel].object, from);
  // Whoever leaves the game before it is open has to turn the last wheel again.
  next == Solution() ? Win(turn) : MakeMove(next, turn);
}

// Three stone eyes in the shrine. Turning one turns its right neighbour along; all must look up.
#include <numbers>

#include "game/content/puzzle.h"
#include "game/help/tutorial.h"
#include "tests/sample/sample.h"

namespace {

constexpr int STONES = 3, SIDES = 4;
constexpr double TURN_SECONDS = 0.3;

std::string Stone(int i) { return "spr_shrine_stone" + std::to_string(i + 1); }
double Angle(int side) { return side * 2 * std::numbers::pi / SIDES; }

class Eyes : public Puzzle {
 public:
  explicit Eyes(Place& place) : Puzzle(place, {}) {
    for (int i = 0; i < STONES; ++i) Clickable(Stone(i), [this, i] { TurnFrom(i); });
  }

 private:
  Value Start() const override { return {1, 2, 3}; }
  Value Solution() const override { return {0, 0, 0}; }
  void Draw() override {
    for (int i = 0; i < STONES; ++i) scene.Set(Stone(i), {.ang = Angle(State()[i])});
  }

  void TurnFrom(int first) {
    Value next = State();
    Steps turns;
    for (const int i : {first, (first + 1) % STONES}) {
      const int side = State()[i];
      next[i] = (side + 1) % SIDES;
      turns.push_back(Turn(Stone(i), Angle(side + 1), TURN_SECONDS));
    }
    MakeMove(next, {Together(turns)});
  }
};

}  // namespace

Rows Shrine() { return {Exit{"rm_trail"}, Due{.play = {ShowTutorial(Tutorial::PUZZLE)}}, Own<Eyes>()}; }

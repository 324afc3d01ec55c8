#include <numbers>

#include "game/content/mini_game.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/delays.h"
#include "tests/sample/sample.h"

namespace {

constexpr int STONES = 3;
constexpr int SIDES = 4;
constexpr double TURN_SECONDS = 0.3;

// Three stone eyes in the shrine. Turning one turns its right neighbour along; all must look up.
class Shrine : public MiniGame {
 public:
  Shrine(Level& level, const std::string& name) : MiniGame(level, name, "rm_trail") {}

  void Init() override {
    MiniGame::Init();
    for (int i = 0; i < STONES; ++i) level.scene.Bind(Stone(i), On::PRESS, [this, i] { Turn(i); });
  }

 protected:
  void StartPuzzle() override { State() = {1, 2, 3}; }
  void SolvePuzzle() override { State() = {0, 0, 0}; }
  void ShowPuzzle() override {
    for (int i = 0; i < STONES; ++i) level.scene.Set(Stone(i), {.ang = Angle(State()[i])});
  }

 private:
  static std::string Stone(int i) { return "spr_shrine_stone" + std::to_string(i + 1); }
  static double Angle(int side) { return side * 2 * std::numbers::pi / SIDES; }

  void Turn(int first) {
    level.input_lock.Lock(true);
    for (const int i : {first, (first + 1) % STONES}) {
      const int side = State()[i];
      State()[i] = (side + 1) % SIDES;
      level.scene.Animate(Stone(i), Track::ANGLE,
                          {{0, Angle(side)}, {TURN_SECONDS, Angle(side + 1), Curve::EASE_IN_OUT}});
    }
    level.delays.DelayFunc(TURN_SECONDS, [this] {
      level.input_lock.Lock(false);
      ShowPuzzle();
      if (State() == Value{0, 0, 0}) Win();
    });
  }
};

}  // namespace

ModulePlan MakeShrine() { return Make<Shrine>("mg_shrine"); }

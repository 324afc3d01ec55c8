// The three buttons on the dummy's case. The state is how many have been pressed in the right order.
#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level3/rm_oldsaloon/games.h"

namespace {

constexpr int BUTTONS = 3;
constexpr double PRESS_SECONDS = 0.2;

constexpr Numbered Button{"spr_mannequininaloop_button_"};

class CaseLock : public Puzzle {
 public:
  CaseLock(Place& place, const Step& reward)
      : Puzzle(place, {.needs = "use_dorag_2",
                       .play = {reward},
                       .lasting = {reward},
                       .buttons = false,
                       .saved_as = "count"}) {
    for (int number = 1; number <= BUTTONS; ++number) {
      Clickable(
          Button(number), [=, this] { Press(number); }, [=, this] { return number > Down(); });
      OnPoint(place, Button(number), [=, this](bool there) {
        if (number > Down()) scene.Set(Button(number) + "_glow", {.alp = there ? 0.5 : 0});
      });
    }
  }

 private:
  Value Start() const override { return 0; }
  Value Solution() const override { return BUTTONS; }
  std::vector<std::string> Hint() const override { return {Button(Down() + 1)}; }

  int Down() const { return released_ ? 0 : State().get<int>(); }

  void Press(int number) {
    Steps steps = {PlaySound("aud_clk_button_zz_mannequininaloop"),
                   Fade(Button(number) + "_pressed", 1, PRESS_SECONDS)};
    const bool is_right = number == Down() + 1;
    steps.push_back(Do([=, this](Level&) { released_ = !is_right; }));
    MakeMove(is_right ? Value(number) : State(), steps);
  }

  void Draw() override {
    for (int number = 1; number <= BUTTONS; ++number) {
      for (const char* layer : {"_pressed", "_glow"})
        scene.Set(Button(number) + layer, {.alp = number <= Down() ? 1 : 0});
    }
  }

  bool released_ = false;  // by a wrong press, which is not held against a player who comes back another day
};

}  // namespace

Row level3::CaseButtons(const Step& reward) { return Own<CaseLock>(reward); }

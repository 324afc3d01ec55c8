#include "levels/level1/rm_oldkitchen/latches.h"

#include <cmath>

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"

namespace {

constexpr int LATCHES = 5;
constexpr double TURNED[LATCHES] = {-1.57, 1.57, -1.57, 1.57, 1.57};

// A latch meets another, as that one stands, at these angles: on its way there, and on its way back.
struct Block {
  int latch, by;
  bool by_turned;
  std::optional<double> there, back;
};
constexpr Block BLOCKS[] = {
    {1, 2, false, -0.02, -1.07}, {1, 3, true, -0.48, -0.82}, {2, 3, true, 0.41, 1.55},
    {4, 5, true, {}, 1.45},      {4, 1, true, 0.28, 1.03},   {5, 3, false, 0.02, 0.96},
    {5, 4, false, 0.02, {}},     {5, 1, true, 0.82, 1.53},
};

constexpr Numbered Latch{"obj_window_item_"};

// What is outside tries the shutters.
Step Pull() { return Shake("obj_window_pull", 7, 0.5); }

class Latches : public Puzzle {
 public:
  explicit Latches(Place& place) : Puzzle(place, {.needs = "see_scare1", .saved_as = "value"}) {
    for (int latch = 1; latch <= LATCHES; ++latch) {
      const std::string picture = "spr_window_item_" + std::to_string(latch);
      OnPoint(place, picture, [=, this](bool there) {
        scene.Set(picture + "_outline", {.alp = there ? 1 : 0});
        // The latches that lie over it would hide it.
        scene.Set(Latch(latch), {.z = there ? 2 : 0});
      });
      Clickable(picture, [=, this] { Try(latch); });
    }
  }

  void Skip() override {
    Steps turns = {Wait(2)};
    for (int latch = 1; latch <= LATCHES; ++latch)
      turns.push_back(Turn(Latch(latch), Angle(latch, true), 0.5));
    MakeMove(Solution(), {Together(turns)});
  }

 private:
  Value Start() const override { return std::vector(LATCHES, false); }
  Value Solution() const override { return std::vector(LATCHES, true); }
  void Draw() override {
    for (int latch = 1; latch <= LATCHES; ++latch)
      level.stage.Apply({Put(Latch(latch), {.ang = Angle(latch, IsTurned(latch))})});
  }

  bool IsTurned(int latch) const { return State()[latch - 1]; }
  static double Angle(int latch, bool turned) { return turned ? TURNED[latch - 1] : 0; }

  // Of the latches in its way that are turned, or of those that are not, the first.
  std::optional<double> StopBy(int latch, bool by_turned) const {
    for (const Block& block : BLOCKS) {
      const auto at = IsTurned(latch) ? block.back : block.there;
      if (at && block.latch == latch && block.by_turned == by_turned && IsTurned(block.by) == by_turned)
        return at;
    }
    return {};
  }

  // The angle that a blocked latch jerks to.
  std::optional<double> Jerk(int latch) const {
    const auto open = StopBy(latch, false), turned = StopBy(latch, true);
    return !open || (turned && std::abs(*turned) < std::abs(*open)) ? turned : open;
  }

  void Try(int latch) {
    const bool turned = IsTurned(latch);
    if (const auto stop = Jerk(latch)) {
      return level.stage.Play({PlaySound("aud_clk_block_wrng_mg_window_oldkitchen"),
                               Turn(Latch(latch), *stop, 0.2), Turn(Latch(latch), Angle(latch, turned), 0.2),
                               Pull()});
    }
    Value next = State();
    next[latch - 1] = !turned;
    MakeMove(next, {PlaySound("aud_clk_block_rght_mg_window_oldkitchen"),
                    Turn(Latch(latch), Angle(latch, !turned), 0.3)});
  }
};

}  // namespace

Row level1::WindowLatches() { return Own<Latches>(); }

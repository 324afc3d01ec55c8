// One rope runs from an anchor through ten knots to a second anchor. A knot is dragged to the empty hole, or sent there by
// two clicks. The state says in which hole each knot sits; the anchor before the first sits in none.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level3/rm_cornfield/cornfield.h"

namespace {

constexpr int KNOTS = 10, HOLES = 11;
constexpr double CHOSEN_SCALE = 1.4;
constexpr const char* LAYER = "obj_scarecrow_mmg";

// 0 and 11 are the anchors.
constexpr Numbered Knot{"spr_scarecrow_knot_"}, Hole{"obj_scarecrow_hole_"};
std::string RopeFrom(int knot) {
  return "spr_scarecrow_rope_" + std::to_string(knot) + "_" + std::to_string(knot + 1);
}

struct Rope {
  Vec from, to;

  double DistanceTo(Vec point) const {
    const Vec way = to - from, there = point - from;
    const double part = (there.x * way.x + there.y * way.y) / (way.x * way.x + way.y * way.y);
    return Length(there - way * std::clamp(part, 0.0, 1.0));
  }
  // Ropes have a width, so those that only touch cross, too.
  bool Crosses(const Rope& other) const {
    constexpr double WIDTH = 9, STEP = 0.01;
    for (double part = 0; part < 1 + STEP; part += STEP) {
      if (DistanceTo(other.from + (other.to - other.from) * part) < WIDTH) return true;
    }
    return false;
  }
};

Step FadeLayer(double alp) { return FadeSoftly(LAYER, alp, 0.5); }

class RopeNet : public Puzzle {
 public:
  RopeNet(Place& place, const Step& opens)
      : Puzzle(place, {.name = "net",
                       .needs = "use_pumpkinhead",
                       .lasting = {Put(LAYER, {.visible = false}), opens},
                       .opens = {FadeLayer(0), PlaySound("aud_win_rope_zz_scarecrow"), opens},
                       .saved_as = "knot_hole"}) {
    for (int knot = 1; knot <= KNOTS; ++knot) {
      Draggable(Knot(knot), {.on_take = [=, this] { Choose(knot); },
                             .on_move = [=, this] { TrailRopes(knot); },
                             .on_drop = [=, this] { return Drop(knot); }});
    }
    for (int hole = 1; hole <= HOLES; ++hole) {
      Clickable(
          Hole(hole), [this, hole] { MoveTo(hole); }, [this, hole] { return IsEmpty(hole); });
    }
  }

  void Reset() override {
    chosen_ = 0;
    level.stage.Play({FadeLayer(0), Do([this](Level&) { MakeMove(Start()); }), FadeLayer(1)});
  }
  // The ropes go as they lie.
  void Skip() override {
    is_skipped_ = true;
    MakeMove(State());
  }

 private:
  Value Start() const override { return {0, 1, 4, 2, 7, 5, 3, 11, 9, 8, 10}; }
  Value Solution() const override { return {0, 1, 2, 3, 4, 5, 7, 6, 9, 10, 11}; }

  // Only a click tells. Whoever left the game before the net could open finds the ropes untangled, and clicks once more.
  bool IsSolved() const override {
    if (is_skipped_) return true;
    if (!is_touched_) return false;
    for (int knot = 0; knot <= KNOTS; ++knot) {
      // Neighbours share a knot, and do not count.
      for (int other = knot + 2; other <= KNOTS; ++other) {
        if (RopeAt(knot).Crosses(RopeAt(other))) return false;
      }
    }
    return true;
  }

  void Draw() override {
    for (int knot = 0; knot <= KNOTS; ++knot) {
      const auto [from, to] = RopeAt(knot);
      level.stage.Apply({Stretch(RopeFrom(knot), from, to)});
      if (knot > 0) scene.Set(Knot(knot), {.x = from.x, .y = from.y, .scale = 1});
    }
  }

  Vec PlaceOf(int knot) const {
    const bool is_anchor = knot == 0 || knot > KNOTS;
    const auto& object = scene.Get(is_anchor ? Knot(knot) : Hole(State()[knot].get<int>()));
    return {object.x, object.y};
  }
  Rope RopeAt(int knot) const { return {PlaceOf(knot), PlaceOf(knot + 1)}; }
  bool IsEmpty(int hole) const { return std::count(State().begin(), State().end(), hole) == 0; }

  void Rustle() { level.stage.PlayBeside({PlaySound("aud_clk_rope_up_zz_zz_scarecrow")}); }

  void Choose(int knot) {
    Rustle();
    chosen_ = knot;
    is_touched_ = true;
    MakeMove(State());
    scene.Set(Knot(knot), {.scale = CHOSEN_SCALE});
  }

  // The knot stays chosen, so the next hole moves it on.
  void MoveTo(int hole) {
    if (!chosen_) return;
    Rustle();
    Value next = State();
    next[chosen_] = hole;
    MakeMove(next);
  }

  // --- Dragged there

  void TrailRopes(int knot) {
    const Object& object = scene.Get(Knot(knot));
    const Vec at{object.x, object.y};
    level.stage.Apply(
        {Stretch(RopeFrom(knot - 1), PlaceOf(knot - 1), at), Stretch(RopeFrom(knot), at, PlaceOf(knot + 1))});
  }

  bool Drop(int knot) {
    for (int hole = 1; hole <= HOLES && !level.engine.input.IsCancelled(); ++hole) {
      if (!IsEmpty(hole) || !Overlap(Knot(knot), Hole(hole))) continue;
      MoveTo(hole);
      return true;
    }
    Draw();
    scene.Set(Knot(knot), {.scale = CHOSEN_SCALE});
    return true;
  }

  int chosen_ = 0;  // not saved
  bool is_touched_ = false, is_skipped_ = false;
};

}  // namespace

Row level3::cornfield::Net(const Step& opens) { return Own<RopeNet>(opens); }

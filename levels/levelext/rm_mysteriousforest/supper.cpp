#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/levelext/rm_mysteriousforest/puzzles.h"

namespace {

struct Dish {
  const char* object;
  Vec lies, belongs;
  double z;  // on the plate they stand one before the other
};

constexpr Dish DISHES[] = {
    {"spr_leftthings_offering_bottle", {-268, -66}, {100, 90}, 2},
    {"spr_leftthings_offering_rice", {262, -96}, {130, 130}, 4},
    {"spr_leftthings_offering_mango", {-232, 152}, {110, 140}, 6},
};
constexpr double Z_AT_REST = 1;

// What was put by for later is there as the flap goes up.
Step PocketIsFull() {
  return InOrder({Wait(0.5), Together({Fade("spr_leftthings_offering", 1, 0.3),
                                       Fade("spr_leftthings_animalfang13", 1, 0.3)})});
}

// The state has the name of each thing that is on the plate.
class Dishes : public Puzzle {
 public:
  Dishes(Place& place, const Step& opens)
      : Puzzle(place, {.name = "leftthings",
                       .play = {AtLeisure({Together({opens, PocketIsFull()})})},
                       .lasting = {opens},
                       .buttons = false,
                       .saved_as = "leftthings_gotten"}) {
    for (const Dish& dish : DISHES)
      Clickable(
          dish.object, [&dish, this] { Serve(dish); }, [&dish, this] { return !IsServed(State(), dish); });
    place.Mention({PlaySound("aud_clk_thing_leftthingsex_1")});
  }

 private:
  static bool IsServed(const Value& state, const Dish& dish) { return state.contains(dish.object); }

  Value Start() const override { return EmptyRecord(); }
  Value Solution() const override {
    Value all;
    for (const Dish& dish : DISHES) all[dish.object] = true;
    return all;
  }
  bool IsSolved() const override { return State().size() == std::size(DISHES); }

  std::vector<std::string> Hint() const override {
    for (const Dish& dish : DISHES) {
      if (!IsServed(State(), dish)) return {dish.object};
    }
    return {};
  }

  void Serve(const Dish& dish) {
    Value next = State();
    next[dish.object] = true;
    MakeMove(next, {PlaySound("aud_clk_thing_leftthingsex_1"), Put(dish.object, {.z = dish.z}),
                    Move(dish.object, dish.belongs, 0.5)});
  }

  void Draw() override {
    for (const Dish& dish : DISHES) {
      const bool is_served = IsServed(State(), dish);
      const Vec at = is_served ? dish.belongs : dish.lies;
      level.stage.Apply({Put(dish.object, {.x = at.x, .y = at.y, .z = is_served ? dish.z : Z_AT_REST})});
    }
  }
};

}  // namespace

Row levelext::Supper(const Step& opens) { return Own<Dishes>(opens); }

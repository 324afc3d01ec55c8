// The four morning hours, each with a stack of iron on its head. What lies on top can be lifted and put on another
// stack. An hour whose stack weighs as much as its number comes up a little and opens an eye.
#include <algorithm>
#include <numeric>
#include <set>

#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"

namespace {

// Each from the bottom to the top: what the weights weigh, or their numbers in the scene data.
using Stacks = std::vector<std::vector<int>>;

const std::vector<int> HOURS = {10, 8, 9, 7};
const std::vector<int> WEIGHTS = {5, 3, 4, 2, 3, 5, 1, 1, 2, 2, 2, 1, 3};
const Stacks START = {{5, 3, 4}, {2, 3, 5}, {1, 1, 2, 2}, {2, 1, 3}};
const Stacks SOLUTION = {{5, 3, 2}, {2, 3, 3}, {1, 5, 2, 1}, {1, 4, 2}};
constexpr size_t MOST = 4;

// From the middle of the dial to each stack.
constexpr double DIRECTIONS[] = {0.8, -0.8, 2.4, -2.3};
// Above the head of an hour, which comes up so far when it is right, and when all are.
constexpr double WEIGHT_HEIGHT = 38, LIFTED = 182, PEEKS = 12, IS_FREE = 34;

constexpr Numbered Weight{"obj_release_weight_"};
// What it is lifted by, hidden in the hollow of the next one.
constexpr Numbered Knob{"spr_release_knob_"};
std::string Region(size_t stack) { return "release_region" + std::to_string(stack + 1); }
std::string Clock(size_t stack) { return "obj_" + Region(stack) + "_clock"; }
std::string PlaceAbove(size_t stack) { return "obj_" + Region(stack) + "_enter"; }
std::string Hand(size_t stack) { return "obj_release_arrow" + std::to_string(stack + 1); }

Stacks Weigh(Stacks ids) {
  for (auto& stack : ids) {
    for (int& id : stack) id = WEIGHTS[id - 1];
  }
  return ids;
}

// The weights that make up such stacks.
Stacks Deal(Stacks stacks) {
  std::set<int> dealt;
  for (auto& stack : stacks) {
    for (int& weight : stack) {
      int id = 1;
      while (WEIGHTS[id - 1] != weight || dealt.contains(id)) ++id;
      dealt.insert(weight = id);
    }
  }
  return stacks;
}

std::vector<int> SumsOf(const Stacks& weights) {
  std::vector<int> sums;
  for (const auto& stack : weights) sums.push_back(std::accumulate(stack.begin(), stack.end(), 0));
  return sums;
}

class MorningHours : public Puzzle {
 public:
  explicit MorningHours(Place& place) : Puzzle(place, {.saved_as = "weights"}) {
    for (int id = 1; id <= int(WEIGHTS.size()); ++id) {
      const auto is_free = [this, id] { return lifted_ ? id == lifted_ : IsOnTop(id); };
      Clickable(
          Weight(id), [this, id] { lifted_ ? PutBack() : Lift(id); }, is_free, "CURSOR_USE");
      LightUp(place, Weight(id), Weight(id) + "_light", [=](bool there) { return there && is_free(); });
    }
    for (size_t i = 0; i < HOURS.size(); ++i) {
      Clickable(
          PlaceAbove(i), [this, i] { PutDown(i); }, [this, i] { return CanTake(i); }, "CURSOR_USE");
    }
  }

  void Reset() override {
    LayOut(START);
    MakeMove(START);
  }

  // The uppermost fall onto their stacks.
  void Skip() override {
    LayOut(SOLUTION);
    Steps falls;
    for (size_t i = 0; i < HOURS.size(); ++i) falls.push_back(Fall(i));
    MakeMove(SOLUTION, {Meanwhile({Together(falls)}), Wait(0.39)});
  }

 private:
  Value Start() const override { return START; }
  Value Solution() const override { return SOLUTION; }
  bool IsSolved() const override { return SumsOf(State()) == HOURS; }

  void Draw() override {
    if (Weigh(stacks_) == State().get<Stacks>()) return;  // as the player has seen it move
    stacks_ = Deal(State());
    lifted_ = 0;
    level.stage.Apply({Arrange()});
  }

  // Whoever comes in sees the hands turn to where they point.
  void PreOpen() override { level.stage.PlayBeside({Balance()}); }

  // --- Moves

  bool IsOnTop(int id) const {
    return std::ranges::any_of(stacks_, [id](const auto& one) { return !one.empty() && one.back() == id; });
  }
  bool CanTake(size_t stack) const { return lifted_ && stacks_[stack].size() < MOST; }

  // No move yet: in the saved stacks the weight still lies where it was.
  void Lift(int id) {
    const auto stack =
        std::ranges::find_if(stacks_, [id](const auto& one) { return !one.empty() && one.back() == id; });
    stack->pop_back();
    lifted_ = id;
    from_ = stack - stacks_.begin();
    level.stage.Apply({Hang(id, from_)});
    Rearrange("aud_clk_up_mg_release");
  }
  void PutBack() {
    stacks_[from_].push_back(std::exchange(lifted_, 0));
    level.stage.Apply({LieOnTop(from_)});
    Rearrange("aud_clk_dwn_mg_release");
  }
  void Rearrange(Name sound) {
    level.stage.PlayBeside({PlaySound(sound), Together({Balance(), Arrange()})});
    level.director.Refresh();
  }

  void PutDown(size_t stack) {
    stacks_[stack].push_back(std::exchange(lifted_, 0));
    // An hour comes up or goes down while the player may go on.
    MakeMove(Weigh(stacks_), {Together({Fall(stack), Balance(), Lights()}), Meanwhile({Arrange()})});
  }

  // All at once; only the hands take their time.
  void LayOut(const Stacks& weights) {
    stacks_ = Deal(weights);
    lifted_ = 0;
    level.stage.PlayBeside({Balance()});
    level.stage.Apply({Arrange()});
  }

  // --- What is seen

  std::vector<int> Sums() const { return SumsOf(Weigh(stacks_)); }
  bool IsRight(size_t stack) const { return Sums()[stack] == HOURS[stack]; }
  double Rise(size_t stack) const { return Sums() == HOURS ? IS_FREE : IsRight(stack) ? PEEKS : 0; }
  Vec Above(size_t stack, double head) const { return scene.ToField("obj_" + Region(stack), {0, -head}); }

  // The sums, and the hands: that of an hour which is right points home, the others at the heaviest stack.
  Step Balance() const {
    const std::vector<int> sums = Sums();
    const size_t heaviest = std::ranges::max_element(sums) - sums.begin();
    Steps steps;
    for (size_t i = 0; i < HOURS.size(); ++i) {
      const double direction = DIRECTIONS[IsRight(i) ? i : heaviest];
      if (scene.Get(Hand(i)).ang != direction) steps.push_back(PlaySound("aud_rotate_mg_release"));
      steps.push_back(Turn(Hand(i), direction, 0.4, Curve::LINEAR));
      steps.push_back(Put("txt_" + Region(i) + "_summ", {.literal = std::to_string(sums[i])}));
    }
    return Together(steps);
  }

  Step LieOnTop(size_t stack) const {
    const size_t below = stacks_[stack].size() - 1;
    return Bear(stacks_[stack].back(), stack, below * WEIGHT_HEIGHT + Rise(stack), double(below));
  }

  // The uppermost weight comes down from where a fourth one would lie.
  Step Fall(size_t stack) const {
    const std::vector<int>& weights = stacks_[stack];
    const std::string weight = Weight(weights.back());
    const size_t below = weights.size() - 1;
    const Object& region = scene.Get("obj_" + Region(stack));
    const Vec from = Above(stack, (MOST - 1) * WEIGHT_HEIGHT + Rise(stack));
    Steps fall = {Move(weight, Above(stack, below * WEIGHT_HEIGHT + Rise(stack)), 0.4, Curve::LINEAR)};
    if (below > 0) fall.push_back(Fade(Knob(weights[below - 1]), 0, 0.4));
    return InOrder({Put(weight, {.x = from.x,
                                 .y = from.y,
                                 .z = region.z + 1 + double(below),
                                 .scale = region.scale_x,
                                 .ang = 0}),
                    Together(fall)});
  }

  // Where the lifted weight can go.
  Step Lights() const {
    Steps steps;
    for (size_t i = 0; i < HOURS.size(); ++i) {
      const std::string light = "spr_" + Region(i) + "_enter_glow";
      const Vec place = Above(i, stacks_[i].size() * WEIGHT_HEIGHT + Rise(i));
      steps.push_back(Put(light, {.x = place.x, .y = place.y, .alp = double(CanTake(i))}));
    }
    return Together(steps);
  }

  // Each weight on its stack, and each hour as high and as wide awake as it may be.
  Step Arrange() const {
    Steps steps = {Lights(), Fade("spr_release_dawn", Sums() == HOURS, 0.4)};
    for (size_t i = 0; i < HOURS.size(); ++i) {
      const double rise = Rise(i);
      steps.push_back(Move(Clock(i), {0, -rise}, 0.25));
      steps.push_back(Fade("spr_" + Region(i) + "_peeks", rise == PEEKS, 0.15));
      steps.push_back(Fade("spr_" + Region(i) + "_awake", rise == IS_FREE, 0.15));
      for (size_t k = 0; k < stacks_[i].size(); ++k) {
        const int id = stacks_[i][k];
        steps.push_back(Bear(id, i, k * WEIGHT_HEIGHT + rise, k));
        steps.push_back(Fade(Knob(id), k + 1 == stacks_[i].size(), 0.1));
      }
    }
    if (lifted_) steps.push_back(Hang(lifted_, from_));
    return Together(steps);
  }

  // In the air above a stack, where it swings a little.
  Step Hang(int id, size_t stack) const {
    return Together({Bear(id, stack, LIFTED, 2 * MOST), Sway(Weight(id), Track::ANGLE, -0.04, 0.04, 1.8)});
  }

  // The weight goes to that height above the head of the hour, in the size of what stands there.
  Step Bear(int id, size_t stack, double height, double z) const {
    const Object& region = scene.Get("obj_" + Region(stack));
    return Together({Put(Weight(id), {.z = region.z + 1 + z, .ang = 0}),
                     Move(Weight(id), Above(stack, height), 0.2), Scale(Weight(id), region.scale_x, 0.2)});
  }

  Stacks stacks_ = Stacks(HOURS.size());  // the weights by their numbers, without the lifted one
  int lifted_ = 0;
  size_t from_ = 0;  // the stack that it was taken from, above which it hangs
};

}  // namespace

Rows levelext::Release() { return {Exit{"rm_cave"}, Own<MorningHours>()}; }

// The shadow theatre tells how Suyin died. The player sets its stage, piece before piece, and then works the puppets.
#include <algorithm>
#include <map>

#include "game/content/director.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "levels/level1/level1.h"
#include "levels/level1/mg_memoriesdeath/play.h"

using namespace shadow_play;

namespace {

// The play runs through four acts: scenery, house, cave, over. Clicks on the cards build an order
// of pieces, and a right order moves the state to the house act, where the curtain condition
// starts the puppets. From then on PlayUntil plays a passage and sets wish_ at its end, and wish_
// alone decides which answer plates or puppet the player may use. Answers lead to the cave, and
// laying the girl in its mouth wins. Act, rope and layers are in the saved state; wish_ is not, so
// a reloaded act starts from its beginning.
constexpr const char* EVENT = "win_memoriesdeath";
constexpr const char* WORKINGS = "obj_memoriesdeath_workings";  // the small picture and the cards
constexpr const char* PLAYBILL = "spr_memoriesdeath_decor_hint";
constexpr const char* CARDS = "obj_memoriesdeath_lists";
constexpr const char* ROPE = "spr_memoriesdeath_lover_rope";

constexpr double ROPE_UP = -310, ROPE_DOWN = 100, CARDS_PER_ROPE = -3;
constexpr double SLIDE_SECONDS = 0.4;

// --- The scenery. Its pieces count from 1.

struct Decor {
  Track axis;
  double on_stage, at_rest;
};
// Piece n is at index n - 1. Piece 7 is the only one that moves vertically, from -88 at rest to 86
// on the stage. Pieces 8 and 9 belong to no right order.
constexpr Decor DECORS[] = {{Track::X, 212, -207}, {Track::X, 671, 1150}, {Track::X, 132, -155},
                            {Track::X, 317, -119}, {Track::X, 124, -248}, {Track::X, 556, 1253},
                            {Track::Y, 86, -88},   {Track::X, 793, 1191}, {Track::X, 333, -155}};
constexpr int PIECES = std::size(DECORS);

using Order = std::vector<int>;  // the pieces on the stage, from the back to the front
const Order ONE_RIGHT_ORDER = {7, 6, 5, 4, 3, 2, 1};
// The first stands before the second. Other pieces do not overlap.
constexpr std::pair<int, int> BEFORE[] = {{1, 3}, {1, 7}, {2, 6}, {3, 4}, {4, 5}, {4, 6}};

// From 1; 0 for a piece that is not on the stage.
int Depth(const Order& order, int piece) {
  const auto found = std::ranges::find(order, piece);
  return found == order.end() ? 0 : found - order.begin() + 1;
}

// The permutation test comes first: it refuses missing or surplus pieces, so no depth compared
// afterwards is 0. Several orders pass: 7, 5, 6, 4, 3, 2, 1 is right too, since 5 and 6 are not
// bound to each other.
bool IsRight(const Order& order) {
  return std::ranges::is_permutation(order, ONE_RIGHT_ORDER) && std::ranges::all_of(BEFORE, [&](auto pair) {
           return Depth(order, pair.first) > Depth(order, pair.second);
         });
}

constexpr Numbered Piece{"spr_memoriesdeath_decor_scene1_"};

// Depth and visibility are set before the slide, because SlideOut leaves a piece hidden.
Step SlideIn(int piece, int depth, Curve curve = Curve::EASE_OUT) {
  const Decor& decor = DECORS[piece - 1];
  return InOrder({Put(Piece(piece), {.z = depth, .alp = 1}),
                  Animate(Piece(piece), decor.axis, {{SLIDE_SECONDS, decor.on_stage, curve}})});
}

Step SlideOut(int piece) {
  const Decor& decor = DECORS[piece - 1];
  return InOrder({Animate(Piece(piece), decor.axis, {{SLIDE_SECONDS, decor.at_rest, Curve::EASE_IN}}),
                  Hide(Piece(piece))});
}

// With the rope up at -310 the cards stand at 0; pulled down to 100, they stand at 410 * -3 =
// -1230.
double CardsAt(double rope) { return (rope - ROPE_UP) * CARDS_PER_ROPE; }

Step PullRope(double y) {
  return Together({Animate(ROPE, Track::Y, {{SLIDE_SECONDS, y, Curve::EASE_IN_OUT}}),
                   Animate(CARDS, Track::Y, {{SLIDE_SECONDS, CardsAt(y), Curve::EASE_IN_OUT}})});
}

Step FadeWorkings(double alp) {
  return Together({FadeSoftly(WORKINGS, alp, 0.5), FadeSoftly(ROPE, alp, 0.5)});
}

// The small picture comes last.
Step BringWorkings() {
  return InOrder({Show(WORKINGS), Show(ROPE),
                  Animate(PLAYBILL, Track::ALPHA, {{0, 0}, {SLIDE_SECONDS, 1, Curve::EASE_IN_OUT}})});
}

Step ClearStage() {
  Steps steps = {PullRope(ROPE_UP)};
  for (int piece = 1; piece <= PIECES; ++piece) steps.push_back(SlideOut(piece));
  return Together(steps);
}

// --- The puzzle

// The act is saved, and begins again after a reload; what the play waits for within it is not.
enum Act { SCENERY, HOUSE, CAVE, OVER };
// NOTHING closes all plates and the drag, and lets the curtain start the current act. The two
// answers open two plates each, LAST_WORDS opens MOST_ANSWERS, and GIRL_MOVED frees the puppet.
enum class Wish { NOTHING, CROWD_ANSWER, GIRL_ANSWER, LAST_WORDS, GIRL_MOVED };

// The first two acts are one scene.
Value At(Act act, const Order& order = ONE_RIGHT_ORDER, double rope = ROPE_UP) {
  Value decors;
  for (int piece = 1; piece <= PIECES; ++piece) decors.push_back({{"layer", Depth(order, piece)}});
  // SCENERY and HOUSE both store scene 1, and only IsNowMG separates them; that is why CurrentAct
  // asks for it first.
  return {{"CurrentScene", std::max<int>(act, HOUSE)},
          {"IsNowMG", act == SCENERY},
          {"LoverRopeParams", {{"pos_y", rope}}},
          {"Decors", decors}};
}

class Theatre : public Puzzle {
 public:
  explicit Theatre(Place& place) : Puzzle(place, {.saved_as = BY_FIELDS}) {
    BindWorkings();
    BindPuppets();
    const Condition curtain(
        [this](Level&) { return IsInPlay() && CurrentAct() != SCENERY && wish_ == Wish::NOTHING; });
    place.WhenDue(curtain, [this] {
      // The cave gets here only when no wish is set, as after a reload. Coming from the house,
      // ChangeToCave plays the crowd's return itself.
      CurrentAct() == HOUSE ? PlayUntil(Wish::CROWD_ANSWER, CrowdComes())
                            : PlayUntil(Wish::LAST_WORDS, AskForHerLastWords());
    });
    for (const Steps& steps : {CrowdComes(), CrowdAnswers(2), LastWords(3), SetWalledUp(), CrowdLeaves()})
      place.Mention(steps);
  }

  // The cave act restarts within itself. From the house the player goes back to an empty stage,
  // and the workings, faded out when the scenery was finished, have to be brought back.
  void Reset() override {
    if (CurrentAct() == CAVE) return ChangeToCave({Meanwhile({CrowdAndGirlFade()})});
    wish_ = Wish::NOTHING;
    Steps steps = {PuppetsWithdraw(), ClearStage()};
    if (CurrentAct() == HOUSE) steps.push_back(BringWorkings());
    MakeMove(Start(), {Together(steps)});
  }

  // Skips one act per call. For the scenery the stage is cleared first, then the pieces slide in
  // from 7 at depth 1 to 1 at depth 7, and Arrange accepts the order like the player's own.
  void Skip() override {
    if (CurrentAct() == HOUSE) return ChangeToCave({});
    if (CurrentAct() == CAVE) return WallUp(GirlFadesIn());
    Steps steps = {ClearStage()};
    for (const int piece : ONE_RIGHT_ORDER)
      steps.push_back(SlideIn(piece, Depth(ONE_RIGHT_ORDER, piece), Curve::EASE_IN));
    Arrange(ONE_RIGHT_ORDER, ROPE_UP, steps);
  }

 private:
  Value Start() const override { return At(SCENERY, {}); }
  Value Solution() const override { return At(OVER); }

  void Draw() override {
    const Act act = CurrentAct();
    level.stage.Apply(act == OVER ? SetWalledUp() : act == CAVE ? SetForCave() : SetForHouse());
    if (act == OVER) level.stage.Apply(CrowdLeaves());
    level.stage.Apply({PullRope(RopeAt()), FadeWorkings(act == SCENERY)});
    for (int piece = 1; piece <= PIECES; ++piece) {
      const int depth = Depth(OnStage(), piece);
      level.stage.Apply({depth > 0 ? SlideIn(piece, depth) : SlideOut(piece)});
    }
  }

  Act CurrentAct() const { return State()["IsNowMG"] ? SCENERY : Act(State()["CurrentScene"].get<int>()); }
  double RopeAt() const { return State()["LoverRopeParams"]["pos_y"]; }
  Order OnStage() const {
    std::map<int, int> by_layer;
    // The map sorts the pieces by layer. All pieces off the stage share key 0, which is then
    // erased. Layers 2 for piece 4 and 1 for piece 7 give the order 7, 4.
    for (int piece = 1; piece <= PIECES; ++piece) by_layer[State()["Decors"][piece - 1]["layer"]] = piece;
    by_layer.erase(0);
    Order order;
    for (const auto& [layer, piece] : by_layer) order.push_back(piece);
    return order;
  }
  // The sound is mentioned once, when the action is made during construction; the action itself
  // only plays it.
  Action Sound(const char* sound) {
    place.Mention({PlaySound(sound)});
    return [this, sound] { level.stage.PlayBeside({PlaySound(sound)}); };
  }

  // The pointer does not cover what it moves.
  Action Grasp(const char* sound) {
    return [this, play = Sound(sound)] {
      play();
      level.SetCursor("CURSOR_DEFAULT");
    };
  }

  // --- Setting the stage

  void BindWorkings() {
    const Test setting = [this] { return CurrentAct() == SCENERY; };
    for (int piece = 1; piece <= PIECES; ++piece) {
      Clickable(
          "spr_memoriesdeath_list_" + std::to_string(piece), [this, piece] { MoveDecor(piece); }, setting);
    }
    const auto let_go = [this, sound = Sound("aud_clk_rope_off_memoriesdeath")] {
      sound();
      // The rope's height is taken from the scene, where the drag left it; the order of the pieces
      // stays as it was.
      MakeMove(At(SCENERY, OnStage(), scene.Get(ROPE).y));
      return true;
    };
    Draggable(ROPE,
              {.axis = Axis::Y,
               .bounds = Rect{0, ROPE_UP, 0, ROPE_DOWN - ROPE_UP},
               .slips = true,
               .stops_short = true,
               .lifted = false,
               .on_take = Grasp("aud_clk_rope_on_memoriesdeath"),
               .on_move = [this] { scene.Set(CARDS, {.y = CardsAt(scene.Get(ROPE).y)}); },
               .on_drop = let_go},
              setting);
  }

  // A piece on the stage leaves, and those before it move one layer back: 7, 6, 5 without 6
  // becomes 7, 5, with 5 now at depth 2. A new piece goes to the very front.
  void MoveDecor(int piece) {
    Order order = OnStage();
    const bool leaves = std::erase(order, piece) > 0;
    if (!leaves) order.push_back(piece);
    Arrange(order, RopeAt(),
            {PlaySound("aud_clk_element_mg_memoriesdeath"),
             leaves ? SlideOut(piece) : SlideIn(piece, order.size())});
  }

  void Arrange(const Order& order, double rope, const Steps& sliding) {
    if (!IsRight(order)) return MakeMove(At(SCENERY, order, rope), sliding);
    // The workings fade only after the last piece has slid into place. The state now says HOUSE
    // while wish_ is still NOTHING, which is what the curtain waits for.
    MakeMove(At(HOUSE, order, rope), {InOrder(sliding), FadeWorkings(0)});
  }

  // --- Working the puppets

  void BindPuppets() {
    for (int n = 1; n <= MOST_ANSWERS; ++n) {
      Clickable(
          AnswerPlate(n), [this, n] { Answer(n); }, [this, n] { return n <= AnswersOffered(); });
    }
    const auto drop = [this, sound = Sound("aud_clk_dwn_woman_memoriesdeath")] {
      sound();
      // If she is dropped elsewhere wish_ stays GIRL_MOVED, so she can be picked up again.
      Overlap(GIRL_IN_WHITE, CAVE_MOUTH) ? WallUp(GirlIsLaidIn())
                                         : level.stage.Apply({GirlStandsBeforeCave()});
      return true;
    };
    Draggable(GIRL_IN_WHITE, {.on_take = Grasp("aud_clk_up_woman_memoriesdeath"), .on_drop = drop},
              [this] { return wish_ == Wish::GIRL_MOVED; });
  }

  int AnswersOffered() const {
    if (wish_ == Wish::LAST_WORDS) return MOST_ANSWERS;
    return wish_ == Wish::CROWD_ANSWER || wish_ == Wish::GIRL_ANSWER ? 2 : 0;
  }

  void Answer(int answer) {
    if (wish_ == Wish::CROWD_ANSWER) return PlayUntil(Wish::GIRL_ANSWER, CrowdAnswers(answer));
    if (wish_ == Wish::GIRL_ANSWER) return ChangeToCave(GirlAnswers(answer));
    // Only the last words get this far, as no plate is open under the remaining wishes. The answer
    // goes into the progress entry, not into the puzzle's state.
    level.progress.Entry(EVENT)["choise"] = answer;  // for Eve's charts
    PlayUntil(Wish::GIRL_MOVED, LastWords(answer));
  }

  void PlayUntil(Wish wish, const Steps& steps) {
    // The wish is set when the steps have ended, so its plates or puppet are not open while the
    // passage leading to them still plays.
    level.stage.Play(steps, [this, wish] {
      wish_ = wish;
      level.director.Refresh();
    });
  }

  void ChangeToCave(const Steps& before) {
    // The move waits until the lamps are out, so the set changes in the dark. It is made before
    // the crowd returns, so the cave is already the current act during that passage.
    level.stage.Play({InOrder(before), LampsGoOut()}, [this] {
      MakeMove(At(CAVE));
      PlayUntil(Wish::LAST_WORDS, CrowdReturns());
    });
  }

  void WallUp(const Steps& girl) {
    // Cleared before the finale, so that the girl cannot be gripped again while the stones fall.
    wish_ = Wish::NOTHING;
    Win({InOrder(girl), InOrder(StonesFall()), InOrder(CrowdLeaves())});
  }

  Wish wish_ = Wish::NOTHING;
};

}  // namespace

Rows level1::MemoriesDeath() { return {Exit{"rm_villageplace"}, Look{Life()}, Own<Theatre>()}; }

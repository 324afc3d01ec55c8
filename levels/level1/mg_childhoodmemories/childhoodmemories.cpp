// Two faded pictures of Suyin's childhood. Six things, put back one after the other, give each its colour again;
// what she does about the flood decides which the second one is.
#include <algorithm>
#include <map>
#include <numbers>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/level1/level1.h"

namespace {

constexpr const char* EVENT = "win_childhoodmemories";
constexpr const char* GLITTER = "pfx_childhoodmemories_eff";

constexpr int THINGS = 6;
constexpr double APPEAR_SECONDS = 0.9, MOVE_SECONDS = 0.5, BLOT_SECONDS = 0.3, TURN_PAGE_SECONDS = 0.5;
constexpr Curve SOFTLY = Curve::EASE_IN_OUT;

// One picture. Its things count from 1.
struct Memory {
  std::string id;
  const char* tasks;  // the field of the state that says which are placed

  std::string Named(const std::string& kind, int thing) const {
    return kind + id + "_" + std::to_string(thing);
  }
  std::string Thing(int n) const { return Named("spr_childhoodmemories_obj_", n); }
  std::string Gap(int n) const { return Named("obj_childhoodmemories_use_obj_", n); }
  std::string Blot(int n) const { return Named("spr_childhoodmemories_colour_", n); }
  std::string Page() const { return "obj_childhoodmemories_scena_" + id; }
  std::string InColour() const { return "spr_childhoodmemories_back_" + id; }
};
const Memory SQUARE{"1", "first_tasks"}, SILENT{"2_1", "second_tasks"}, WARNED{"2_2", "second_tasks"};

int Placed(const Value& tasks) { return int(std::ranges::count(tasks, Value(true))); }
Value Tasks(int placed) {
  Value tasks;
  for (int n = 1; n <= THINGS; ++n) tasks.push_back(n <= placed);
  return tasks;
}

// --- What is seen

// How a thing stirs once it is in its place.
Step Stirring(const std::string& thing) {
  const auto spins = [&](double seconds) {
    return Loop(thing, Track::ANGLE, {{0, 0}, {seconds, 2 * std::numbers::pi}});
  };
  const auto swings = [&](double angle, double seconds) {
    return Sway(thing, Track::ANGLE, -angle, angle, seconds);
  };
  const std::map<std::string, Step> stirrings = {
      {SQUARE.Thing(2), spins(1.6)},
      {SQUARE.Thing(4), swings(0.03, 3)},
      {SQUARE.Thing(6), swings(0.14, 3.4)},
      {SILENT.Thing(2), swings(0.07, 2.2)},
      {SILENT.Thing(6), swings(0.04, 3.6)},
      {WARNED.Thing(2), swings(0.09, 2.6)},
      {WARNED.Thing(3), Sway(thing, Track::ANGLE, -1.55, -1.45, 3.6)},
      {WARNED.Thing(4), swings(0.12, 1.8)}};
  return stirrings.contains(thing) ? stirrings.at(thing) : InOrder({});
}

Step Colouring(const Memory& memory) {
  return Together({PlaySound("aud_colour_childhoodmemories"), Fade(memory.InColour(), 1, 1.6)});
}

Step Bubble(int number) {
  const std::string bubble = "obj_childhoodmemories_bubble" + std::to_string(number);
  return Together({PlaySound("aud_bubble_childhoodmemories"), Fade(bubble, 1, 0.4),
                   Animate(bubble, Track::SCALE, {{0, 0.5}, {0.6, 1, Curve::EASE_OUT}})});
}

TraitChanges Boldness(int sign) {
  return {{"brave", 3 * sign},   {"intelligent", sign},       {"resilient", 2 * sign},
          {"curious", 2 * sign}, {"girl_in_white", 2 * sign}, {"monsters", -2 * sign}};
}

Steps Quarrel() {
  const TimedChoice choice = {.event = EVENT,
                              .options = {{"str_childhoodmemories_choice_1", "answer", Boldness(-1)},
                                          {"str_childhoodmemories_choice_2", "answer-warn", Boldness(1)}},
                              .question = "str_childhoodmemories_choice",
                              .free = true,
                              .slow = true,
                              .anew = true};
  return {Together({Colouring(SQUARE), Fade("pfx_childhoodmemories_petals", 1, 1.6)}),
          Meanwhile({Bubble(1)}),
          Wait(2),
          Together({Bubble(2), Bubble(3)}),
          Wait(2.5),
          Ask(choice)};
}

Steps Flood() {
  return {PlaySound("aud_flood_childhoodmemories"),
          If(Answered(EVENT, 2), {FadeSoftly(WARNED.Page(), 1, TURN_PAGE_SECONDS)},
             {FadeSoftly(SILENT.Page(), 1, TURN_PAGE_SECONDS)})};
}

// Either way it is her fault, and Jun knocks behind the wall.
Steps Blame() {
  return {If(Answered(EVENT, 2), {Colouring(WARNED), Meanwhile({Bubble(5)})},
             {Colouring(SILENT), Meanwhile({Bubble(4)})}),
          Wait(1.5), PlaySound("aud_knock_childhoodmemories"), Wait(1)};
}

// --- The puzzle

class Memories : public Puzzle {
 public:
  explicit Memories(Place& place) : Puzzle(place, {.saved_as = BY_FIELDS}) {
    for (const Memory* memory : {&SQUARE, &SILENT, &WARNED}) {
      for (int n = 1; n <= THINGS; ++n) AddThing(*memory, n);
    }
    const Condition whole([this](Level&) { return IsInPlay() && Next() > THINGS; });
    place.WhenDue(whole, [this] { Win(Blame()); });
    for (const Steps& steps : {Quarrel(), Flood(), Blame()}) place.Mention(steps);
  }

  void Reset() override {
    MakeMove(With(0));
    Present();
  }

  void Skip() override {
    const Memory& memory = Current();
    Steps rest = {Settling(memory, Next())};
    for (int n = Next() + 1; n <= THINGS; ++n) {
      rest.push_back(Animate(memory.Thing(n), Track::ALPHA, {{0, 0}, {0.5, 1, SOFTLY}}));
      rest.push_back(Settling(memory, n));
    }
    Complete(Flight(Next(), &memory == &SQUARE ? 1.0 : MOVE_SECONDS), Together(rest));
  }

 private:
  // Whoever gives no answer has said nothing.
  Value Start() const override { return {{SQUARE.tasks, Tasks(0)}, {SILENT.tasks, Tasks(0)}, {"choice", 1}}; }
  Value Solution() const override {
    return {{SQUARE.tasks, Tasks(THINGS)}, {SILENT.tasks, Tasks(THINGS)}, {"choice", Answer()}};
  }
  bool IsSolved() const override { return false; }  // what is said of it ends it

  void Draw() override {
    if (quarrel_) return;
    const Memory& memory = Current();
    for (const Memory* page : {&SQUARE, &SILENT, &WARNED})
      level.stage.Apply({page == &memory ? Show(page->Page()) : Hide(page->Page())});
    for (int n = 1; n <= THINGS; ++n) n < Next() ? DrawPlaced(memory, n) : DrawMissing(memory, n);
  }

  void DrawPlaced(const Memory& memory, int n) {
    const std::string thing = memory.Thing(n);
    level.stage.Apply({Move(thing, At(memory.Gap(n)), 0), Show(thing), Settling(memory, n)});
    if (!scene.IsAnimated(thing, Track::ANGLE)) level.stage.Apply({Stirring(thing)});
  }

  void DrawMissing(const Memory& memory, int n) {
    const std::string thing = memory.Thing(n);
    level.stage.Apply({Stop(thing), Put(thing, starts_.at(thing)), n == Next() ? Show(thing) : Hide(thing),
                       Show(memory.Gap(n))});
    if (scene.Exists(memory.Blot(n))) level.stage.Apply({Hide(memory.Blot(n))});
  }

  // Whoever comes back finds the thing where it lay.
  void PreOpen() override {
    if (IsInPlay() && Next() <= THINGS && !std::exchange(was_entered_, true)) Present();
  }

  int Answer() const { return Read(State(), "choice", 1); }
  const Memory& Current() const {
    if (Placed(State()[SQUARE.tasks]) < THINGS) return SQUARE;
    return Answer() == 2 ? WARNED : SILENT;
  }
  int Next() const { return Placed(State()[Current().tasks]) + 1; }
  Value With(int placed) const {
    Value next = State();
    next[Current().tasks] = Tasks(placed);
    return next;
  }
  Vec At(const std::string& object) const { return {scene.Get(object).x, scene.Get(object).y}; }

  void AddThing(const Memory& memory, int n) {
    const Object& thing = scene.Get(memory.Thing(n));
    starts_[thing.name] = {.x = thing.x, .y = thing.y, .ang = thing.ang};
    Insertable({.thing = thing.name,
                .gaps = {memory.Gap(n)},
                .fits = [this](const std::string&) { PutBack(); },
                .taken = "aud_clk_up_childhoodmemories",
                .let_go = "aud_clk_dwn_childhoodmemories"},
               [this, &memory, n] { return &memory == &Current() && n == Next() && !appearing_; });
  }

  void PutBack() {
    const Memory& memory = Current();
    const int n = Next();
    const std::string thing = memory.Thing(n);
    // It leaves from the pointer, wherever it was gripped.
    const Vec pointer = scene.FromField(scene.Parent(thing), level.engine.input.Cursor());
    scene.Set(thing, {.x = pointer.x, .y = pointer.y});
    const Step flight = Flight(n, MOVE_SECONDS);
    if (n == THINGS) return Complete(flight, Settling(memory, n));
    // It counts as soon as it is there.
    level.stage.Play({flight}, [this, &memory, n] {
      MakeMove(With(n));
      level.stage.Play({Together({Appearing(n + 1), Settling(memory, n)})});
    });
  }

  // All that is still missing comes into sight while the memory takes on its colour already.
  void Complete(const Step& flight, const Step& rest) {
    level.stage.Play({flight}, [this, rest] {
      if (&Current() != &SQUARE) {
        MakeMove(With(THINGS));
        return level.stage.PlayBeside({rest});
      }
      for (int n = 1; n <= THINGS; ++n) DrawPlaced(SQUARE, n);
      level.stage.PlayBeside({rest});
      quarrel_ = true;
      // The last thing counts together with the answer: whoever leaves before it is asked when he comes back.
      MakeMove(With(THINGS - 1));
      level.stage.Play(Quarrel(), [this] {
        level.director.Refresh();  // the state takes in the answer
        MakeMove(With(THINGS));
        level.stage.Play(Flood(), [this] {
          quarrel_ = false;
          Draw();
          PresentBeside();
        });
      });
    });
  }

  void Present() { level.stage.Play({Appearing(Next())}); }
  // The buttons can be pressed already, but the thing only when it is there.
  void PresentBeside() {
    appearing_ = true;
    level.director.Refresh();
    level.stage.PlayBeside({Appearing(Next())}, [this] {
      appearing_ = false;
      level.director.Refresh();
    });
  }

  Step Appearing(int n) const {
    const std::string thing = Current().Thing(n);
    return Together({PlaySound("aud_thing_childhoodmemories"), Move(GLITTER, At(thing), 0),
                     Animate(GLITTER, Track::ALPHA, {{0, 1}, {0.5, 1}, {APPEAR_SECONDS, 0}}),
                     Animate(thing, Track::ALPHA, {{0, 0}, {APPEAR_SECONDS, 1, SOFTLY}})});
  }

  Step Flight(int n, double seconds) const { return Move(Current().Thing(n), At(Current().Gap(n)), seconds); }

  // Only some things bring colour with them.
  Step Settling(const Memory& memory, int n) const {
    Steps steps = {Animate(memory.Gap(n), Track::ALPHA, {{0, 1}, {BLOT_SECONDS, 0, SOFTLY}})};
    // Only the bough takes on its colour evenly.
    const Curve curve = memory.Blot(n) == WARNED.Blot(3) ? Curve::LINEAR : SOFTLY;
    if (scene.Exists(memory.Blot(n)))
      steps.push_back(Animate(memory.Blot(n), Track::ALPHA, {{0, 0}, {BLOT_SECONDS, 1, curve}}));
    return Together(steps);
  }

  std::map<std::string, Props> starts_;  // of the things, as the scene data has them
  bool was_entered_ = false;
  bool appearing_ = false;
  bool quarrel_ = false;  // the first memory is whole, and stays in sight until the answer
};

}  // namespace

Rows level1::ChildhoodMemories() {
  return {
      Exit{"rm_villageplace"},
      Due{.needs = Not(EVENT), .play = {Say("bbt_childhoodmemories_start")}, .after_black = true},
      Own<Memories>(),
  };
}

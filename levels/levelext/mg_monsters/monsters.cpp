// The order of the feast sees the two beasts home: the fire burns the seal that keeps them in the road, a rattle clears
// away the crows that live on them, and the hands of Tarry say farewell. Whoever chose to drive them off does the very
// same, to two beasts that are afraid.
#include <algorithm>

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/mg_monsters/feast.h"

using namespace feast;

namespace {

enum Rite { FIRE = 1, BIRDS, FAREWELL, OVER };

// Studs and then crows: whoever clicks them in this order, in one visit, sees the first worry come back all night.
const std::vector<int> SLEEPLESS = {4, 13, 10, 7, 5, 1, 2, 8, 3, 7, 4, 6, 5, 8, 2, 7, 3, 6, 4, 5, 1};

Condition AreDriven() { return Answered("choice4_2", 2); }

Step Appear(const std::string& object) { return Animate(object, Track::ALPHA, {{0, 0}, {0.5, 1}}); }

int CountDone(const Value& flags) { return int(std::ranges::count(flags, Value(true))); }

class OrderOfFeast : public Puzzle {
 public:
  explicit OrderOfFeast(Place& place)
      : Puzzle(place, {.play = {If(AreDriven(), BeastsGo(true), BeastsGo(false))}, .saved_as = BY_FIELDS}) {
    BindCards();
    for (int stud = 1; stud <= STUDS; ++stud) {
      Bind(
          FIRE, Stud(stud), StudLight(stud), [=, this] { Burn(stud); },
          [=, this] {
            return std::ranges::count(Struck(), stud) == 0 && After(Struck()).studs.contains(stud);
          });
    }
    for (int crow = 1; crow <= CROWS; ++crow) {
      Bind(
          BIRDS, Crow(crow), CrowLight(crow), [=, this] { Rouse(crow); },
          [=, this] { return !HasFlown(crow) && crow != State()[CROW]; });
    }
    for (int hand = 1; hand <= HANDS; ++hand) {
      Bind(
          FAREWELL, Hand(hand), HandLight(hand), [=, this] { Raise(hand); },
          [=, this] { return hand != State()[HAND]; });
    }
    for (const Steps& steps : {Strike({}, 1), SealBurns(), CrowsCome(), ShowWorry(1), CrowsFly(1, 2),
                               CrowsAreGone(true), CrowsAreGone(false), HandComes(1), MakeSign(1)}) {
      place.Mention(steps);
    }
  }

  void Reset() override {
    const int hand = State()[HAND];
    MakeMove(BeforeRite(), hand ? Steps{HandGoesBack(hand)} : Steps{});
  }

  void Skip() override {
    const Steps burn = AllStarsBurn(), fly = AllCrowsFly(), sign = MakeSign(SignsMade() + 1);
    Value next = BeforeRite();
    if (Now() == FIRE) next[STRUCK] = {1, 5, 7, 10, 13, 4};
    if (Now() == BIRDS) next[PAIRS] = {true, true, true, true};
    End(next, {},
        {Together({Fade(CARDS, 0, 0.3), InOrder(Now() == FIRE    ? burn
                                                : Now() == BIRDS ? fly
                                                                 : sign)})});
  }

  std::string RulesPage() const override {
    return cards_ == Cards::CHOSEN && Now() < OVER ? std::to_string(Now()) : "";
  }

 private:
  // What is kept: which rites are done, and how far the one in play has come.
  static constexpr const char *RITES = "win_game", *STRUCK = "first_arr", *PAIRS = "second_found_symbols",
                              *CROW = "second_past_symbol", *HAND = "third_past_hand",
                              *MADE = "third_found_tasks";

  Value Start() const override {
    return {{RITES, {false, false, false}},
            {STRUCK, std::vector<int>(BLOWS)},
            {PAIRS, {false, false, false, false}},
            {CROW, 0},
            {HAND, 0},
            {MADE, {false, false, false}}};
  }
  Value Solution() const override {
    Value over = Start();
    over[RITES] = {true, true, true};
    return over;
  }
  bool IsSolved() const override { return Now() == OVER && !shows_outcome_; }

  int Now() const { return CountDone(State()[RITES]) + 1; }
  int SignsMade() const { return CountDone(State()[MADE]); }
  std::vector<int> Struck() const {
    std::vector<int> struck = State()[STRUCK];
    std::erase(struck, 0);
    return struck;
  }
  bool HasFlown(int crow) const { return State()[PAIRS][(crow - 1) / 2]; }

  void Bind(Rite rite, const std::string& object, const std::string& light, Action click, const Test& free) {
    const Test may = [=, this] { return Now() == rite && cards_ == Cards::CHOSEN && free(); };
    Clickable(object, std::move(click), may);
    LightUp(place, object, light, [may](bool there) { return there && may(); });
  }

  // What the player has done counts before he sees what comes of it.
  void Achieve(const Value& next, const Steps& deed, const Steps& outcome) {
    level.stage.Play(deed, [=, this] {
      shows_outcome_ = true;
      MakeMove(next);
      level.stage.Play(outcome, [this] {
        shows_outcome_ = false;
        MakeMove(State());
      });
    });
  }

  // The rite in play is done, and the player chooses the next.
  void End(Value next, Steps deed, Steps outcome = {}) {
    const int rite = Now();
    if (rite == FIRE) outcome.push_back(InOrder({InOrder(SealBurns()), InOrder(CrowsCome())}));
    if (rite == BIRDS) outcome.push_back(If(AreDriven(), CrowsAreGone(true), CrowsAreGone(false)));
    if (rite == FAREWELL) outcome.push_back(InOrder(HandsWithdraw()));
    deed.push_back(Do([this](Level&) { cards_ = Cards::AWAITED; }));
    next[RITES][rite - 1] = true;
    Achieve(next, deed, outcome);
  }

  // The signs that were made count.
  Value BeforeRite() const {
    const std::vector<const char*> taken_back[] = {{STRUCK}, {PAIRS, CROW}, {HAND}, {}};
    Value state = State();
    for (const char* field : taken_back[Now() - 1]) state[field] = Start()[field];
    return state;
  }

  // --- The choice

  enum class Cards { AWAITED, OFFERED, CHOSEN };

  void BindCards() {
    for (int rite = FIRE; rite < OVER; ++rite) {
      Clickable(
          Card(rite), [=, this] { Choose(rite); }, [this] { return cards_ == Cards::OFFERED; });
      LightUp(place, Card(rite), CardEdge(rite));
      place.Mention(Mention::Kind::TEXT, "ifo_monsters_" + std::to_string(rite));
      place.Mention(CardFits(rite));
      place.Mention(CardIsRefused(rite));
    }
    const Condition awaited([this](Level&) { return IsInPlay() && cards_ == Cards::AWAITED; });
    place.WhenDue(awaited, [=, this] { Change(Cards::OFFERED, {Fade(CARDS, 1, 0.5)}); });
  }

  void Change(Cards cards, const Steps& steps, const Steps& after = {}) {
    level.stage.Play(steps, [=, this] {
      cards_ = cards;
      MakeMove(State());
      level.stage.Play(after);
    });
  }

  void Choose(int rite) {
    if (rite != Now()) return level.stage.Play(CardIsRefused(rite));
    Change(Cards::CHOSEN, CardFits(rite), rite == FIRE ? Steps{Appear(LIMBS)} : Steps());
  }

  // A rite that was begun before the game was left need not be chosen again, and the first one in no case.
  void PreOpen() override {
    clicks_.clear();
    const bool is_new = !level.progress.IsEventStart("win_monsters");
    const bool was_here = cards_ == Cards::AWAITED && !is_new;
    if (State() != BeforeRite() || SignsMade() > 0 || (was_here && Now() == FIRE)) cards_ = Cards::CHOSEN;
    Draw();
    if (is_new) level.stage.Play({Appear("obj_monsters_step_1_points")});
  }

  // --- The moves

  void Burn(int stud) {
    std::vector<int> struck = Struck();
    Steps steps = {InOrder(Strike(struck, stud)), Remember(stud)};
    struck.push_back(stud);
    const bool is_over = struck.size() == BLOWS && AreStars(struck);
    if (struck.size() == BLOWS && !is_over) struck.clear();
    struck.resize(BLOWS);  // 0 for those to come
    Value next = State();
    next[STRUCK] = struck;
    is_over ? End(next, steps) : MakeMove(next, steps);
  }

  void Rouse(int crow) {
    Value next = State();
    const int waiting = std::exchange(next[CROW], 0);
    Steps steps = {InOrder(ShowWorry(crow)), Remember(crow)};
    if (!waiting) {
      next[CROW] = crow;
    } else if (waiting == OtherHalf(crow)) {
      next[PAIRS][(crow - 1) / 2] = true;
      const Steps fly = CrowsFly(crow, waiting);
      return CountDone(next[PAIRS]) == CROWS / 2 ? End(next, steps, fly) : Achieve(next, steps, fly);
    } else {
      steps.push_back(
          InOrder({Wait(0.5), Together({Fade(Worry(crow), 0, 0.5), Fade(Worry(waiting), 0, 0.5)})}));
    }
    MakeMove(next, steps);
  }

  void Raise(int hand) {
    Value next = State();
    const int waiting = std::exchange(next[HAND], 0), sign = SignsMade() + 1;
    Steps steps = {InOrder(HandComes(hand))};
    if (!waiting) {
      next[HAND] = hand;
      return MakeMove(next, steps);
    }
    const Step hands_go_back = Together({HandGoesBack(hand), HandGoesBack(waiting)});
    if (HandsOf(sign) != std::pair(std::min(hand, waiting), std::max(hand, waiting))) {
      steps.push_back(hands_go_back);
      return MakeMove(next, steps);
    }
    next[MADE][sign - 1] = true;
    const Steps farewell = {InOrder(MakeSign(sign)), hands_go_back, Hide(NextSign(sign)),
                            Show(NextSign(sign + 1))};
    sign == SIGNS ? End(next, steps, farewell) : Achieve(next, steps, farewell);
  }

  Step Remember(int click) {
    if (clicks_.size() == SLEEPLESS.size()) return InOrder({});
    clicks_.push_back(click);
    return clicks_ == SLEEPLESS ? InOrder(WorryReturns()) : InOrder({});
  }

  // --- The sight

  void Draw() override {
    if (shows_outcome_) return;
    const bool driven = AreDriven()(level);
    Steps steps = BeastsStand(driven, Now() >= FAREWELL);
    for (int rite = FIRE; rite < OVER; ++rite) {
      steps.push_back(rite == Now() ? Show(RiteGroup(rite)) : Hide(RiteGroup(rite)));
    }
    steps.push_back(Now() > FIRE ? Show(ASH) : Hide(ASH));
    steps.push_back(InOrder(SealIs(Struck(), cards_ == Cards::CHOSEN)));
    for (int crow = 1; crow <= CROWS; ++crow) {
      steps.push_back(InOrder(CrowSits(crow, driven)));
      steps.push_back(crow == State()[CROW] ? Show(Worry(crow)) : Hide(Worry(crow)));
      if (HasFlown(crow)) steps.push_back(Hide(Crow(crow)));
    }
    for (int hand = 1; hand <= HANDS; ++hand) steps.push_back(InOrder(HandIs(hand, hand == State()[HAND])));
    for (int sign = 1; sign <= SIGNS + 1; ++sign) {
      steps.push_back(sign == SignsMade() + 1 ? Show(NextSign(sign)) : Hide(NextSign(sign)));
    }
    steps.push_back(cards_ == Cards::OFFERED ? Show(CARDS) : Hide(CARDS));
    level.stage.Apply(steps);
  }

  Cards cards_ = Cards::AWAITED;
  bool shows_outcome_ = false;
  // Of this visit.
  std::vector<int> clicks_;
};

}  // namespace

Rows levelext::Monsters() {
  return {Ambience{"aud_monsters_env"},
          Exit{"rm_villagesquare"},
          Look{BeastsBreathe()},
          Look{CrowsPeck()},
          Own<OrderOfFeast>(),
          Due{.needs = {"win_monsters", Not(InReplay())}, .play = {GoTo("rm_outskirts")}}};
}

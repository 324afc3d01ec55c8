// Eve's first dream. On the left a boy catches in his book what falls out of the sky. On the right it rises, past three
// dragons who eat it unless they are turned aside, to its own place among the stars.
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/play/clock.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/mg_fate/night.h"

using namespace night;

namespace {

// Each stage is a little quicker.
double SecondsOf(int stage) { return 15 - stage; }

constexpr double LAST_CATCH = 520;
constexpr double FALL_PART = 0.9, PAUSE_PART = 0.25;  // of the stage's seconds
constexpr double LONGEST_STEP = 0.05;                 // a slow frame carries nothing past the book

const Fading LIGHT{0.2, Curve::LINEAR};  // on what the pointer can take

class Dream : public Puzzle {
 public:
  // The last thing lights up before she wakes.
  explicit Dream(Place& place)
      : Puzzle(place, {.play = {If(Condition([this](Level&) { return !skips_; }), {Wait(LIGHT_UP)})}}),
        sight_(level) {
    BindHover(level, BOY, "spr_fate_boy_add", "CURSOR_GET", LIGHT);
    Draggable(BOY, {.moves = "obj_fate_drag_boy",
                    .lifted = false,
                    .on_take =
                        [this] {
                          Sound("aud_clk_up_figure_mg_fate");
                          level.SetCursor("CURSOR_DEFAULT");
                        },
                    .on_move = [this] { flight_.boy.Set(std::clamp(Pointer(), BOY_LEFT, BOY_RIGHT)); }});
    for (Dragon& dragon : flight_.dragons) {
      BindHover(level, dragon.name, dragon.name + "_add", "CURSOR_GET", LIGHT);
      const auto take = [this, &dragon] {
        Sound("aud_clk_up_figure_mg_fate");
        level.SetCursor("CURSOR_DEFAULT");
        dragon.Take(Pointer(), scene.PositionIn(dragon.name).x);
      };
      const auto drop = [this, &dragon] {
        Sound("aud_clk_dwn_figure_mg_fate");
        level.SetCursor("CURSOR_DEFAULT");
        dragon.Turn(Pointer());
        dragon.LetGo();
        return true;
      };
      Draggable(dragon.name,
                {.moves = "obj_fate_drag_dragon",
                 .lifted = false,
                 .on_take = take,
                 .on_move = [this, &dragon] { dragon.Turn(Pointer()); },
                 .on_drop = drop},
                [&dragon] { return !dragon.IsGone(); });
    }
    for (const char* sound :
         {"aud_clk_up_figure_mg_fate", "aud_clk_dwn_figure_mg_fate", "aud_eve_catch_mg_fate"}) {
      place.Mention(Mention::Kind::SOUND, sound);
    }
  }

 private:
  // --- The state: the stage, and for each place the thing that has come there

  Value Start() const override { return {1, {0, 0, 0, 0, 0}}; }
  Value Solution() const override { return {STAGES, {1, 2, 3, 4, 5}}; }

  Hour Now() const {
    Hour hour{State()[0], {}};
    for (int i = 0; i < THINGS; ++i) hour.has[i] = State()[1][i] != 0;
    return hour;
  }
  double Seconds() const { return SecondsOf(Now().stage); }
  // The full row stays to be seen until it is dark.
  Hour Seen() const { return change_ && *change_ < CHANGED ? full_ : Now(); }

  void Draw() override {
    if (std::exchange(resets_, false)) BeginAnew();
    sight_.ShowPlaces(Seen());
  }

  void Skip() override {
    skips_ = true;
    Puzzle::Skip();
  }

  // The boy and the dragons go home meanwhile.
  void Reset() override {
    if (std::exchange(resets_, true)) return;
    for (Dragon& dragon : flight_.dragons) dragon.GoToStart();
    flight_.boy.GoTo(BOY_START, 0.5);
    MakeMove(Start(), {AtLeisure({Sight::FadeAway(Now().stage)})});
  }

  void BeginAnew() {
    begun_ = false;
    change_.reset();
    for (Rising& one : flight_.rising) one = {one.object};
    for (Dragon& dragon : flight_.dragons) dragon.Begin();
    sight_.ComeBack();
  }

  // --- Time

  void PreOpen() override {
    sight_.Begin(Now());
    Show(0);
    RunClock(level, "tmr_fate_timer_check", [this](double seconds) {
      for (double left = seconds; left > 0; left -= LONGEST_STEP) Pass(std::min(left, LONGEST_STEP));
      Show(seconds);
    });
  }

  void Pass(double seconds) {
    if (!std::exchange(begun_, true)) {
      double wait = 0;
      for (Falling& one : flight_.falling) {
        one = {.object = one.object, .wait = wait};
        wait += Seconds() / LANES;
      }
    }
    flight_.boy.Pass(seconds);
    for (Dragon& dragon : flight_.dragons) dragon.Pass(seconds, Seconds());
    if (resets_) return;
    for (Falling& one : flight_.falling) Fall(one, seconds);
    for (Rising& one : flight_.rising) Rise(one, seconds);

    sight_.PutLeft(flight_);
    for (Falling& one : flight_.falling) {
      if (one.thing && !one.gone && one.Y() <= LAST_CATCH && Overlap(one.object, BOOK)) Catch(one);
    }
    for (Rising& one : flight_.rising) {
      if (one.thing && !one.gone) Meet(one);
    }
    if (change_ || (Now().IsRowFull() && Now().stage < STAGES)) ChangeStage(seconds);
  }

  void Show(double seconds) {
    sight_.Show(flight_, resets_ ? Hour{Now().stage, {}} : Seen(), seconds);
    for (const Dragon& dragon : flight_.dragons)
      scene.Set(dragon.name, {.input = IsInPlay() && !dragon.IsGone()});
  }

  // --- What falls

  void Fall(Falling& one, double seconds) {
    if (one.gone) {
      *one.gone += seconds;
      if (*one.gone < one.FadeSeconds()) return;
      one = {.object = one.object, .wait = one.caught ? PAUSE_PART * Seconds() : 0};
    }
    if (!one.thing) {
      one.wait -= seconds;
      if (one.wait > 0) return;
      one.thing = level.engine.device.Random(1, THINGS);
      last_fall_ = level.engine.device.RandomOther(last_fall_, LANES);
      one.x = LaneAt(FALLING_X, last_fall_);
      one.seconds = FALL_PART * Seconds();
    }
    one.age += seconds;
    if (one.age >= one.seconds) one.gone = 0;
  }

  void Catch(Falling& one) {
    one.gone = 0;
    one.caught = true;
    sight_.Catch();
    Sound("aud_eve_catch_mg_fate");
    // What is just fading makes room, too.
    const auto free =
        std::ranges::find_if(flight_.rising, [](const Rising& other) { return !other.thing || other.gone; });
    if (free == flight_.rising.end()) return;  // the sky is full
    last_rise_ = level.engine.device.RandomOther(last_rise_, LANES);
    *free = {
        .object = free->object, .thing = one.thing, .x = LaneAt(RISING_X, last_rise_), .seconds = Seconds()};
  }

  // --- What rises

  void Rise(Rising& one, double seconds) {
    if (!one.thing) return;
    (one.gone ? *one.gone : one.age) += seconds;
    if (one.gone ? *one.gone >= 0.2 : one.IsOut()) one = {one.object};
  }

  void Meet(Rising& one) {
    if (!change_ && one.Y() >= PLACES_TOP && one.Y() <= PLACES_BOTTOM) {
      if (Now().Wants(one.thing)) Arrive(one);
      return;
    }
    for (Dragon& dragon : flight_.dragons) {
      if (!dragon.Bites({one.x, one.Y()})) continue;
      one.gone = 0;
      dragon.Eat({one.x, one.Y()});
      if (std::ranges::any_of(flight_.dragons, &Dragon::IsHeld)) level.engine.input.CancelDrag();
      return;
    }
  }

  void Arrive(Rising& one) {
    one.gone = 0;
    sight_.Arrive(one.thing);
    Value next = State();
    next[1][one.thing - 1] = one.thing;
    MakeMove(next);
    if (IsSolved()) level.engine.input.CancelDrag();  // nobody wakes up with the boy in his hand
  }

  // Whatever flies goes on meanwhile.
  void ChangeStage(double seconds) {
    if (!change_) full_ = Now();
    const double before = change_.value_or(0), now = before + seconds;
    change_ = now;
    sight_.ChangeRow(now, full_.stage);
    if (Now().stage == full_.stage && now >= LIGHT_UP) MakeMove({Now().stage + 1, Start()[1]});
    if (before < CHANGED && now >= CHANGED) {
      Draw();
      Show(0);
    }
    if (now >= OVER) change_.reset();
  }

  double Pointer() const { return std::floor(level.engine.input.Cursor().x); }
  void Sound(const char* sound) { level.stage.PlayBeside({PlaySound(sound)}); }

  Flight flight_;
  Sight sight_;
  int last_fall_ = 0, last_rise_ = 0;
  bool begun_ = false, resets_ = false, skips_ = false;
  std::optional<double> change_;  // since the row was full
  Hour full_;                     // as it was then
};

}  // namespace

Rows levelext::Fate() {
  return {Ambience{"aud_fate_env"}, Exit{"rm_roundroom"}, Own<Dream>(),
          // Beside the game, so that no hand lures the player there.
          Remark{.object = "obj_fate_dial", .play = {Say("bbt_fate_dial")}, .cursor = "CURSOR_DEFAULT"},
          Remark{.object = "obj_fate_moth", .play = {Say("bbt_fate_moth")}, .cursor = "CURSOR_DEFAULT"},
          Remark{.object = "obj_fate_row", .play = {Say("bbt_fate_row")}, .cursor = "CURSOR_DEFAULT"}};
}

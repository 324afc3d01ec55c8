// Eve's first dream. On the left a boy catches in his book what falls out of the sky. On the right it rises, past three
// dragons who eat it unless they are turned aside, to its own place among the stars.
#include <algorithm>
#include <array>
#include <optional>

#include "engine/engine.h"
#include "game/content/files.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/play/clock.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/mg_fate/dragon.h"
#include "levels/levelext/mg_fate/morning.h"

namespace {

constexpr int THINGS = 5, STAGES = 3;
constexpr const char* PICTURES[THINGS] = {"egg-bright", "cup-bright", "loaf-bright", "spoon-bright",
                                          "sun-bright"};

// Each stage asks for one thing more, and is a little quicker.
int PlacesOf(int stage) { return stage + 2; }
double SecondsOf(int stage) { return 15 - stage; }
// How long a dragon stays where it was turned to.
double SulkingOf(int stage) { return 6 - stage; }

// Each thing's place stands above the lane of its number, and may be reached from any.
constexpr int LANES = 5;
constexpr double LANE_WIDTH = 65, FALLING_X = 140, RISING_X = 570;
constexpr double FALL_FROM = -32, FALL_TO = 700, LAST_CATCH = 520;
constexpr double RISE_FROM = 800, RISE_TO = -32, PLACES_TOP = 80, PLACES_Y = 95, PLACES_BOTTOM = 110;
constexpr double FALL_PART = 0.9, PAUSE_PART = 0.25;  // of the stage's seconds

constexpr double BOY_START = 262, BOY_LEFT = 112, BOY_RIGHT = 412;
constexpr double LONGEST_STEP = 0.05;  // a slow frame carries nothing past the book

constexpr const char *BOY = "spr_fate_boy", *FIGURE = "obj_fate_boy_figure", *BOOK = "obj_fate_book";
constexpr const char *FALLING = "obj_fate_symbols_fall", *RISING = "obj_fate_symbols_fly";
constexpr const char *ROW = "obj_fate_sequence", *FIREWORK = "fx_fate_firework";

// About the first thing that is eaten.
Steps Complaint() { return {Say("bbt_fate_eaten")}; }

// Meanwhile the table is laid (morning.h).
Steps MorningComes() {
  return {HideHud(),   Fade("grm_fate_roundroom", 0, 0.3),
          StopMusic(), PlaySound("aud_fate_morning"),
          Wait(4.3),   PlaySound("aud_fate_cockerel"),
          Wait(1.6),   Say("bbt_fate_laid"),
          Wait(5.6),   HideThought()};
}

std::string Numbered(const char* name, int number) { return name + std::to_string(number); }
double LaneAt(double first, int lane) { return first + (lane - 1) * LANE_WIDTH; }

void Approach(double& value, double to, double step) { value += std::clamp(to - value, -step, step); }

struct Falling {
  std::string object;
  int thing = 0;    // 0 while it waits
  double wait = 0;  // for so many seconds
  double x = 0, age = 0, seconds = 1;
  bool caught = false;
  std::optional<double> gone = {};  // since it was caught or missed

  double Y() const { return FALL_FROM + (FALL_TO - FALL_FROM) * std::min(1.0, age / seconds); }
};

struct Rising {
  std::string object, trail;
  int thing = 0;  // 0 while it is free
  double x = 0, age = 0, seconds = 1;
  Vec book = {};  // where it was caught
  bool arrived = false;
  std::optional<double> gone = {};  // since it has arrived or was eaten

  double Y() const { return RISE_FROM + (RISE_TO - RISE_FROM) * age / seconds; }
};

class Dream : public Puzzle {
 public:
  explicit Dream(Place& place) : Puzzle(place, {.play = MorningComes()}) {
    for (int i = 1; i <= LANES; ++i) falling_.push_back({Numbered("spr_fate_symbol_fall_", i)});
    for (int i = 1; i < LANES; ++i) {
      rising_.push_back({Numbered("spr_fate_symbol_fly_", i), Numbered("spr_fate_trail_", i) + "_"});
    }

    BindHover(level, BOY, "spr_fate_boy_add", "CURSOR_GET");
    Draggable(BOY, {.moves = "obj_fate_drag_boy",
                    .lifted = false,
                    .on_take = [this] { Sound("aud_clk_up_figure_mg_fate"); },
                    .on_move = [this] { boy_.Set(std::clamp(Pointer(), BOY_LEFT, BOY_RIGHT)); }});
    for (Dragon& dragon : dragons_) {
      BindHover(level, dragon.name, dragon.name + "_add", "CURSOR_GET");
      const auto take = [this, &dragon] {
        Sound("aud_clk_up_figure_mg_fate");
        Sound("aud_fate_grumble");
        dragon.Take(Pointer(), scene.PositionIn(dragon.name).x);
      };
      const auto drop = [this, &dragon] {
        Sound("aud_clk_dwn_figure_mg_fate");
        dragon.LetGo(SulkingOf(Stage()));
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
         {"aud_clk_up_figure_mg_fate", "aud_clk_dwn_figure_mg_fate", "aud_eve_catch_mg_fate",
          "aud_fate_eaten", "aud_fate_place", "aud_fate_stage", "aud_fate_grumble"}) {
      place.Mention(Mention::Kind::SOUND, sound);
    }
    place.Mention(Complaint());
  }

 private:
  // --- The state: the stage, and for each place the thing that has come there

  Value Start() const override { return {1, {0, 0, 0, 0, 0}}; }
  Value Solution() const override { return {STAGES, {1, 2, 3, 4, 5}}; }

  int Stage() const { return State()[0]; }
  double Seconds() const { return SecondsOf(Stage()); }
  bool Has(int thing) const { return State()[1][thing - 1] != 0; }
  bool Wants(int thing) const { return thing <= PlacesOf(Stage()) && !Has(thing); }
  bool IsRowFull() const {
    for (int thing = 1; thing <= PlacesOf(Stage()); ++thing) {
      if (!Has(thing)) return false;
    }
    return true;
  }

  void Draw() override {
    for (int thing = 1; thing <= THINGS; ++thing) {
      scene.Set(Numbered("spr_fate_sequence_", thing), {.visible = thing <= PlacesOf(Stage())});
    }
    if (std::exchange(resets_, false)) BeginAnew();
  }

  void Reset() override {
    resets_ = true;
    MakeMove(Start(), {Together({Fade(FALLING, 0, 0.5), Fade(RISING, 0, 0.5), Fade(ROW, 0, 0.5)})});
  }

  void BeginAnew() {
    begun_ = false;
    change_.reset();
    for (Rising& one : rising_) one = {one.object, one.trail};
    for (Dragon& dragon : dragons_) dragon.GoToStart();
    boy_.Set(BOY_START);
    for (const char* group : {FALLING, RISING, ROW}) scene.Set(group, {.alp = 1});
  }

  // --- Time

  void PreOpen() override {
    sky_ = Stage();
    Show(0);
    RunClock(level, "tmr_fate_timer_check", [this](double seconds) {
      for (double left = seconds; left > 0 && IsInPlay() && !resets_; left -= LONGEST_STEP) {
        Pass(std::min(left, LONGEST_STEP));
      }
      Show(seconds);
    });
  }

  void Pass(double seconds) {
    if (!std::exchange(begun_, true)) {
      double wait = 0;
      for (Falling& one : falling_) {
        one = {.object = one.object, .wait = wait};
        wait += Seconds() / LANES;
      }
    }
    boy_.Pass(seconds);
    for (Dragon& dragon : dragons_) dragon.Pass(seconds, Seconds());
    for (Falling& one : falling_) Fall(one, seconds);
    for (Rising& one : rising_) Rise(one, seconds);

    PutThere();  // what follows asks what touches what
    for (Falling& one : falling_) {
      if (one.thing && !one.gone && one.Y() <= LAST_CATCH && Overlap(one.object, BOOK)) Catch(one);
    }
    for (Rising& one : rising_) {
      if (one.thing && !one.gone) Meet(one);
    }
    if (change_ || (IsRowFull() && Stage() < STAGES)) ChangeStage(seconds);
  }

  // --- What falls

  int NextLane(int& last) {
    int lane = last;
    while (lane == last) lane = level.engine.device.Random(1, LANES);
    return last = lane;
  }

  void Fall(Falling& one, double seconds) {
    if (one.gone) {
      *one.gone += seconds;
      if (*one.gone < 0.2) return;
      one = {.object = one.object, .wait = one.caught ? PAUSE_PART * Seconds() : 0};
    }
    if (!one.thing) {
      one.wait -= seconds;
      if (one.wait > 0) return;
      one.thing = level.engine.device.Random(1, THINGS);
      one.x = LaneAt(FALLING_X, NextLane(last_fall_));
      one.seconds = FALL_PART * Seconds();
    }
    one.age += seconds;
    if (one.age >= one.seconds) one.gone = 0;
  }

  // The sky has room for four that rise at a time.
  void Catch(Falling& one) {
    one.gone = 0;
    one.caught = true;
    flash_ = 0;
    Sound("aud_eve_catch_mg_fate");
    const auto free = std::ranges::find(rising_, 0, &Rising::thing);
    if (free == rising_.end()) return;
    free->thing = one.thing;
    free->x = LaneAt(RISING_X, NextLane(last_rise_));
    free->seconds = Seconds();
    free->book = {one.x, one.Y()};
  }

  // --- What rises

  void Rise(Rising& one, double seconds) {
    if (!one.thing) return;
    (one.gone ? *one.gone : one.age) += seconds;
    if (one.gone ? *one.gone >= 0.4 : one.Y() <= RISE_TO) one = {one.object, one.trail};
  }

  void Meet(Rising& one) {
    if (!change_ && one.Y() >= PLACES_TOP && one.Y() <= PLACES_BOTTOM) {
      if (Wants(one.thing)) Arrive(one);
      return;
    }
    for (Dragon& dragon : dragons_) {
      if (std::ranges::none_of(dragon.eats, [&](const auto& part) { return Overlap(one.object, part); }))
        continue;
      one.gone = 0;
      dragon.Eat();
      scene.Set("fx_fate_dragon_catch_" + dragon.number, {.x = one.x, .y = one.Y()});
      Sound("aud_fate_eaten");
      if (!std::exchange(complained_, true)) level.stage.PlayBeside(Complaint());
      if (std::ranges::any_of(dragons_, &Dragon::IsHeld)) level.engine.input.CancelDrag();
      return;
    }
  }

  void Arrive(Rising& one) {
    one.gone = 0;
    one.arrived = true;
    firework_ = -LONGEST_STEP;  // it begins anew, once it was not seen
    scene.Set(FIREWORK, {.x = LaneAt(RISING_X, one.thing)});
    Sound("aud_fate_place");
    Value next = State();
    next[1][one.thing - 1] = one.thing;
    MakeMove(next);
  }

  // The row goes out, and comes back with a place more. Whatever flies goes on.
  void ChangeStage(double seconds) {
    if (!change_) Sound("aud_fate_stage");
    const double before = change_.value_or(0), now = before + seconds;
    change_ = now;
    scene.Set(ROW, {.alp = now < 1.5 ? 1 - Part(now, 0.8, 1.4) : Part(now, 1.5, 2.1)});
    if (before < 1.5 && now >= 1.5) MakeMove({Stage() + 1, Start()[1]});
    if (now >= 2.1) change_.reset();
  }

  // --- What is seen

  // The last thing has come. The boy goes over to the table, and what still flies is gone.
  void ComeToRest(double seconds) {
    morning_ += seconds;
    boy_.Set(BOY_RIGHT);
    boy_.Pass(seconds, 1.6);
    for (Dragon& dragon : dragons_) dragon.Sleep(seconds);
    scene.Set(FALLING, {.alp = 1 - Part(morning_, 0, 0.6)});
    scene.Set(RISING, {.alp = 1 - Part(morning_, 0.3, 0.9)});
  }

  void PutThere() {
    for (const Falling& one : falling_) scene.Set(one.object, {.x = one.x, .y = one.Y()});
    for (const Rising& one : rising_) scene.Set(one.object, {.x = one.x, .y = one.Y()});
    for (const Dragon& dragon : dragons_) dragon.Show(scene);
    scene.Set(BOY, {.x = boy_.Seen()});
  }

  void Show(double seconds) {
    if (IsSolved()) ComeToRest(seconds);
    PutThere();
    ShowThings();
    ShowRow(seconds);
    ShowSky(seconds);
    ShowMorning(scene, morning_, IsSolved() ? 0 : std::sin(3.14 * Part(firework_, 0.1, 0.7)));
    for (const Dragon& dragon : dragons_) scene.Set(dragon.name, {.input = IsInPlay() && !dragon.IsGone()});

    flash_ += seconds;
    const double glow = std::min(Part(flash_, 0, 0.2), 1 - Part(flash_, 0.6, 0.8));
    scene.Set("spr_fate_boy_catch", {.alp = glow});
    // He leans against the way that he goes, and his knees give a little at each catch.
    time_ += seconds;
    scene.Set(FIGURE, {.y = 3 * std::sin(1.7 * time_),
                       .scale_y = 1 - 0.06 * std::sin(3.14 * Part(flash_, 0, 0.35)),
                       .ang = std::clamp(boy_.behind * 0.004, -0.25, 0.25)});

    firework_ += seconds;
    scene.Set(FIREWORK, {.visible = firework_ > 0 && firework_ < 2});
  }

  std::string Bright(int thing) const { return thing ? PicturePath(level, BOY, PICTURES[thing - 1]) : ""; }

  void ShowThings() {
    for (const Falling& one : falling_) {
      const double gone = Part(one.gone.value_or(0), 0, 0.2);
      scene.Set(one.object, {.y = one.Y() + (one.caught ? 16 * gone : 0),
                             .scale = one.caught ? 1 - 0.5 * gone : 1,
                             .alp = one.thing ? 1 - gone : 0,
                             .picture = Bright(one.thing)});
    }
    for (const Rising& one : rising_) {
      const double gone = one.gone.value_or(0), home = one.arrived ? SoftPart(gone, 0, 0.3) : 0;
      scene.Set(one.object,
                {.x = one.x + (LaneAt(RISING_X, one.thing) - one.x) * home,
                 .y = one.Y() + (PLACES_Y - one.Y()) * home,
                 .alp = one.thing ? 1 - Part(gone, one.arrived ? 0.25 : 0, one.arrived ? 0.4 : 0.2) : 0,
                 .picture = Bright(one.thing)});
      ShowTrail(one);
    }
  }

  // A few sparks run ahead from the book to where it will come up.
  void ShowTrail(const Rising& one) {
    constexpr int SPARKS = 6;
    constexpr double SECONDS = 1.6, APART = 0.045;
    const Vec to{one.x, 690}, over{(one.book.x + to.x) / 2, one.book.y - 60};
    for (int i = 1; i <= SPARKS; ++i) {
      const double part = one.thing ? (one.age - i * APART) / SECONDS : 0;
      const double along = SoftPart(part, 0, 1), left = 1 - along;
      const Vec at = one.book * (left * left) + over * (2 * left * along) + to * (along * along);
      const bool flies = part > 0 && part < 1;
      scene.Set(one.trail + std::to_string(i), {.x = at.x, .y = at.y, .alp = flies ? 1 - (i - 1) * 0.14 : 0});
    }
  }

  // A place calls for its thing as long as that is on its way.
  void ShowRow(double seconds) {
    for (int thing = 1; thing <= THINGS; ++thing) {
      const std::string place = Numbered("spr_fate_sequence_", thing);
      const bool is_coming = std::ranges::any_of(
          rising_, [&](const Rising& one) { return one.thing == thing && !one.gone && Wants(thing); });
      Approach(lit_[thing - 1], Has(thing), seconds ? seconds / 0.4 : 1);
      Approach(calls_[thing - 1], is_coming, seconds * 2);
      scene.Set(place + "_on", {.alp = SoftPart(lit_[thing - 1], 0, 1)});
      scene.Set(place + "_call", {.alp = 0.8 * calls_[thing - 1]});
    }
  }

  // Each stage is nearer to the morning.
  void ShowSky(double seconds) {
    // Whoever skips hurries through the night, but not through the sunrise.
    const double haste = sky_ < Stage() && IsSolved() ? 1.6 : 0.45;
    Approach(sky_, Stage() + IsSolved(), haste * seconds);
    for (int stage = 1; stage <= STAGES + 1; ++stage) {
      const double above = std::clamp(sky_ - stage + 1, 0.0, 1.0);
      scene.Set(Numbered("spr_fate_sky_", stage), {.alp = above, .visible = above > 0 && sky_ < stage + 1});
    }
    scene.Set("pfx_fate_stars", {.alp = 1 - Part(sky_, STAGES - 1, STAGES + 1)});
    // The next cloud comes up under his feet before the last one goes.
    const double cloud = std::min<double>(sky_, STAGES);
    for (int stage = 1; stage <= STAGES; ++stage) {
      scene.Set(Numbered("spr_fate_cloud_", stage),
                {.alp = std::clamp(1.5 - 1.5 * std::abs(cloud - stage), 0.0, 1.0)});
    }
  }

  double Pointer() const { return level.engine.input.Cursor().x; }
  void Sound(const char* sound) { level.stage.PlayBeside({PlaySound(sound)}); }

  std::vector<Falling> falling_;
  std::vector<Rising> rising_;
  std::array<Dragon, 3> dragons_{Dragon(1), Dragon(2), Dragon(3)};
  Gliding boy_{BOY_START};
  int last_fall_ = 0, last_rise_ = 0;
  bool begun_ = false, resets_ = false, complained_ = false;
  std::optional<double> change_;  // since the row was full
  double flash_ = 9, firework_ = 9, sky_ = 1, morning_ = 0, time_ = 0;
  std::array<double, THINGS> lit_{}, calls_{};
};

}  // namespace

Rows levelext::Fate() {
  return {Ambience{"aud_fate_env"}, Exit{"rm_roundroom"},
          Due{.needs = Not("win_fate"), .play = {Say("bbt_fate_first")}}, Own<Dream>(),
          // Beside the game, so that no hand lures the player there.
          Remark{.object = "obj_fate_dial", .play = {Say("bbt_fate_dial")}, .cursor = "CURSOR_DEFAULT"},
          Remark{.object = "obj_fate_row", .play = {Say("bbt_fate_row")}, .cursor = "CURSOR_DEFAULT"},
          Visit{.ends = {ShowHud()}}};  // it steps aside for the morning
}

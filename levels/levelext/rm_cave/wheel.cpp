// Twenty-three hours on a dial, joined by threads. Each that is lit lets its neighbours be lit, and the last of them is
// eleven at night, at the hub.
#include "levels/levelext/rm_cave/wheel.h"

#include <algorithm>
#include <ranges>

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/names.h"

namespace {

constexpr int HOURS = 23;
constexpr int LAST = 23;
constexpr double DARK = 0.1;  // how much is seen of an hour that is not lit
constexpr Curve SOFTLY = Curve::EASE_IN_OUT;

// Where the threads lead from each hour; those at 0 come in from outside. Three of them go one way only.
const std::vector<int> THREADS[HOURS + 1] = {
    {1, 15, 16},     {2, 17},      {1, 3},      {2, 4, 18},   {3, 5, 19},   {4, 6, 19},
    {5, 7, 9, 20},   {6, 8},       {7, 9},      {8, 11, 21},  {9, 12, 14},  {9, 12},
    {10, 11, 13},    {12, 14, 16}, {10, 13},    {16, 17, 22}, {13, 15},     {1, 15, 18, 23},
    {3, 17, 19, 23}, {4, 5, 18},   {6, 21, 23}, {9, 20, 22},  {15, 21, 23}, {17, 20, 22}};

constexpr Numbered Hour{"spr_obj_magicspinningwheel_mmg_sector_"}, Record{"sctr"};

Steps RunFree() {
  constexpr Name FACE = "obj_magicspinningwheel_face", WHEEL = "spr_magicspinningwheel_wheel";
  constexpr double WHOLE_TURN = 6.2832;
  return {PlaySound("aud_win_mg_clk_wheel"),
          Together({Animate(FACE, Track::ANGLE, {{0, 0}, {2.4, WHOLE_TURN, Curve::EASE_IN_OUT}}),
                    Animate(WHEEL, Track::ANGLE, {{0, 0}, {2.4, 4 * WHOLE_TURN, Curve::EASE_IN_OUT}})})};
}

// The state has a record of each hour: whether it was chosen, and so is lit, and whether it can be.
class Dial : public Puzzle {
 public:
  explicit Dial(Place& place)
      : Puzzle(place, {.needs = "use_spinningwheel",
                       .play = RunFree(),
                       .buttons_at = Place::Moment::PRE_OPEN,
                       .saved_as = "lst_sectors"}) {
    for (int hour = 1; hour <= HOURS; ++hour) {
      const Object& lamp = scene.Get(Hour(hour));
      for (const char* light : {"_add", "_wrong"}) scene.Set(Hour(hour) + light, {.x = lamp.x, .y = lamp.y});
      Clickable(Hour(hour), [this, hour] { CanBeLit(hour) ? LightHour(hour) : Refuse(hour); });
      FirmCursor{Hour(hour), "CURSOR_HAND"}.Install(place);
      LightUp(place, Hour(hour), Hour(hour) + "_add", 0);
    }
    for (const char* sound : {"aud_rght_clk_wheel", "aud_wrng_clk_wheel"}) place.Mention({PlaySound(sound)});
  }

  void Reset() override { MakeMove(Start(), {FadeHours(true, 0)}); }
  void Skip() override { MakeMove(Solution(), {FadeHours(false, 1), Wait(0.6)}); }

 private:
  static Value Records(bool lit) {
    Value records;
    for (int hour = 1; hour <= HOURS; ++hour)
      records[Record(hour)] = {{"id", hour}, {"is_choosed", lit}, {"is_active", false}};
    return WithThreads(std::move(records));
  }
  // What is dark and can be lit now is active.
  static Value WithThreads(Value records) {
    for (int from = 0; from <= HOURS; ++from) {
      if (from > 0 && !IsLit(records, from)) continue;
      for (const int hour : THREADS[from]) records[Record(hour)]["is_active"] = !IsLit(records, hour);
    }
    return records;
  }
  static bool IsLit(const Value& records, int hour) { return records[Record(hour)]["is_choosed"]; }

  Value Start() const override { return Records(false); }
  Value Solution() const override { return Records(true); }
  bool IsSolved() const override { return AreLit(HOURS); }

  void Draw() override {
    for (int hour = 1; hour <= HOURS; ++hour) scene.Set(Hour(hour), {.alp = IsLit(hour) ? 1 : DARK});
  }

  bool IsLit(int hour) const { return IsLit(State(), hour); }
  // The first so many.
  bool AreLit(int hours) const {
    return std::ranges::all_of(std::views::iota(1, hours + 1), [this](int hour) { return IsLit(hour); });
  }
  bool CanBeLit(int hour) const { return WithThreads(State())[Record(hour)]["is_active"]; }

  void LightHour(int hour) {
    Value next = State();
    next[Record(hour)].update({{"is_choosed", true}, {"is_active", false}});
    next = WithThreads(std::move(next));
    level.stage.PlayBeside({PlaySound("aud_rght_clk_wheel")});
    if (hour != LAST || AreLit(LAST - 1)) return MakeMove(next);
    MakeMove(Start(),
             {Show(Hour(hour)), Wait(0.5), Together({FadeSoftly(Hour(hour), 0, 0.3), FadeHours(true, 0)})});
  }

  void Refuse(int hour) {
    level.stage.Play(
        {PlaySound("aud_wrng_clk_wheel"),
         Animate(Hour(hour) + "_wrong", Track::ALPHA, {{0.1, 1, SOFTLY}, {0.3, 1}, {0.4, 0, SOFTLY}})});
  }

  // All that are lit, or all that are not.
  Step FadeHours(bool lit, double alp) const {
    Steps fades;
    for (int hour = 1; hour <= HOURS; ++hour) {
      if (IsLit(hour) == lit) fades.push_back(FadeSoftly(Hour(hour), alp, 0.3));
    }
    return Together(fades);
  }
};

}  // namespace

Row levelext::Hours() { return Own<Dial>(); }

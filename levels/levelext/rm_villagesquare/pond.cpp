// The float drifts off by itself, and whoever keeps it in the middle for some twenty seconds has the box on the hook.
#include "levels/levelext/rm_villagesquare/pond.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/play/clock.h"
#include "levels/levelext/levelext.h"

namespace {

constexpr const char *PANEL = "obj_pond_mmg", *FLOAT = "spr_pond_mmg_panel_chip",
                     *BAR = "spr_pond_mmg_progress";
constexpr const char *ROD = "spr_pond_improvisedrod", *BOX = "spr_pond_casket", *CLOCK = "tmr_pond_progress";

constexpr double MIDDLE = 50;                     // it counts as centred within so many pixels
constexpr double FARTHEST = 192;                  // on either side there is scale
constexpr double FULL = 418, TICK = 0.05;         // the bar grows or shrinks by a pixel at each
constexpr double NUDGE = 2, NUDGE_SECONDS = 0.2;  // at each press; then it drifts again

void ComeToRest(Level& level) {
  StopClock(level, CLOCK);
  for (const char* one : {FLOAT, ROD}) level.scene.StopAnimation(one, Track::X);
}

Steps BoxComesUp() {
  return {Fade(PANEL, 0, 0.3),
          Do(ComeToRest),
          PlaySound("aud_win_mg_fishing_rod"),
          Together({Animate(ROD, Track::ANGLE, {{0.3, 0.08}, {0.9, -0.22, Curve::EASE_OUT}}),
                    Move(BOX, {28, 30}, 1.2, Curve::EASE_OUT), Fade("spr_pond_ripples", 1, 0.3)}),
          Together({Move(BOX, {38, 132}, 1), Scale(BOX, 1, 1), FadeSoftly(ROD, 0, 1),
                    Fade("spr_pond_ripples", 0, 1)}),
          Say("bbt_pond_see_in_water"),
          Fade("obj_pond_casket_open", 1, 0.4)};
}

// Neither where it is nor how full the bar is would be worth saving; the state is only whether the box is on the hook.
class Fishing : public Puzzle {
 public:
  explicit Fishing(Place& place)
      : Puzzle(place, {.needs = "use_improvisedrod",
                       .play = BoxComesUp(),
                       .lasting = {Delete(PANEL), Delete(ROD), Delete(BOX), Show("obj_pond_casket_open")}}) {
    for (const auto& [side, way] : {std::pair("left", -1), {"right", 1}}) {
      const std::string button = std::string("spr_pond_mmg_button_") + side;
      Clickable(button, [this, way] { Float(At() + way * NUDGE, NUDGE_SECONDS); });
      LightUp(place, button, button + "_focus");
    }
  }

  void Reset() override {
    for (const char* one : {FLOAT, ROD}) scene.Set(one, {.x = 0});
    full_ = 1;
    since_tick_ = TICK;
    Drift();
    Draw();
  }
  void Skip() override {
    StopClock(level, CLOCK);
    full_ = FULL;
    Draw();
    Float(0, 0.3);
    MakeMove(Solution(), {Wait(0.6)});
  }

 private:
  Value Start() const override { return "adrift"; }
  Value Solution() const override { return "hooked"; }

  void Open() override {
    since_tick_ = TICK;  // the first comes at once
    RunClock(level, CLOCK, [this](double seconds) { Run(seconds); });
  }
  void PreClose() override { StopClock(level, CLOCK); }

  void Run(double seconds) {
    if (!IsInPlay()) return;
    if (!scene.IsAnimated(FLOAT, Track::X)) Drift();
    for (since_tick_ += seconds; since_tick_ >= TICK && full_ < FULL; since_tick_ -= TICK) {
      full_ = std::clamp(full_ + (std::abs(At()) < MIDDLE ? 1 : -1), 1.0, FULL);
      if (full_ == FULL) MakeMove(Solution());
    }
    Draw();
  }

  void Drift() {
    auto& device = level.engine.device;
    const int to = device.Random(1, int(FARTHEST)) * (device.Random(0, 1) ? 1 : -1);
    Float(to, 0.01 * device.Random(2, 5) * std::abs(to - At()));
  }
  // The rod follows it.
  void Float(double to, double seconds) {
    for (const char* one : {FLOAT, ROD}) scene.Animate(one, Track::X, {{seconds, to, Curve::EASE_IN_OUT}});
  }
  double At() const { return scene.Get(FLOAT).x; }

  void Draw() override {
    if (!scene.Exists(PANEL)) return;
    scene.Set(BAR, {.crop = Rect{0, -20, full_, 40}});
  }

  double full_ = 1, since_tick_ = 0;
};

}  // namespace

Rows levelext::Pond() {
  return {
      Get{"evilmask"},
      ThinkOf({"boats"}, Not("use_improvisedrod")),
      ThinkOf({"ducks"}),
      Remark{.object = "obj_pond_use_improvisedrod",
             .when = Not("get_evilmask"),
             .play = {Say("bbt_pond_use_improvisedrod"), PlaySound("aud_hh_use_improvisedrod_villagesquare"),
                      Glimmer("spr_pond_glint")}},
      Use{.item = "improvisedrod",
          .needs = "get_evilmask",
          .lies = ROD,
          .play = {Rock(ROD, 0.1)},
          .lasting = {Show(PANEL)},
          .wrong = {Glimmer("spr_pond_glint")}},
      Own<Fishing>(),
      While{"win_pond", {Get{"wetdiary"}, Get{.item = "littlekey4", .object = "spr_pond_littlekey"}}},
  };
}

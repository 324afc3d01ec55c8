#include "game/content/director.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/play/clock.h"
#include "game/player/progress.h"
#include "levels/level2/ho_inshaft/shaft.h"

namespace level2::shaft {
namespace {

constexpr int FULL = 179;  // seconds, beside the one that it begins with
constexpr const char* CLOCK = "tmr_inshaft_find_items";
constexpr const char* HAND = "obj_inshaft_hand";
constexpr const char* DISPLAY = "spr_inshaft_battery";

void SaveTime(Level& level, int seconds) {
  Value& entry = level.progress.Entry("win_inshaft");
  entry["current_time_m"] = seconds / 60;
  entry["current_time_s"] = seconds % 60;
}

int SecondsLeft(Level& level) {
  const auto saved = [&](const char* field, int otherwise) {
    return level.progress.Saved("win_inshaft", field, otherwise);
  };
  return 60 * saved("current_time_m", FULL / 60) + saved("current_time_s", FULL % 60);
}

Condition HasBegun() {
  return Condition([](Level& level) { return level.progress.Saved("win_inshaft", "current_time_m"); });
}

class Battery : public Actor {
 public:
  explicit Battery(Place& place) : Actor(place) {
    const Steps raise = {Tell("bbt_first_opn_inshaft"), PlaySound("aud_timer_up_ho_inshaft"), Show(HAND),
                         Move(HAND, {636, 450}, 0.8, Curve::EASE_OUT),
                         Sway(HAND, Track::ANGLE, -0.01, 0.02, 2)};
    const Steps lower = {PlaySound("aud_timer_dwn_ho_inshaft"), Move(HAND, {684, 1020}, 0.5, Curve::EASE_IN),
                         Stop(HAND), Hide(HAND), Meanwhile({Fade(DISPLAY, 1, 1)})};
    place.Mention(raise);
    place.Mention(lower);
    place.WhenDue({Not(HasBegun()), Not("win_inshaft")}, [=, this] {
      level.stage.Play(raise, [this] {
        SaveTime(level, FULL);
        HoldUp(true);
      });
    });
    const Condition is_up([this](Level&) { return is_up_; });
    place.Claim(
        "obj_inshaft_hand_down", {is_up, Not("win_inshaft")},
        [=, this] { level.stage.Play(lower, [this] { HoldUp(false); }); }, "CURSOR_DOWN");
  }

 private:
  void HoldUp(bool up) {
    is_up_ = up;
    level.director.Refresh();
  }

  bool IsDraining() const {
    return Condition{HasBegun(), Not("win_inshaft")}(level) && SecondsLeft(level) >= 0;
  }

  // The phone is held up only once.
  void PreOpen() override {
    if (!IsDraining()) return;
    level.stage.Apply({Stop(HAND), Hide(HAND), Show(DISPLAY)});
    ShowTime();
    runs_ = false;
    HoldUp(false);
  }

  // The second that was interrupted is given again.
  void Refresh() override {
    const bool drains = IsDraining();
    if (std::exchange(runs_, drains) == drains) return;
    is_first_ = true;
    drains ? RunClock(level, CLOCK, 1, [this] { Tick(); }) : StopClock(level, CLOCK);
  }

  void Tick() {
    SaveTime(level, SecondsLeft(level) - !std::exchange(is_first_, false));
    ShowTime();
    level.director.Refresh();
  }

  void ShowTime() {
    const int seconds = std::max(SecondsLeft(level), 0);
    const std::string time =
        std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
    for (const char* text : {"txt_inshaft_time", "txt_inshaft_hand_time"}) scene.Set(text, {.literal = time});
  }

  bool is_up_ = false, runs_ = false, is_first_ = false;
};

}  // namespace

Row Countdown() { return Own<Battery>(); }

Condition IsTimeOut() {
  return {Condition([](Level& level) { return SecondsLeft(level) < 0; }),
          Not(FoundAtLeast("inshaft", std::size(INSTRUMENTS)))};
}

Step Recharge() {
  return Do([](Level& level) { SaveTime(level, FULL); });
}

}  // namespace level2::shaft

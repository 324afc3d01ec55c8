#include "game/content/director.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/play/clock.h"
#include "game/player/progress.h"
#include "levels/level2/ho_inshaft/shaft.h"

namespace level2::shaft {
namespace {

constexpr int FULL = 180, LOW = 30;  // seconds
constexpr const char* CLOCK = "tmr_inshaft_find_items";
constexpr const char* HAND = "obj_inshaft_hand";
constexpr const char* DISPLAY = "spr_inshaft_battery";

void Save(Level& level, const char* field, const Value& value) {
  level.progress.Entry("win_inshaft")[field] = value;
}

template <class T>
T Saved(Level& level, const char* field, T otherwise) {
  return level.progress.Saved("win_inshaft", field, otherwise);
}

int SecondsLeft(Level& level) { return Saved(level, "seconds", FULL); }

Condition HasBegun() {
  return Condition([](Level& level) { return Saved(level, "seconds", FULL + 1) <= FULL; });
}

Condition IsPhoneDown() {
  return Condition([](Level& level) { return Saved(level, "phone_down", false); });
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
    place.WhenDue({Not(HasBegun()), Not("win_inshaft")}, [=, this] { PlayAndSave(raise, "seconds", FULL); });
    place.Claim(
        "obj_inshaft_hand_down", {HasBegun(), Not(IsPhoneDown()), Not("win_inshaft")},
        [=, this] { PlayAndSave(lower, "phone_down", true); }, "CURSOR_DOWN");
  }

 private:
  void PlayAndSave(const Steps& steps, const char* field, const Value& value) {
    level.stage.Play(steps, [=, this] {
      Save(level, field, value);
      level.director.Refresh();
    });
  }

  bool IsDraining() const {
    return Condition{HasBegun(), Not("win_inshaft")}(level) && SecondsLeft(level) >= 0;
  }

  // The phone is held up only once. The second that was interrupted is given again.
  void PreOpen() override {
    is_resumed_ = IsDraining();
    if (!is_resumed_) return;
    Save(level, "phone_down", true);
    level.stage.Apply({Stop(HAND), Hide(HAND), Show(DISPLAY)});
    runs_ = false;
    level.director.Refresh();
  }

  void Refresh() override {
    ShowTime(std::max(SecondsLeft(level), 0));
    const bool drains = IsDraining();
    if (std::exchange(runs_, drains) == drains) return;
    drains ? RunClock(level, CLOCK, 1, [this] { Tick(); }) : StopClock(level, CLOCK);
  }

  void Tick() {
    if (std::exchange(is_resumed_, false)) return;
    Save(level, "seconds", SecondsLeft(level) - 1);
    level.director.Refresh();
  }

  void ShowTime(int seconds) {
    const std::string time =
        std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
    const Colour colour = seconds > LOW ? Colour{0.92, 0.95, 1} : Colour{1, 0.36, 0.28};
    for (const char* text : {"txt_inshaft_time", "txt_inshaft_hand_time"})
      scene.Set(text, {.colour = colour, .literal = time});
  }

  bool runs_ = false, is_resumed_ = false;
};

}  // namespace

Row Countdown() { return Own<Battery>(); }

Condition IsTimeOut() {
  return {Condition([](Level& level) { return SecondsLeft(level) < 0; }),
          Not(FoundAtLeast("inshaft", std::size(INSTRUMENTS)))};
}

Step Recharge() {
  return Do([](Level& level) { Save(level, "seconds", FULL - 1); });
}

}  // namespace level2::shaft

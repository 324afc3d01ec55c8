// The shooting at the counter. The state says of each bottle whether it was hit (1), and where the other shots went.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "levels/level3/rm_oldsaloon/games.h"

namespace {

constexpr int BOTTLES = 14, HITS_TO_WIN = 5;
constexpr double REACH = 214, FOLLOW_SECONDS = 0.5;  // of the revolver, to either side

constexpr const char* GALLERY = "obj_barcounter_gallery";
constexpr const char* REVOLVER = "spr_barcounter_revolver";
constexpr const char* TIMER = "tmr_barcounter_revolver";
constexpr const char* BURST = "spr_barcounter_burst";
constexpr const char* BACKDROP = "obj_barcounter_miss";
constexpr const char* MARK = "spr_barcounter_mark";  // a pattern, of which each miss gets a copy

constexpr Numbered Bottle{"spr_barcounter_bottle_"};

Step Fire() {
  return Together({PlaySound("aud_clk_gun_shot_zz_barcounter"), Flash("spr_barcounter_flash", 0.2),
                   Animate(REVOLVER, Track::Y, {{0.05, 196}, {0.3, 170}})});
}

Value Shots(const std::vector<int>& hits, const Value& misses) {
  std::vector<int> bottles(BOTTLES);
  for (const int number : hits) bottles.at(number - 1) = 1;
  return {{"bottle", bottles}, {"points", misses}};
}

class Shooting : public Puzzle {
 public:
  Shooting(Place& place, const Step& reward)
      : Puzzle(place, {.name = "shots",
                       .needs = "use_chargedrevolver",
                       .play = {reward},
                       .lasting = {reward},
                       .buttons = false,
                       .saved_as = BY_FIELDS}) {
    for (int number = 1; number <= BOTTLES; ++number) {
      Clickable(
          Bottle(number), [=, this] { Hit(number); }, [=, this] { return !IsShot(number); }, "CURSOR_AIM");
    }
    Clickable(
        BACKDROP, [this] { Miss(); }, {}, "CURSOR_AIM");
    const Condition runs = {"use_chargedrevolver", Not("win_shots")};
    place.Install({Look{{If(runs, {Show(GALLERY)}, {Hide(GALLERY)})}}});
    place.Watch({runs, Condition([&place](Level&) { return place.IsShown(); })},
                [this](bool on) { on ? TakeAim() : scene.RunTimer(TIMER, false); });
  }

 private:
  Value Start() const override { return Shots({}, Value::array()); }
  Value Solution() const override { return Shots({1, 4, 7, 9, 13}, Value::array()); }
  bool IsSolved() const override { return State().is_object() && Hits() >= HITS_TO_WIN; }

  // One counts when its glass has come down.
  int Hits() const { return int(std::ranges::count(State().at("bottle"), Value(1))) - bursting_; }
  bool IsShot(int number) const { return State().at("bottle").at(number - 1) == 1; }
  Vec Aim() const { return scene.FromField(GALLERY, level.engine.input.Cursor()); }

  void TakeAim() {
    scene.RepeatTimer(TIMER, FOLLOW_SECONDS,
                      [this] { scene.Set(REVOLVER, {.x = std::clamp(Aim().x, -REACH, REACH)}); });
  }

  void Hit(int number) {
    if (!PayForMove("clk_bottle")) return;
    const Vec at = scene.PositionIn(Bottle(number), GALLERY);
    Value next = State();
    next["bottle"][number - 1] = 1;
    bursting_ = 1;
    MakeMove(next);
    level.stage.Play({Put(BURST, {.x = at.x, .y = at.y, .scale = 0.4, .alp = 1}),
                      Together({Fire(), Scale(BURST, 1.3, 0.4, Curve::EASE_OUT),
                                Move(BURST, {at.x, at.y + 40}, 0.4, Curve::EASE_IN), Fade(BURST, 0, 0.4)})},
                     [this] {
                       bursting_ = 0;
                       MakeMove(State());
                     });
  }

  void Miss() {
    Value next = State();
    next["points"].push_back({Aim().x, Aim().y});
    MakeMove(next);
  }

  void Draw() override {
    // Whoever only comes back to the saloon has shot at none.
    for (int number = 1; number <= BOTTLES; ++number)
      scene.Set(Bottle(number), {.alp = IsShot(number) && !level.progress.IsReplay() ? 0 : 1});
    for (int lamp = 1; lamp < HITS_TO_WIN; ++lamp)
      scene.Set("spr_barcounter_indicator_" + std::to_string(lamp), {.alp = lamp <= Hits() ? 1 : 0});
    int count = 0;
    for (const Value& miss : State().at("points")) {
      const std::string suffix = "_" + std::to_string(++count);
      scene.Clone(MARK, suffix, "obj_barcounter_marks");
      scene.Set(MARK + suffix, {.x = miss.at(0).get<double>(), .y = miss.at(1).get<double>()});
    }
  }

  std::vector<std::string> Hint() const override {
    int number = 1;
    while (IsShot(number)) ++number;
    return {Bottle(number)};
  }

  int bursting_ = 0;  // bottles
};

}  // namespace

Row level3::BottleShooting(const Step& reward) { return Own<Shooting>(reward); }

// The dream, played by somebody who watches: he catches what is still missing, and keeps the dragons away from it.
#include <algorithm>
#include <functional>

#include "tests/playing.h"

namespace {

class Dream : public Playing {
 protected:
  void Enter() { Do({"start levelext", "give opn_roundroom see_comeback3", "goto mg_fate", "read"}); }

  Value State() { return Value::parse(Ask("state progress.ext.win_fate.state")); }
  int Filled() {
    return std::ranges::count_if(State()[1], [](const Value& thing) { return thing != 0; });
  }

  // Seconds that it took. He does not let go of what he holds.
  double PlayUntil(const std::function<bool()>& reached, double most) {
    constexpr double GLANCE = 0.2;
    double passed = 0;
    for (; passed < most && !reached(); passed += GLANCE) {
      Act();
      Ask("wait " + std::to_string(GLANCE));
    }
    return passed;
  }

  static constexpr const char* THINGS[] = {"egg", "cup", "loaf", "spoon", "sun"};

  struct Thing {
    int number = 0;
    Vec at;
  };
  std::vector<Thing> Seen(const std::string& which, int count) {
    std::vector<Thing> things;
    for (int i = 1; i <= count; ++i) {
      const std::string name = "spr_fate_symbol_" + which + std::to_string(i);
      const Object& object = level().scene.Get(name);
      if (object.alp < 1) continue;
      const auto thing = std::ranges::find_if(
          THINGS, [&](const char* one) { return object.picture.find(one) != std::string::npos; });
      things.push_back({int(thing - std::begin(THINGS)) + 1, level().scene.PositionIn(name)});
    }
    return things;
  }

 private:
  bool Wants(const Thing& thing) {
    const Value state = State();
    return thing.number <= state[0].get<int>() + 2 && state[1][thing.number - 1] == 0;
  }

  void Act() {
    for (const Thing& thing : Seen("fly_", 4)) {
      if (!Wants(thing)) continue;
      for (const char* number : {"1", "2", "3"}) {
        const std::string dragon = std::string("spr_fate_dragon_") + number;
        const Vec at = level().scene.PositionIn(dragon);
        const double below = thing.at.y - at.y;
        if (below < -70 || below > 110 || std::abs(at.x - thing.at.x) > 170) continue;
        return Drag(dragon, thing.at.x + (at.x > thing.at.x ? 230 : -230), at.y);
      }
    }
    const Thing* next = nullptr;
    const std::vector<Thing> falling = Seen("fall_", 5);
    for (const Thing& thing : falling) {
      if (thing.at.y < 440 && Wants(thing) && (!next || thing.at.y > next->at.y)) next = &thing;
    }
    if (next) Drag("spr_fate_boy", next->at.x, 540);
  }

  void Drag(const std::string& object, double x, double y) {
    if (level().engine.input.Dragged() != object) {
      Ask("release");
      if (!driver.CanPress(object)) return;
      Ask("hold " + object);
    }
    Ask("hover " + std::to_string(std::clamp(x, 100.0, 1000.0)) + " " + std::to_string(y));
  }
};

TEST_F(Dream, WhoWatchesLaysTheTableInThreeStagesAndWakes) {
  Enter();
  for (const int stage : {2, 3}) {
    EXPECT_LT(PlayUntil([&] { return State()[0] == stage; }, 150), 150) << stage;
    EXPECT_EQ(Filled(), 0);
  }
  EXPECT_LT(PlayUntil([&] { return Filled() == 5; }, 150), 150);
  Ask("wait 2");
  EXPECT_EQ(Ask("room"), "rm_roundroom");
}

// A reset while the row changes must not leave places that nothing can fill.
TEST_F(Dream, ResetBetweenTwoStagesBeginsAnew) {
  Enter();
  Do({"set progress.ext.win_fate.state [1, [1, 2, 3, 0, 0]]", "switch levelext", "goto mg_fate", "wait 0.8",
      "click obj_int_button_reset_impl", "settle"});
  EXPECT_EQ(State(), Value({1, {0, 0, 0, 0, 0}}));
  EXPECT_LT(PlayUntil([&] { return Filled() == 1; }, 150), 150);
}

}  // namespace

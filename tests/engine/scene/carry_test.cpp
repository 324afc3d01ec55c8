// Carrying: the grip, the bounds, and that what misses its place is never lost.
#include "engine/scene/carry.h"

#include <gmock/gmock.h>

#include "tests/engine/bare_scene.h"

namespace {

// A key at (100, 100) of the field, on a desk that is drawn at twice its size; a book lies higher.
class CarryTest : public testing::Test, protected BareScene {
 protected:
  void Lay(Carrying carrying) {
    scene.Create("desk", Kind::GROUP, Scene::LEVEL);
    scene.Set("desk", {.scale = 2});
    scene.Create("key", Kind::GROUP, "desk");
    scene.Set("key", {.x = 50, .y = 50, .z = 1, .area = Rect{-20, -20, 40, 40}});
    scene.Create("book", Kind::GROUP, "desk");
    scene.Set("book", {.z = 7});
    Carry(scene, input, "key", std::move(carrying));
  }
  void Hold(Vec from, const std::vector<Vec>& way) {
    input.Move(from);
    input.Press();
    for (const Vec point : way) input.Move(point);
  }
  Vec Key() const { return scene.PositionIn("key"); }

  Input input{scene, pictures};
};

TEST_F(CarryTest, ItFollowsInTheGripThatItWasTakenWith) {
  const Rect track{0, 0, 0, 100};
  const struct {
    const char* what;
    Carrying carrying;
    Vec end;
  } CASES[] = {
      {"free", {}, {300, 460}},
      {"along x", {.axis = Axis::X}, {300, 100}},
      {"a handle", {.axis = Axis::Y, .bounds = track}, {100, 200}},
      {"a view", {.axis = Axis::Y, .bounds = track, .slips = true}, {100, 160}},
      {"a rope", {.axis = Axis::Y, .bounds = track, .slips = true, .stops_short = true}, {100, 60}},
  };
  for (const auto& c : CASES) {
    Lay(c.carrying);
    Hold({110, 90}, {{310, 490}, {310, 450}});
    EXPECT_GT(scene.Get("key").z, 7) << c.what;
    input.Release();
    scene.Step(1);
    EXPECT_EQ(Key(), c.end) << c.what;
    EXPECT_EQ(scene.Get("key").z, 1) << c.what;
  }
}

TEST_F(CarryTest, AMissGoesBackEvenWhenItIsCaughtOnTheWay) {
  int backs = 0;
  Lay({.on_drop = [] { return false; }, .on_back = [&] { ++backs; }});
  Hold({100, 100}, {{500, 500}});
  input.Release();
  scene.Step(0.1);
  Hold(Key(), {{700, 100}});
  input.Release();
  scene.Step(1);
  EXPECT_EQ(Key(), (Vec{100, 100}));
  EXPECT_EQ(scene.Get("key").z, 1);
  EXPECT_EQ(backs, 1);
}

TEST_F(CarryTest, AReleaseWithoutMovementIsADropThatMayUseItUp) {
  Lay({.on_drop = [this] {
    scene.Delete("key");
    return true;
  }});
  Hold({100, 100}, {});
  input.Release();
  EXPECT_FALSE(scene.Exists("key"));
}

}  // namespace

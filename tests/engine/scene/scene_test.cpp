// The tree of objects: who lies on whom, what passes down, what runs when, and that nobody waits for ever.
#include "engine/scene/scene.h"

#include <gmock/gmock.h>

#include "tests/engine/bare_scene.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SceneTest : public testing::Test, protected BareScene {
 protected:
  Action Note(const std::string& what) {
    return [this, what] { log.push_back(what); };
  }
  std::vector<std::string> Take() { return std::exchange(log, {}); }
  void Create(const std::string& name, const Props& props = {}, Name parent = Scene::LEVEL) {
    scene.Create(name, Kind::PICTURE, parent);
    scene.Set(name, props);
  }
  // What is drawn, back to front, without the roots.
  std::vector<std::string> Order() const {
    std::vector<std::string> names;
    for (const Placed& placed : scene.Layout()) {
      if (!placed.object->name.starts_with("kx_")) names.push_back(placed.object->name);
    }
    return names;
  }

  std::vector<std::string> log;
};

// --- The tree

TEST_F(SceneTest, DepthSortsSiblingsAndASubtreeStaysTogether) {
  Create("wall", {.z = 1});
  Create("lamp", {.z = 100}, "wall");
  Create("shadow", {.z = -1}, "wall");
  Create("door", {.z = 1});
  Create("ground");
  EXPECT_THAT(Order(), ElementsAre("ground", "shadow", "wall", "lamp", "door"));
  scene.Attach("wall", Scene::LEVEL);  // on top of its equals
  EXPECT_THAT(Order(), ElementsAre("ground", "door", "shadow", "wall", "lamp"));
  scene.Attach("wall", "lamp");  // nothing hangs below itself
  scene.Detach("wall");
  EXPECT_THAT(Order(), ElementsAre("ground", "door"));
  EXPECT_EQ(scene.Parent("lamp"), "wall");

  // What hangs in the interface itself lies between its widgets, which hang one level deeper.
  scene.Clear();
  Create("high", {.z = 666}, Scene::INTERFACE_INTERNAL);
  Create("low", {.z = 664}, Scene::INTERFACE_INTERNAL);
  Create("int_top", {.z = 665}, Scene::INTERFACE);
  Create("room", {.z = 1000});
  EXPECT_THAT(Order(), ElementsAre("room", "low", "int_top", "high"));
}

TEST_F(SceneTest, WhatHangsBelowFollowsEveryChangeAbove) {
  Create("cart");
  Create("crate", {.x = 10}, "cart");
  Create("wheel", {.x = 5});
  const auto placed = [this](Name name) {
    return *std::ranges::find(scene.Layout(), scene.Find(name), &Placed::object);
  };
  EXPECT_EQ(placed("crate").at.dx, 10);
  scene.Set("cart", {.x = 100, .visible = false, .active = false});
  EXPECT_EQ(placed("crate").at.dx, 110);
  EXPECT_FALSE(placed("crate").drawn || placed("crate").takes_input);
  scene.Animate("cart", Track::ALPHA, {{1, 0}});
  scene.Set("cart", {.active = true});
  scene.Step(0.5);
  EXPECT_EQ(placed("crate").alp, 0.5);
  EXPECT_EQ(placed("wheel").at.dx, 5);
  scene.Set("cart", {.z = 1});
  EXPECT_THAT(Order(), ElementsAre("wheel", "cart", "crate"));
}

TEST_F(SceneTest, ACloneIsDeepAndAnswersTheHandAsTheOriginal) {
  Create("chest", {.x = 5, .candrag = true});
  Create("lid", {.y = 7}, "chest");
  scene.Bind("lid", On::PRESS, Note("open"));
  scene.Clone("chest", "_2", Scene::LEVEL);
  scene.Delete("chest");
  EXPECT_THAT(Order(), ElementsAre("chest_2", "lid_2"));
  EXPECT_TRUE(scene.Get("chest_2").candrag);
  EXPECT_EQ(scene.PositionIn("lid_2"), (Vec{5, 7}));
  scene.GetBinding("lid_2", On::PRESS).action();
  EXPECT_THAT(Take(), ElementsAre("open"));
}

TEST_F(SceneTest, WhoeverWaitsForWhatIsNotThereGoesOn) {
  std::vector<std::string> missing;
  scene.on_missing = [&](const std::string& name, const char*, const Here&) { missing.push_back(name); };
  scene.Set("nobody", {.x = 1});
  EXPECT_EQ(scene.Get("nobody").scale_x, 1);
  scene.Animate("ghost", Track::X, {{5, 1}}, Note("animation"));
  scene.Play("film", "", Note("film"));
  scene.StartTimer("clock", 5, Note("timer"));
  Create("statue");
  scene.Play("statue", "no such part", Note("statue"));
  EXPECT_THAT(missing, ElementsAre("nobody", "nobody", "ghost", "film", "clock"));
  EXPECT_THAT(Take(), IsEmpty());
  scene.Step(0.1);
  EXPECT_THAT(Take(), testing::UnorderedElementsAre("animation", "film", "timer"));
  scene.Step(1);
  EXPECT_THAT(Take(), ElementsAre("statue"));
}

// --- Time

TEST_F(SceneTest, ANewAnimationGoesOnFromTheValueReachedAndDropsTheOldEnd) {
  Create("door");
  scene.Animate("door", Track::X, {{1, 100}}, Note("old"));
  scene.Animate("door", Track::ALPHA, {{1, 0}}, Note("faded"));
  scene.Step(0.5);
  scene.Animate("door", Track::XY, {{1, {0, 10}}}, Note("new"));
  scene.Step(0.5);
  EXPECT_EQ(scene.Get("door").x, 25);
  scene.Set("door", {.x = 500});  // does not stop it
  scene.Step(0.5);
  EXPECT_EQ(scene.PositionIn("door"), (Vec{0, 10}));
  EXPECT_THAT(Take(), ElementsAre("faded", "new"));

  scene.Animate("door", Track::X, {{1, 100}}, Note("stopped"));
  scene.StopAnimation("door", Track::X);
  scene.Step(2);
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(SceneTest, AnAnimationWithoutLengthEndsAtTheNextTick) {
  Create("door");
  Create("tmr", {});
  const auto open = [this] {
    scene.Animate("door", Track::X, {{0, 100}}, [this] {
      EXPECT_FALSE(scene.IsAnimated("door", Track::X));
      log.push_back("open");
    });
    EXPECT_EQ(scene.Get("door").x, 100);
  };
  open();
  EXPECT_THAT(Take(), IsEmpty());
  scene.Step(0.1);
  EXPECT_THAT(Take(), ElementsAre("open"));
  scene.StartTimer("tmr", 0.1, open);  // from within a tick
  scene.Step(0.1);
  EXPECT_THAT(Take(), IsEmpty());
  scene.Step(0.1);
  EXPECT_THAT(Take(), ElementsAre("open"));
}

TEST_F(SceneTest, EndActionsRunInTheOrderOfTheirTimesAndMayDoAnything) {
  for (const char* name : {"a", "b", "c", "d"}) Create(name);
  scene.Animate("a", Track::X, {{0.3, 1}}, Note("late"));
  scene.Animate("b", Track::X, {{0.2, 1}}, [this] {
    log.push_back("first");
    scene.Delete("c");
    scene.Delete("b");
  });
  scene.Animate("c", Track::X, {{0.2, 1}}, Note("of a deleted one"));
  scene.Animate("d", Track::X, {{0.2, 1}}, Note("second"));
  scene.Step(1);
  EXPECT_THAT(Take(), ElementsAre("first", "second", "late"));

  scene.Animate("a", Track::X, {{1, 1}}, [this] { scene.Clear(); });
  scene.Animate("d", Track::X, {{1, 1}}, Note("of the old tree"));
  scene.Step(1);
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(SceneTest, WhatAnEndActionSetsHoldsHoweverItsStepWentOn) {
  for (const char* name : {"stone", "tmr", "other"}) Create(name);
  scene.StartTimer("tmr", 0.5, [this] {
    scene.Set("stone", {.alp = 1});
    scene.RunTimer("other", false);
  });
  scene.Animate("stone", Track::ALPHA, {{0.5, 0}});
  scene.StartTimer("other", 0.5, Note("paused"));
  scene.Step(0.5);
  EXPECT_EQ(scene.Get("stone").alp, 1);
  EXPECT_THAT(Take(), IsEmpty());
  scene.RunTimer("other", true);
  scene.Step(0.5);
  EXPECT_THAT(Take(), ElementsAre("paused"));
}

TEST_F(SceneTest, ATimerIsSetAgainWithOrWithoutANewEnd) {
  Create("tmr");
  scene.StartTimer("tmr", 1, Note("old"));
  scene.StartTimer("tmr", 1, Note("new"));
  scene.Step(0.75);
  EXPECT_EQ(scene.TimeLeft("tmr"), 0.25);
  scene.SetTimer("tmr", 2);
  scene.Step(1.5);
  EXPECT_THAT(Take(), IsEmpty());
  scene.Step(0.5);
  EXPECT_THAT(Take(), ElementsAre("new"));
  EXPECT_EQ(scene.TimeLeft("tmr"), 0);
  scene.SetTimer("tmr", 1);
  scene.Step(1);
  EXPECT_THAT(Take(), ElementsAre("new"));
}

TEST_F(SceneTest, TimePassesOnlyWhereTheGameIs) {
  const struct {
    const char* when;
    Action change;
    bool passes;
  } CASES[] = {
      {"as usual", [] {}, true},
      {"hidden", [this] { scene.Set("room", {.alp = 0, .visible = false, .input = false}); }, true},
      {"frozen", [this] { scene.Set("room", {.active = false}); }, false},
      {"parked", [this] { scene.Detach("room"); }, false},
      {"paused", [this] { scene.PauseLevel(true); }, false},
  };
  for (const auto& c : CASES) {
    SCOPED_TRACE(c.when);
    scene.Clear();
    Create("room");
    Create("bird", {}, "room");
    Create("bar", {}, Scene::INTERFACE_INTERNAL);
    for (const char* name : {"bird", "bar"}) {
      scene.Animate(name, Track::X, {{1, 1}});
      scene.StartTimer(name, 1);
    }
    c.change();
    scene.Step(0.5);
    EXPECT_EQ(scene.Get("bird").x, c.passes ? 0.5 : 0);
    EXPECT_EQ(scene.TimeLeft("bird"), c.passes ? 0.5 : 1);
    EXPECT_EQ(scene.Get("bar").x, 0.5);
    EXPECT_EQ(scene.TimeLeft("bar"), 0.5);
  }
}

TEST_F(SceneTest, WhatGoesOnBesideThePlayIsNotWaitedForAndLetsTheScreenRest) {
  Create("room");
  for (const char* name : {"countdown", "owl", "torch"}) Create(name, {}, "room");
  double lit = 0;
  scene.StartBackgroundTimer("countdown", 1, Note("over"));
  scene.RepeatTimer("owl", 0.3, Note("hoot"));
  scene.EveryFrame("torch", [&](double seconds) {
    lit += seconds;
    scene.Set("torch", {.x = 0});
  });
  const auto second = [this] {
    for (int i = 0; i < 60; ++i) scene.Step(1.0 / 60);
  };
  EXPECT_FALSE(scene.HasPendingEnds());
  const auto version = scene.Version();
  second();
  EXPECT_THAT(Take(), ElementsAre("hoot", "hoot", "hoot", "over"));
  EXPECT_EQ(scene.Version(), version);

  scene.Set("room", {.active = false});
  second();
  EXPECT_THAT(Take(), IsEmpty());
  EXPECT_NEAR(lit, 1, 1e-6);

  scene.Set("room", {.active = true});
  scene.EveryFrame("torch", [this](double) {
    scene.Delete("room");
    log.push_back("out");
  });
  second();
  EXPECT_THAT(Take(), ElementsAre("out"));
}

}  // namespace

// The pointer: who gets a press, when something is left again, and that every drag ends in one drop.
#include "engine/scene/input.h"

#include <gmock/gmock.h>

#include "tests/engine/bare_scene.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr Vec HERE{100, 100}, AWAY{500, 500};

class InputTest : public testing::Test, protected BareScene {
 protected:
  // A square around HERE that notes all that happens to it.
  void Create(const std::string& name, const Props& props = {}, Name parent = Scene::LEVEL) {
    scene.Create(name, Kind::GROUP, parent);
    scene.Set(name, {.x = HERE.x, .y = HERE.y, .area = Rect{-20, -20, 40, 40}});
    scene.Set(name, props);
    constexpr std::pair<On, const char*> EVENTS[] = {{On::PRESS, "press "}, {On::ENTER, "enter "},
                                                     {On::LEAVE, "leave "}, {On::DRAG_START, "start "},
                                                     {On::DRAG, "drag "},   {On::DROP, "drop "}};
    for (const auto& [event, word] : EVENTS) {
      scene.Bind(name, event, [this, what = word + name] { log.push_back(what); });
    }
  }
  std::vector<std::string> Take() { return std::exchange(log, {}); }
  std::vector<std::string> Click(Vec point) {
    input.Move(point);
    Take();
    input.Press();
    input.Release();
    return Take();
  }

  std::vector<std::string> log;
  Input input{scene, pictures};
};

TEST_F(InputTest, OnlyTheTopmostObjectThatCanBeHitIsPressed) {
  const struct {
    const char* upper;
    Props props;
    const char* pressed;
  } CASES[] = {
      {"plain", {}, "press upper"},
      {"invisible", {.alp = 0, .visible = false}, "press upper"},
      {"without input", {.input = false}, "press lower"},
      {"frozen", {.active = false}, "press lower"},
      {"elsewhere", {.x = 300}, "press lower"},
  };
  for (const auto& c : CASES) {
    scene.Clear();
    Create("lower");
    scene.Create("group", Kind::GROUP, Scene::LEVEL);
    scene.Set("group", c.props);
    Create("upper", {}, "group");
    EXPECT_THAT(Click(HERE), ElementsAre(c.pressed)) << c.upper;
  }

  scene.Create("decoration", Kind::GROUP, Scene::LEVEL);
  EXPECT_THAT(Click(HERE), ElementsAre("press lower"));
  scene.Create("blocker", Kind::GROUP, Scene::LEVEL);
  scene.Set("blocker", {.area = Rect{0, 0, 1000, 1000}});
  EXPECT_THAT(Click(HERE), IsEmpty());
}

TEST_F(InputTest, WhatIsHoveredIsLeftHoweverItGoes) {
  const std::pair<const char*, Action> WAYS[] = {
      {"the pointer moves", [this] { input.Move(AWAY); }},
      {"its input goes", [this] { scene.Set("door", {.input = false}); }},
      {"it moves away", [this] { scene.Set("door", {.x = 700}); }},
      {"it is covered",
       [this] {
         scene.Create("window", Kind::GROUP, Scene::INTERFACE);
         scene.Set("window", {.area = Rect{0, 0, 1000, 1000}});
       }},
      {"it is deleted", [this] { scene.Delete("door"); }},
      {"its room is parked", [this] { scene.Detach("door"); }},
  };
  for (const auto& [way, go] : WAYS) {
    scene.Clear();
    input.Clear();
    Create("door");
    input.Move(HERE);
    EXPECT_THAT(Take(), ElementsAre("enter door")) << way;
    go();
    input.Update();
    input.Update();
    EXPECT_THAT(Take(), ElementsAre("leave door")) << way;
  }
}

TEST_F(InputTest, EveryDragEndsInOneDrop) {
  const std::pair<const char*, Action> ENDS[] = {
      {"released", [this] { input.Release(); }},
      {"without input",
       [this] {
         scene.Set("item", {.input = false});
         input.Update();
         input.Release();
       }},
      {"the window loses the focus", [this] { input.LoseFocus(); }},
      {"ended by code", [this] { input.EndDrag(); }},
  };
  for (const auto& [end, stop] : ENDS) {
    scene.Clear();
    input.Clear();
    Create("target");
    Create("item", {.candrag = true});
    input.Move(HERE);
    input.Press();
    input.Move(HERE + Vec{1, 1});  // a hand trembles
    EXPECT_THAT(Take(), ElementsAre("enter item", "press item")) << end;
    input.Move(HERE + Vec{10, 0});
    // The item does not lie in the way of what is below it.
    EXPECT_EQ(input.ObjectAt(HERE), "target");
    Take();
    stop();
    input.Release();
    EXPECT_EQ(std::ranges::count(log, "drop item"), 1) << end;
    EXPECT_EQ(input.Dragged(), "") << end;
    Take();
  }
}

TEST_F(InputTest, ADropCountsWhereTheTargetHangsInTheRoomShown) {
  Create("room");
  Create("target", {.x = 0, .y = 0, .alp = 0, .visible = false, .input = false}, "room");
  input.Move(HERE);
  EXPECT_TRUE(input.IsDroppedOn("target"));
  EXPECT_TRUE(input.IsDroppedOn("target", "room"));
  EXPECT_FALSE(input.IsDroppedOn("target", "other"));
  input.Move(AWAY);
  EXPECT_FALSE(input.IsDroppedOn("target"));
  input.Move(HERE);
  scene.Detach("room");
  EXPECT_FALSE(input.IsDroppedOn("target"));
}

TEST_F(InputTest, AreasOverlapAsTheyLieOnTheField) {
  const struct {
    const char* other;
    Props props;
    bool overlaps;
  } CASES[] = {
      {"by a corner, unseen", {.x = 139, .y = 139, .visible = false, .input = false}, true},
      {"side by side", {.x = 140}, false},
      {"scaled up", {.x = 150, .scale = 2}, true},
      {"turned, its tip reaches in", {.x = 145, .ang = 0.785}, true},
      {"turned, it passes the corner", {.x = 139, .y = 139, .ang = 0.785}, false},
      {"without size", {.area = Rect{}}, false},
  };
  for (const auto& c : CASES) {
    Create("one");
    Create("other", c.props);
    EXPECT_EQ(input.Overlap("one", "other"), c.overlaps) << c.other;
    EXPECT_EQ(input.Overlap("other", "one"), c.overlaps) << c.other;
  }
  Create("other", {}, "nowhere");
  EXPECT_FALSE(input.Overlap("one", "other"));
}

TEST_F(InputTest, AHandlerMayTakeItselfAway) {
  Create("door");
  const Binding before = scene.GetBinding("door", On::PRESS);
  scene.Bind("door", On::PRESS, [this, before] {
    scene.Bind("door", On::PRESS, before);
    log.push_back("once");
  });
  EXPECT_THAT(Click(HERE), ElementsAre("once"));
  EXPECT_THAT(Click(HERE), ElementsAre("press door"));
  scene.Bind("door", On::PRESS, [this] { scene.Clear(); });
  Click(HERE);
  EXPECT_EQ(input.ObjectAt(HERE), "");
}

}  // namespace

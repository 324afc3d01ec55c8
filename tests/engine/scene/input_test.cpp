// The pointer: who gets a press, when something is left again, and that every drag ends in one drop.
#include "engine/scene/input.h"

#include <cairo.h>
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
  std::vector<std::string> Click(Vec point, double seconds_before = 1) {
    input.Update(seconds_before);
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

TEST_F(InputTest, TheSecondPressOfADoubleClickIsMeantForWhatTheFirstHasHit) {
  Create("room");
  Create("card");
  scene.Bind("card", On::PRESS, [this] { scene.Set("card", {.input = false}); });
  Click(HERE);
  EXPECT_THAT(Click(HERE + Vec{3, 0}, 0.4), IsEmpty());
  EXPECT_THAT(Click(HERE + Vec{15, 0}, 0.1), ElementsAre("press room")) << "elsewhere";
  for (const double seconds : {0.6, 0.1}) EXPECT_THAT(Click(HERE, seconds), ElementsAre("press room"));

  scene.Create("lock", Kind::GROUP, Scene::LEVEL);
  scene.Set("lock", {.area = Rect{0, 0, 1000, 1000}});
  Click(HERE);
  scene.Delete("lock");
  EXPECT_THAT(Click(HERE, 0.1), ElementsAre("press room")) << "nothing had answered";
  Create("knob", {.x = 0, .y = 0}, "room");
  EXPECT_THAT(Click(HERE, 0.1), ElementsAre("press knob")) << "a part";
}

// Whoever skips a film with a long press does not want all that comes after it to be shut as well.
TEST_F(InputTest, AKeyThatIsHeldCountsOnceUnlessItOnlyMovesSomethingOn) {
  input.on_key = [this](const std::string& key) { log.push_back(key); };
  for (const char* key : {"escape", "return", "left"}) {
    for (const bool again : {false, true, true}) input.Key(key, again);
  }
  EXPECT_THAT(Take(), ElementsAre("escape", "return", "left", "left", "left"));
}

TEST_F(InputTest, AClickReachesOnlyWhatACropLeaves) {
  scene.Create("gap", Kind::GROUP, Scene::LEVEL);
  scene.Set("gap", {.crop = Rect{0, 0, HERE.x - 18, 200}});
  Create("door", {}, "gap");
  EXPECT_THAT(Click(HERE), IsEmpty());
  EXPECT_THAT(Click(input.PointOn("door").value()), ElementsAre("press door"));
}

// A ring of 60 pixels, whose rim is 6 wide, with its middle at HERE.
TEST_F(InputTest, AClickOnAThingTakesIt) {
  const auto draw = [this](const char* name, const std::function<void(cairo_t*)>& paint) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 60, 60);
    cairo_t* cr = cairo_create(surface);
    paint(cr);
    cairo_destroy(cr);
    cairo_surface_write_to_png(surface, (folder.path() + "/" + name + ".png").c_str());
    cairo_surface_destroy(surface);
  };
  draw("ring", [](cairo_t* cr) {
    cairo_set_line_width(cr, 6);
    cairo_arc(cr, 30, 30, 27, 0, 7);
    cairo_stroke(cr);
  });
  draw("cloth", cairo_paint);
  const auto add = [this](const std::string& name, const char* picture, Vec at, bool is_thing = true) {
    scene.Create(name, Kind::PICTURE, Scene::LEVEL);
    scene.Set(name, {.x = at.x, .y = at.y, .picture = picture});
    if (is_thing) scene.Bind(name, On::PRESS, [] {});
  };
  const Vec beside = HERE + Vec{36, 0};
  const struct {
    const char* what;
    Action also;
    Vec at;
    const char* taken;
  } CASES[] = {
      {"the middle of the ring", {}, HERE, "ring"},
      {"a little beside it", {}, beside, "ring"},
      {"well beside it", {}, HERE + Vec{43, 0}, ""},
      {"a corner that only its picture has", {}, HERE + Vec{29, 29}, ""},
      {"what lies in the ring", [&] { add("coin", "cloth", HERE); }, HERE, "coin"},
      {"before a place for it", [&] { Create("place", {.z = -1}); }, HERE, "ring"},
      {"beside it in such a place", [&] { Create("place", {.x = beside.x, .z = -1}); }, beside, "place"},
      {"between two",
       [&] {
         add("other", "ring", HERE + Vec{70, 0});
       },
       HERE + Vec{37, 0}, "other"},
      {"under a cloth", [&] { add("cloth", "cloth", HERE, false); }, HERE, ""},
      {"on the cloth that is sewn to it",
       [&] {
         add("cloth", "cloth", {}, false);
         scene.Attach("cloth", "ring");
       },
       HERE + Vec{29, 29}, "ring"},
      {"in the frame of a close-up",
       [&] {
         scene.Create("frame", Kind::GRID, Scene::LEVEL);
         scene.Set("frame", {.x = HERE.x, .y = HERE.y, .picture = "cloth"});
       },
       HERE, "ring"},
      {"beside the cloth that hides it", [&] { add("cloth", "cloth", HERE, false); }, beside, ""},
      {"not free yet", [&] { scene.Set("ring", {.input = false}); }, HERE, ""},
      {"below a close-up",
       [&] {
         scene.Create("window", Kind::GROUP, Scene::INTERFACE);
         scene.Set("window", {.area = Rect{0, 0, 1000, 1000}});
       },
       HERE, "window"},
      {"in a close-up",
       [&] {
         scene.Set(Scene::LEVEL, {.area = Rect{0, 0, 1000, 1000}});
       },
       HERE, "ring"},
  };
  for (const auto& c : CASES) {
    scene.Clear();
    add("ring", "ring", HERE);
    if (c.also) c.also();
    EXPECT_EQ(input.ObjectAt(c.at), c.taken) << c.what;
  }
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
    input.Update(0);
    input.Update(0);
    EXPECT_THAT(Take(), ElementsAre("leave door")) << way;
  }
}

TEST_F(InputTest, EveryDragEndsInOneDrop) {
  const std::pair<const char*, Action> ENDS[] = {
      {"released", [this] { input.Release(); }},
      {"without input",
       [this] {
         scene.Set("item", {.input = false});
         input.Update(0);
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

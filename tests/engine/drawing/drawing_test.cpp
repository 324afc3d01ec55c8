// Pictures, texts, and what the painter makes of a scene.
#include <cairo.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "engine/drawing/copies.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/platform/strings.h"
#include "engine/scene/input.h"
#include "engine/scene/particles.h"
#include "engine/scene/storyboard.h"
#include "tests/scratch_folder.h"

using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

constexpr std::uint32_t RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF, BLACK = 0;

struct DrawingTest : testing::Test {
  DrawingTest() {
    WritePicture("red", 40, 20, RED);
    WritePicture("green", 30, 30, GREEN);
    WritePicture("blue", 10, 10, BLUE, 0.5);
    WritePicture("room", 500, 300, 0x405060);
    pictures.on_missing = [this](const std::string& path) { missing.push_back(path); };
    painter = NewPainter();
  }

  void WritePicture(const std::string& name, int width, int height, std::uint32_t colour, double alpha = 1) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    cairo_t* cr = cairo_create(surface);
    cairo_set_source_rgba(cr, (colour >> 16) / 255.0, (colour >> 8 & 255) / 255.0, (colour & 255) / 255.0,
                          alpha);
    cairo_paint(cr);
    // A picture of one colour is drawn in a way of its own. These get a speck that nobody sees.
    if (name == "room" || name == "red")
      cairo_image_surface_get_data(surface)[cairo_image_surface_get_stride(surface) + 4] ^= 1;
    cairo_surface_write_to_png(surface, (folder + "/" + name + ".png").c_str());
    cairo_destroy(cr);
    cairo_surface_destroy(surface);
  }

  void WriteText(const std::string& name, const std::string& text) {
    std::ofstream(folder + "/" + name + ".txt") << text;
  }

  std::unique_ptr<Painter> NewPainter() {
    auto made = std::make_unique<Painter>(folder, scene, input, pictures, typesetter, storyboards);
    made->SetScreen(screen);
    return made;
  }

  void Show(const std::string& name, Kind kind, const Props& props, Name parent = Scene::LEVEL) {
    scene.Create(name, kind, parent);
    scene.Set(name, props);
  }

  // What only begins to be seen comes once it is decoded.
  void Settle(Painter& painter) {
    while (painter.Paint() || pictures.IsPrefetching() || Copies::AreAwaited()) continue;
    while (painter.Paint()) continue;
  }

  // The soft edges of turned pictures are rounded a little differently when only a part of them is drawn.
  int LargestDifference(const Painter& one, const Painter& other) const {
    const std::uint8_t *a = one.Pixels(), *b = other.Pixels();
    int largest = 0;
    for (int i = 0, end = screen.height * one.Stride(); i < end; ++i) {
      if (i % 4 != 3) largest = std::max(largest, std::abs(a[i] - b[i]));
    }
    return largest;
  }

  std::uint32_t PixelAt(int x, int y) const {
    return reinterpret_cast<const std::uint32_t*>(painter->Pixels() + y * painter->Stride())[x] & 0xFFFFFF;
  }

  const ScratchFolder scratch_;
  const std::string folder = scratch_.path();
  std::vector<std::string> missing;
  Screen screen;
  Pictures pictures{folder};
  Typesetter typesetter;
  Strings strings{folder};
  Storyboards storyboards{folder};
  Scene scene{pictures, typesetter, strings};
  Input input{scene, pictures};
  std::unique_ptr<Painter> painter;
};

TEST_F(DrawingTest, MissingAndDamagedPicturesAreShownAndReportedOnce) {
  std::ofstream(folder + "/damaged.png") << "\x89PNG\r\n\x1a\n and so on, but no picture at all";
  for (const std::string path : {"spr_room_old_key", "damaged"}) {
    for (int i = 0; i < 2; ++i) {
      const PicturePtr panel = pictures.Get(path);
      EXPECT_TRUE(panel->IsSolid(panel->width() / 2, 5)) << path;
      EXPECT_EQ(pictures.Size(path), (Vec{double(panel->width()), double(panel->height())}));
    }
  }
  EXPECT_THAT(missing, ElementsAre("spr_room_old_key", "damaged"));
  EXPECT_EQ(pictures.Get("")->width(), 0);
}

TEST_F(DrawingTest, PicturesAreDecodedOnceWhoeverAsksFirst) {
  std::vector<std::string> paths;
  for (int i = 0; i < 40; ++i) {
    paths.push_back("many" + std::to_string(i));
    WritePicture(paths.back(), 50 + i, 50, GREEN);
  }
  pictures.Prefetch(paths);
  std::vector<PicturePtr> seen[2];
  std::thread other([&] {
    for (const std::string& path : paths) seen[0].push_back(pictures.Get(path));
  });
  for (const std::string& path : paths) seen[1].push_back(pictures.Get(path));
  other.join();
  EXPECT_EQ(seen[0], seen[1]);

  // Held pictures stay, the others go once nobody has asked for them between two calls.
  const std::weak_ptr<const Picture> held = seen[0][0], dropped = seen[0][1];
  const PicturePtr keep = seen[0][0];
  seen[0].clear();
  seen[1].clear();
  pictures.Trim();
  EXPECT_FALSE(dropped.expired());
  pictures.Trim();
  EXPECT_TRUE(dropped.expired());
  EXPECT_EQ(pictures.Get(paths[0]), held.lock());
}

TEST_F(DrawingTest, WhatIsAskedForInEveryFrameStaysWhateverComesBesideIt) {
  const std::vector<std::string> first = {"a", "b", "c"}, others = {"d", "e", "f"};
  const auto are_there = [this](const std::vector<std::string>& paths) {
    const bool all = std::ranges::count_if(paths, [this](auto& path) { return pictures.Request(path); }) == 3;
    while (pictures.IsPrefetching()) std::this_thread::yield();
    return all;
  };
  for (const auto& paths : {first, others}) {
    for (const std::string& path : paths) WritePicture(path, 1000, 800, GREEN);
  }
  EXPECT_FALSE(are_there(first));
  EXPECT_TRUE(are_there(first));
  EXPECT_FALSE(are_there(others));
  EXPECT_TRUE(are_there(first));
  EXPECT_TRUE(are_there(others));
}

TEST_F(DrawingTest, AnEvenPictureIsThereAtOnceHoweverMuchWasScaled) {
  Copies copies;
  const PicturePtr room = pictures.Get("room");
  ASSERT_TRUE(copies.Get(room, 500, 400, {}));  // all that is scaled between two frames
  EXPECT_FALSE(copies.Get(room, 2, 1, {}));
  EXPECT_TRUE(copies.Get(room, 1, 1, {}));
}

TEST_F(DrawingTest, APictureThatChangesItsColourLeavesNoHeapOfCopies) {
  Copies copies;
  const PicturePtr room = pictures.Get("room"), steady = copies.Get(room, 250, 150, {});
  const std::weak_ptr<const Picture> first = copies.Get(room, 500, 300, {0, 0, 0});
  for (int paint = 1; paint < 50; ++paint) {
    copies.Get(room, 500, 300, {paint / 50.0, 0, 0});
    EXPECT_EQ(copies.Get(room, 250, 150, {}), steady);
    copies.Age();
  }
  EXPECT_TRUE(first.expired());
}

TEST_F(DrawingTest, APictureShowsAsFarAsTheHandOfAClockHasPassed) {
  Show("spr_dial", Kind::PICTURE, {.x = 100, .y = 100, .scale = 2, .picture = "green", .sweep = 0});
  scene.Animate("spr_dial", Track::SWEEP, {{4, 1}});
  const auto quarters = [&] {
    Settle(*painter);
    std::string shown;
    for (const auto& [x, y] : {std::pair{115, 85}, {115, 115}, {85, 115}, {85, 85}})
      shown += PixelAt(x, y) == GREEN ? 'x' : '-';
    return shown;
  };
  EXPECT_EQ(quarters(), "----");
  scene.Step(2.1);
  EXPECT_EQ(quarters(), "xx--");
  scene.Step(2);
  EXPECT_EQ(quarters(), "xxxx");
}

TEST_F(DrawingTest, TextsAreMeasuredAsTheyAreDrawn) {
  const Writing plain, wrapped{.size = 30, .width = 200, .outline = 2};
  Writing typed;
  typed.literal = "";
  for (const Writing& writing : {plain, wrapped, typed}) {
    for (const std::string text :
         {"So who lit the [#c99a4a]candle[/]?", "Анна, 日本 & <b>\xff", "two\nlines"}) {
      const Vec size = typesetter.Measure(text, writing);
      for (const double scale : {1.0, 1.40625, 2.0}) {
        const PicturePtr drawn = typesetter.Draw(text, writing, {}, scale);
        EXPECT_NEAR(drawn->width(), size.x * scale, 1) << text;
        EXPECT_NEAR(drawn->height(), size.y * scale, 1) << text;
      }
      EXPECT_LE(size.x, writing.width > 0 ? writing.width : 500) << text;
    }
  }
  // A mark colours a text of ours, but is shown when a player typed it.
  EXPECT_EQ(typesetter.Measure("[#c99a4a]word[/]", plain), typesetter.Measure("word", plain));
  EXPECT_GT(typesetter.Measure("[/]word", typed).x, typesetter.Measure("word", typed).x);
  EXPECT_EQ(typesetter.Measure(strings.Fill("%0", {"[/]"}), plain), typesetter.Measure("[/]", typed));
}

TEST_F(DrawingTest, ObjectsLieWhereTheyShould) {
  // By default the middle of a picture lies on the position.
  Show("red", Kind::PICTURE, {.x = 100, .y = 100, .picture = "red"});
  Show("behind", Kind::PICTURE, {.x = 0, .y = 15, .z = -1, .picture = "green"}, "red");
  Show("corner", Kind::PICTURE,
       {.x = 200, .y = 100, .picture = "red", .anchor = Vec{0, 0}, .offset = Vec{5, 0}});
  Show("tinted", Kind::PICTURE, {.x = 300, .y = 100, .colour = Colour{0, 0.2, 0}, .picture = "green"});
  Show("half", Kind::PICTURE, {.x = 400, .y = 100, .alp = 0.5, .picture = "green"});
  Show("mirrored", Kind::PICTURE, {.x = 500, .y = 100, .scale_x = -2, .picture = "red", .anchor = Vec{0, 0}});
  Show("cropped", Kind::PICTURE, {.x = 600, .y = 100, .picture = "green", .crop = Rect{0, -15, 15, 30}});
  Show("hidden", Kind::PICTURE, {.x = 700, .y = 100, .visible = false, .picture = "red"});
  Show("light", Kind::PICTURE, {.x = 100, .y = 120, .picture = "blue", .additive = true});
  Settle(*painter);
  const std::tuple<int, int, std::uint32_t> pixels[] = {
      {80, 90, RED},     {119, 109, RED},    {79, 90, BLACK},    {100, 111, GREEN}, {204, 100, BLACK},
      {205, 100, RED},   {300, 100, 0x3300}, {400, 100, 0x8000}, {499, 100, RED},   {420, 119, RED},
      {501, 100, BLACK}, {599, 100, BLACK},  {600, 100, GREEN},  {700, 100, BLACK}, {100, 120, 0x00FF80}};
  for (const auto& [x, y, colour] : pixels) EXPECT_EQ(PixelAt(x, y), colour) << x << ", " << y;
}

TEST_F(DrawingTest, WhatShrinksToNothingLeavesTheOthersAlone) {
  Show("shrinks", Kind::PICTURE, {.x = 100.5, .y = 100.5, .ang = 0.5, .picture = "green"});
  Show("above", Kind::PICTURE, {.x = 100, .y = 100, .picture = "red"});
  painter->Paint();
  scene.Set("shrinks", {.scale_x = 0});
  EXPECT_TRUE(painter->Paint());
  EXPECT_EQ(PixelAt(100, 100), RED);
}

TEST_F(DrawingTest, AWideWindowShowsMoreOfTheFieldAndThenBars) {
  Show("room", Kind::PICTURE, {.x = 512, .y = 384, .scale = 2, .picture = "green"});
  scene.Set("room", {.scale = 100});
  const std::tuple<Screen, double, int> screens[] = {
      {{1024, 768}, 1024, 0}, {{1280, 768}, 1280, 0}, {{2000, 768}, 1366, 317}, {{512, 768}, 1024, 0}};
  for (const auto& [size, application_width, bar] : screens) {
    EXPECT_NEAR(size.ApplicationWidth(), application_width, 0.01);
    painter->SetScreen(size);
    Settle(*painter);
    const int middle = size.height / 2;
    EXPECT_EQ(PixelAt(bar, middle), GREEN) << size.width;
    EXPECT_EQ(PixelAt(size.width - 1 - bar, middle), GREEN) << size.width;
    EXPECT_EQ(PixelAt(std::max(0, bar - 1), middle), bar > 0 ? BLACK : GREEN);
  }
  EXPECT_EQ(PixelAt(100, 191), BLACK);  // a tall window has its bars above and below
  EXPECT_EQ(PixelAt(100, 192), GREEN);
}

TEST_F(DrawingTest, AStretchedGridHasNoSeams) {
  Show("grid", Kind::GRID, {.x = 100, .y = 100, .picture = "green"});
  scene.SetFromText("grid", "cuts", "0 10 20 30 / 0 10 20 30");
  std::vector<Vec> points;
  for (const double y : {0.0, 10.0, 130.3, 140.3}) {
    for (const double x : {0.0, 10.0, 233.7, 243.7}) points.push_back({x, y});
  }
  points[5] = points[5] + Vec{7, 3};  // the cells need not be upright
  scene.SetMesh("grid", points);
  for (const Screen size : {Screen{1024, 768}, Screen{1500, 1125}}) {
    painter->SetScreen(size);
    Settle(*painter);
    int holes = 0;
    for (int y = int(101 * size.Scale()); y < 239 * size.Scale(); ++y) {
      for (int x = int(101 * size.Scale()); x < 342 * size.Scale(); ++x) holes += PixelAt(x, y) != GREEN;
    }
    EXPECT_EQ(holes, 0) << size.width;
  }
}

// Whatever happens in the scene: drawing only what changed gives the same as drawing all of it.
TEST_F(DrawingTest, WhatIsNotDrawnAgainHasNotChanged) {
  screen = {640, 400};
  painter->SetScreen(screen);
  Show("room", Kind::PICTURE, {.x = 512, .y = 384, .picture = "room"});
  std::mt19937 random(7);
  const auto draw = [&](int count) { return int(random() % count); };
  const auto any = [&] { return "o" + std::to_string(draw(30)); };
  const char* all_pictures[] = {"red", "green", "blue", ""};
  for (int i = 0; i < 30; ++i) {
    const Kind kind = i % 5 == 0 ? Kind::TEXT : Kind::PICTURE;
    Show("o" + std::to_string(i), kind, {.x = draw(1024), .y = draw(768), .picture = all_pictures[i % 3]},
         "room");
    scene.Set("o" + std::to_string(i), {.x = draw(1000) - 500, .y = draw(700) - 350, .literal = "word"});
  }
  for (int round = 0; round < 150; ++round) {
    const std::string name = any();
    switch (draw(12)) {
      case 0: scene.Set(name, {.x = draw(1000) - 500.5}); break;
      case 1: scene.Set(name, {.scale = draw(30) / 10.0}); break;
      case 2: scene.Set(name, {.ang = draw(60) / 10.0}); break;
      case 3: scene.Set(name, {.alp = draw(3) / 2.0}); break;
      case 4: scene.Set(name, {.z = draw(5) - 2}); break;
      case 5: scene.Set(name, {.colour = Colour{draw(3) / 2.0, 1, 1}}); break;
      case 6: scene.Set(name, {.picture = all_pictures[draw(4)], .literal = std::to_string(round)}); break;
      case 7: scene.Set(name, {.crop = Rect{-10, -10, 15, 15}}); break;
      case 8: scene.Set(name, {.additive = draw(2) == 0}); break;
      case 9: scene.Attach(name, any()); break;
      case 10: scene.Attach(name, "room"); break;
      case 11: scene.Set("room", {.y = 380 + draw(8)}); break;
    }
    if (draw(3) == 0) continue;
    painter->Paint();
    if (draw(3) == 0) continue;
    Settle(*painter);
    const auto fresh = NewPainter();
    Settle(*fresh);
    ASSERT_LE(LargestDifference(*painter, *fresh), 4) << "in round " << round;
  }
  EXPECT_FALSE(painter->Paint());
}

// A slow change is painted in steps that nobody sees, and arrives all the same.
TEST_F(DrawingTest, WhatChangesSlowlyIsSeldomPainted) {
  Show("glows", Kind::PICTURE, {.x = 100, .y = 100, .alp = 0.4, .picture = "green"});
  Show("drifts", Kind::PICTURE, {.x = 300, .y = 100, .picture = "red"});
  Settle(*painter);
  scene.Animate("glows", Track::ALPHA, {{10, 0.5}});
  scene.Animate("drifts", Track::XY, {{10, {305, 100}}});
  const auto paints_in = [&](double seconds) {
    int paints = 0;
    for (double passed = 0; passed < seconds; passed += 0.01) {
      scene.Step(0.01);
      painter->Step(0.01);
      paints += painter->Paint();
    }
    return paints;
  };
  const int paints = paints_in(9.5);
  EXPECT_GT(paints, 15);
  EXPECT_LT(paints, 60);
  paints_in(1);
  const auto fresh = NewPainter();
  Settle(*fresh);
  EXPECT_EQ(LargestDifference(*painter, *fresh), 0);
}

TEST_F(DrawingTest, MistDriftsInFewStepsWhileThePlayerOnlyLooksOn) {
  WriteText("mist", "picture green\nburst 1\nlife 100\nspeed 10\n");
  Show("mist", Kind::PARTICLES, {.x = 100, .y = 100, .effect = "mist"});
  const auto paints_in_a_second = [&] {
    int paints = 0;
    for (int frame = 0; frame < 15; ++frame) {
      painter->Step(1 / 15.0);
      paints += painter->Paint();
    }
    return paints;
  };
  for (int i = 0; i < 20; ++i) paints_in_a_second();  // it has come
  painter->SetCalm(true);
  paints_in_a_second();
  const int paints = paints_in_a_second();
  EXPECT_GE(paints, 1);
  EXPECT_LE(paints, 4);
  painter->SetCalm(false);
  EXPECT_GT(paints_in_a_second(), 10);
}

// It must not be begun again and again because what is large is not looked at in every frame.
TEST_F(DrawingTest, WhatAppearsWhileThePlayerOnlyLooksOnIsMadeReadyOnce) {
  painter->SetCalm(true);
  painter->Paint();
  Show("sky", Kind::PICTURE, {.x = 512, .y = 384, .scale = 2, .picture = "room"});
  // However long a busy machine takes for it, there comes a time when nothing is being made any more.
  for (int frame = 0, quiet = 0; quiet < 12; ++frame) {
    ASSERT_LT(frame, 1000);
    painter->Step(0.05);
    painter->Paint();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    quiet = Copies::AreAwaited() ? 0 : quiet + 1;
  }
}

TEST_F(DrawingTest, EffectsRepeatAndEnd) {
  WriteText("glitter",
            "picture blue\nburst 5\nrate 10\nlasts 0.5\nlife 0.4 0.8\nspeed 5 50\nspread 360\nsize big\n");
  Show("glitter", Kind::PARTICLES, {.x = 100, .y = 100, .effect = "glitter"});
  Show("empty", Kind::PARTICLES, {.x = 100, .y = 100, .effect = "nothing_there"});
  Particles once(folder), again(folder);
  std::vector<std::string> faults;
  once.on_fault = [&](const std::string& fault) { faults.push_back(fault); };
  for (int i = 0; i < 20; ++i) {
    EXPECT_TRUE(once.Step(scene, 0.02));
    again.Step(scene, 0.02);
  }
  const Object& object = scene.Get("glitter");
  const auto places = [&](const Particles& particles) {
    std::vector<Vec> all;
    for (const Spark& spark : particles.Of(object)->sparks) all.push_back(spark.at);
    return all;
  };
  EXPECT_GT(places(once).size(), 5u);
  EXPECT_EQ(places(once), places(again));
  EXPECT_THAT(faults, ElementsAre(folder + "/glitter.txt:8: cannot be read: size big"));

  scene.Set("glitter", {.active = false});  // stands still, but stays
  const auto before = places(once);
  once.Step(scene, 10);
  EXPECT_EQ(places(once), before);
  scene.Set("glitter", {.active = true});
  once.Step(scene, 10);
  once.Step(scene, 10);
  EXPECT_FALSE(once.Step(scene, 0.02));
}

TEST_F(DrawingTest, AStoryboardShowsOneShotAfterTheOther) {
  WriteText("story", "2 red from 0.5 0.5 1 to 0 0 2 : The road\n0 red\n3 green\n3 green to 1 1\n");
  std::vector<std::string> faults;
  storyboards.on_fault = [&](const std::string& fault) { faults.push_back(fault); };
  const Storyboard& story = storyboards.Get("story");
  EXPECT_EQ(faults.size(), 2u);
  EXPECT_EQ(story.Seconds(), 5);
  EXPECT_EQ(story.shots[0].caption, "The road");
  double part = 0;
  EXPECT_EQ(story.At(1, part), &story.shots[0]);
  EXPECT_EQ(part, 0.5);
  EXPECT_EQ(story.At(9, part), &story.shots[1]);
  EXPECT_EQ(part, 1);
  EXPECT_EQ(storyboards.Get("nothing_there").At(0, part), nullptr);

  scene.story_seconds = [&](const std::string& name) { return storyboards.Get(name).Seconds(); };
  Show("video", Kind::VIDEO, {.x = 100, .y = 100, .story = "story"});
  scene.Play("video");
  Settle(*painter);
  EXPECT_EQ(PixelAt(100, 91), RED);
  scene.Step(2.3);
  Settle(*painter);
  EXPECT_NE(PixelAt(100, 91) & RED, 0u);  // one fades into the other
  EXPECT_NE(PixelAt(100, 91) & GREEN, 0u);
  scene.Step(1);
  Settle(*painter);
  EXPECT_EQ(PixelAt(100, 91), GREEN);
  EXPECT_EQ(PixelAt(79, 91), BLACK);  // the frame keeps its size
  scene.StopPlaying("video");
  Settle(*painter);
  EXPECT_EQ(PixelAt(100, 91), GREEN) << "what is faded out must not jump back to its beginning";
}

TEST_F(DrawingTest, AShotCarriesWhatMovesInIt) {
  WriteText("rain", "picture red\nrate 200\narea 20 20\nlife 0.5\nsize 0.4\n");
  WriteText("splash", "picture red\nburst 40\nrate 0\narea 20 20\nlife 0.5\nsize 0.4\n");
  WriteText("story",
            "over blue\n+ green at 0 0\n10 room to .5 .5 1\n+ green at .2 .2 to .8 .2\n+ green at .8 .8 "
            "after 4 for 2\n"
            "+ effect rain at .2 .8\n+ effect splash at .5 .5 after 4\n+ green at .1 .1 flies 3\n1 room cut "
            "to .5 .5 1\n");
  std::vector<std::string> faults;
  storyboards.on_fault = [&](const std::string& fault) { faults.push_back(fault); };
  scene.story_seconds = [&](const std::string& name) { return storyboards.Get(name).Seconds(); };
  Show("video", Kind::VIDEO, {.x = 250, .y = 150, .story = "story"});
  EXPECT_EQ(storyboards.Get("story").shots.size(), 2u);
  EXPECT_EQ(faults.size(), 2u) << "a layer needs a shot, and words that exist";

  // Blue lies over all, at half its strength; the room below is darker than what moves in it.
  const auto is = [&](std::uint32_t colour, int x, int y) {
    return (PixelAt(x, y) & colour) > (colour & 0x404040);
  };
  scene.Play("video");
  struct {
    double seconds;
    bool starts, arrives, comes, rains, splashes;
  } moments[] = {{0.05, true, false, false, true, false},
                 {4.3, false, false, true, true, true},
                 {9.9, false, true, false, true, false},
                 {10.5, false, false, false, false, false}};
  double now = 0;
  for (const auto& moment : moments) {
    scene.Step(moment.seconds - std::exchange(now, moment.seconds));
    Settle(*painter);
    EXPECT_EQ(is(GREEN, 100, 60), moment.starts) << now;
    EXPECT_EQ(is(GREEN, 400, 60), moment.arrives) << now;
    EXPECT_EQ(is(GREEN, 400, 240), moment.comes) << now;
    EXPECT_EQ(is(RED, 100, 240), moment.rains) << now;
    EXPECT_EQ(is(RED, 250, 150), moment.splashes) << now;
  }
}

TEST_F(DrawingTest, WhoIsAliveInAShotBlinksAndLooksAside) {
  WritePicture("room-blink", 500, 300, GREEN);
  WritePicture("room-left", 500, 300, RED);
  WriteText("story", "6 room\n+ room at .5 .5 alive\n");
  scene.story_seconds = [&](const std::string& name) { return storyboards.Get(name).Seconds(); };
  Show("video", Kind::VIDEO, {.x = 250, .y = 150, .story = "story"});
  scene.Play("video");
  int shut = 0, aside = 0;
  for (int moment = 0; moment < 56; ++moment) {
    Settle(*painter);
    shut += PixelAt(250, 150) == GREEN;
    aside += PixelAt(250, 150) == RED;
    scene.Step(0.1);
  }
  EXPECT_GE(shut, 2);
  EXPECT_LE(shut, 4);
  EXPECT_GT(aside, 30);
  EXPECT_LT(aside, 36);
}

TEST_F(DrawingTest, WhoRunsInAShotTakesSteps) {
  WriteText("story", "9 room to .5 .5 1\n+ red green at .5 .5 bob 60 pace 1\n");
  scene.story_seconds = [&](const std::string& name) { return storyboards.Get(name).Seconds(); };
  Show("video", Kind::VIDEO, {.x = 250, .y = 150, .story = "story"});
  scene.Play("video");
  const auto after = [&](double seconds, int y) {
    scene.Step(seconds);
    Settle(*painter);
    return PixelAt(250, y);
  };
  EXPECT_EQ(after(0.5, 90), RED) << "high up in the middle of the first step";
  EXPECT_EQ(after(0.51, 150), GREEN) << "down again, on the other foot";
}

TEST_F(DrawingTest, AScareIsThereAtOnce) {
  WriteText("story", "1 red\n1 green cut shake\n1 red flash\n");
  scene.story_seconds = [&](const std::string& name) { return storyboards.Get(name).Seconds(); };
  Show("video", Kind::VIDEO, {.x = 100, .y = 100, .story = "story"});
  scene.Play("video");
  const auto after = [&](double seconds) {
    scene.Step(seconds);
    Settle(*painter);
    return PixelAt(82, 92);
  };
  EXPECT_EQ(after(1.02), GREEN);
  EXPECT_NE(after(1) & GREEN, 0u);  // red, but white over it
  EXPECT_EQ(after(0.5), RED);
}

}  // namespace

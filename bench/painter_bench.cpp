// How long a frame of the fullest scene takes: a wide room, 150 objects in it, and an interface on top.
#include <benchmark/benchmark.h>
#include <cairo.h>
#include <unistd.h>

#include <filesystem>

#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/platform/strings.h"
#include "engine/scene/input.h"
#include "engine/scene/storyboard.h"

namespace {

struct FullScene {
  FullScene() {
    std::filesystem::create_directories(folder);
    DrawPicture("room", 1366, 768, false);
    DrawPicture("object", 110, 110, true);
    DrawPicture("bar", 720, 112, false);
    painter.SetScreen({1366, 768});
    Add("room", Kind::PICTURE, Scene::LEVEL, {.x = 512, .y = 384, .picture = "room"});
    for (int i = 0; i < 150; ++i) {
      Add("object" + std::to_string(i), Kind::PICTURE, "room",
          {.x = i * 137 % 1260 - 630,
           .y = i * 71 % 560 - 330,
           .colour = Colour{0.8, 0.83, 0.92},
           .picture = "object"});
    }
    Add("bar", Kind::PICTURE, Scene::INTERFACE, {.x = 512, .y = 712, .picture = "bar"});
    for (int i = 0; i < 12; ++i) {
      Add("task" + std::to_string(i), Kind::TEXT, "bar",
          {.x = i % 6 * 115 - 290,
           .y = i / 6 * 30 - 20,
           .literal = "object " + std::to_string(i),
           .size = 20});
    }
    painter.Paint();
  }
  ~FullScene() { std::filesystem::remove_all(folder); }

  void DrawPicture(const std::string& name, int width, int height, bool round) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    cairo_t* cr = cairo_create(surface);
    cairo_set_source_rgb(cr, 0.4, 0.5, 0.6);
    cairo_arc(cr, width / 2.0, height / 2.0, round ? width / 2.0 - 8 : width, 0, 7);
    cairo_fill(cr);
    cairo_surface_write_to_png(surface, (folder + "/" + name + ".png").c_str());
    cairo_destroy(cr);
    cairo_surface_destroy(surface);
  }

  void Add(const std::string& name, Kind kind, Name parent, const Props& props) {
    scene.Create(name, kind, parent);
    scene.Set(name, props);
  }

  const std::string folder = std::filesystem::temp_directory_path() / ("painter-" + std::to_string(getpid()));
  Pictures pictures{folder};
  Typesetter typesetter;
  Strings strings{folder};
  Storyboards storyboards{folder};
  Scene scene{pictures, typesetter, strings};
  Input input{scene, pictures};
  Painter painter{folder, scene, input, pictures, typesetter, storyboards};
};

void PaintNothingNew(benchmark::State& state) {
  FullScene full;
  for (auto _ : state) full.painter.Paint();
}
BENCHMARK(PaintNothingNew);

void PaintOneObjectMoving(benchmark::State& state) {
  FullScene full;
  double x = 0;
  for (auto _ : state) {
    full.scene.Set("object7", {.x = x = std::fmod(x + 1, 500)});
    full.painter.Paint();
  }
}
BENCHMARK(PaintOneObjectMoving)->Unit(benchmark::kMillisecond);

void PaintAll(benchmark::State& state) {
  FullScene full;
  for (auto _ : state) {
    full.painter.SetGamma(1);  // draws all again
    full.painter.Paint();
  }
}
BENCHMARK(PaintAll)->Unit(benchmark::kMillisecond);

}  // namespace

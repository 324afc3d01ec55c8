#include "game/interface/controls/texts.h"

void FitText(Scene& scene, Name text, Vec box) {
  constexpr double SMALLEST = 8;
  // Kept with the object, since a text before this one may have been longer.
  Value& data = scene.Data(text);
  if (!data.contains("size")) data["size"] = scene.Get(text).writing.size;
  const auto fits = [&] {
    const Vec size = scene.Size(text);
    return (box.x <= 0 || size.x <= box.x) && (box.y <= 0 || size.y <= box.y);
  };
  for (double size = data["size"].get<double>(); size >= SMALLEST; --size) {
    scene.Set(text, {.size = size});
    if (fits()) return;
  }
}

void WrapText(Scene& scene, Name text, Vec box) {
  constexpr double CLOSE = 8;
  double width = box.x;
  scene.Set(text, {.width = width});
  FitText(scene, text, {0, box.y});  // a letter may lean out of its line by a hair
  // Less than a line more is only the tail of a letter, which now hangs below the last one.
  const double highest = scene.Size(text).y + scene.Get(text).writing.size / 2;
  double too_narrow = width / 2;
  while (width - too_narrow > CLOSE) {
    const double middle = (width + too_narrow) / 2;
    scene.Set(text, {.width = middle});
    (scene.Size(text).y > highest ? too_narrow : width) = middle;
  }
  scene.Set(text, {.width = width});
}

void PrintText(Scene& scene, Name text, const std::string& key, double seconds, Action end) {
  scene.Set(text, {.text = key});
  scene.Animate(text, Track::SHOWN, {{0, 0}, {seconds, 1}}, std::move(end));
}

void ShowText(Scene& scene, Name text) { scene.FinishAnimation(text, Track::SHOWN); }

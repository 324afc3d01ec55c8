#include "game/interface/texts.h"

void FitText(Scene& scene, Name text, double height) {
  constexpr double SMALLEST = 10;
  // Kept with the object, since a text before this one may have been longer.
  Value& data = scene.Data(text);
  if (!data.contains("size")) data["size"] = scene.Get(text).writing.size;
  double size = data["size"].get<double>();
  scene.Set(text, {.size = size});
  while (scene.Size(text).y > height && size > SMALLEST) scene.Set(text, {.size = --size});
}

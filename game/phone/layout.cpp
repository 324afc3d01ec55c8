#include "game/phone/layout.h"

#include <algorithm>

namespace {

constexpr double LEAST_WIDTH = 240, LEAST_WHITE_WIDTH = 100, HEIGHT = 70;
constexpr double AROUND = 60, AROUND_EACH = 10;  // the things on a button
constexpr double BUTTON_RIM = 70;                // takes no clicks

constexpr Colour COLORS[] = {{1, 0.6, 0.55}, {0.7, 1, 0.65}, {0.75, 0.75, 0.8}, {0.65, 0.8, 1}};

double Width(Scene& scene, const std::string& object) {
  return scene.Size(object).x * scene.Get(object).scale_x;
}

// Gives the button's own width.
double FitButton(Scene& scene, const std::string& button, double least) {
  double needed = AROUND;
  std::vector<std::string> frames;
  for (const std::string& part : scene.Children(button)) {
    if (scene.Get(part).kind == Kind::GRID) {
      frames.push_back(part);
    } else {
      needed += Width(scene, part) + AROUND_EACH;
    }
  }
  const double width = std::max(least, needed);
  for (const std::string& frame : frames) {
    scene.SetFromText(frame, "fit", std::to_string(width) + " " + std::to_string(scene.Size(frame).y));
  }
  return width;
}

}  // namespace

double SetButtonWidth(Scene& scene, const std::string& button, double width) {
  width = FitButton(scene, button, std::max(LEAST_WIDTH, width));
  scene.Set(button, {.area = Rect{(BUTTON_RIM - width) / 2, -HEIGHT / 2, width - BUTTON_RIM, HEIGHT}});
  return width;
}

void SetButtonWhiteWidth(Scene& scene, const std::string& button, double width) {
  width = FitButton(scene, button, std::max(LEAST_WHITE_WIDTH, width));
  scene.Set(button, {.area = Rect{-width / 2, -HEIGHT / 2, width, HEIGHT}});
}

void SetButtonColor(Scene& scene, const std::string& button, ButtonColor color) {
  scene.Set("spr_" + button, {.colour = COLORS[int(color)]});
}

void SetObjectsCentered(Scene& scene, const std::vector<std::string>& objects, double gap) {
  double total = -gap;
  for (const std::string& object : objects) total += Width(scene, object) + gap;
  double left = -total / 2;
  for (const std::string& object : objects) {
    const double width = Width(scene, object);
    scene.Set(object, {.x = left + width / 2});
    left += width + gap;
  }
}

// Draws the scene into a block of pixels. The window and the driver's pictures show the same block.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/lines.h"
#include "engine/scene/scene.h"

class Input;
class Pictures;
class Storyboards;
class Typesetter;

// How the field lies in a window: 768 high, 1024 to 1366 wide, bars beyond.
struct Screen {
  int width = 1024, height = 768;  // of the window, in pixels
  bool wide = true;                // off: only the field itself is seen, with bars beside it

  // How much of the world is seen, in field units.
  double ApplicationWidth() const;
  double Scale() const;  // pixels per field unit
  Transform FieldToPixels() const;
  Rect Shown() const;  // the part of the window that shows the field, in pixels

  friend bool operator==(const Screen&, const Screen&) = default;
};

class Painter {
 public:
  // `folder` holds "assets/...", for the recipes of the particles.
  Painter(std::string folder, Scene& scene, const Input& input, Pictures& pictures, Typesetter& typesetter,
          Storyboards& storyboards);
  ~Painter();
  // Hears what is wrong in a recipe.
  void SetFaultHandler(FaultHandler on_fault);

  void SetScreen(Screen screen);
  void SetGamma(double gamma);  // 0.5 dark to 1.5 bright

  // While the player only looks on, what is large moves in fewer steps.
  void SetCalm(bool on);

  // Time for what only the painter moves: particles and the caret of the text field.
  void Step(double seconds);
  // Brings the pixels up to date; only what changed is drawn again. False when nothing had to be.
  bool Paint();
  // 32 bits each: blue, green, red and one byte without a meaning; `Stride` bytes a line.
  const std::uint8_t* Pixels() const;
  int Stride() const;
  // What the last Paint changed, in pixels.
  std::vector<Rect> Changed() const;

  // What the player sees once all that moves has come to rest on whole pixels.
  bool WritePng(const std::string& file);

 private:
  struct Details;
  std::unique_ptr<Details> details_;
};

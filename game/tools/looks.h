// How the tools look: bars of one picture, and plain letters.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/scene/scene.h"

class Looks {
 public:
  static constexpr const char* BACK = "assets/shared/cheater/editor_back";  // 2 by 2, white
  static constexpr const char* FONT = "DejaVu Sans";
  static constexpr const char* TYPEWRITER = "DejaVu Sans Mono";

  // Each takes no input, and says its text as it is.
  static void Write(Scene& scene, const std::string& name, const std::string& parent, const std::string& text,
                    const Props& props);
  // Around its middle, in field units.
  static void Bar(Scene& scene, const std::string& name, const std::string& parent, Vec size,
                  const Props& props);
  // What a table has for the kind of a name, such as the "use" of "use_axe"; white for any other.
  struct KindColour {
    std::string_view kind;
    Colour colour;
  };
  static Colour ColourOf(const std::string& name, std::span<const KindColour> table);
  // Squeezes the letters until they fit.
  static void Fit(Scene& scene, const std::string& text, double width);
  // What hangs below it shows and takes input, or neither.
  static void Show(Scene& scene, const std::string& object, bool shown) {
    scene.Set(object, {.visible = shown, .input = shown});
  }
  static bool IsShown(const Scene& scene, const std::string& object) { return scene.Get(object).visible; }
};

#include "game/tools/looks.h"

#include <algorithm>

#include "game/names.h"

void Looks::Write(Scene& scene, const std::string& name, const std::string& parent, const std::string& text,
                  const Props& props) {
  scene.Create(name, Kind::TEXT, parent);
  scene.Set(name, {.input = false, .literal = text, .font = FONT, .size = 13});
  scene.Set(name, props);
}

void Looks::Bar(Scene& scene, const std::string& name, const std::string& parent, Vec size,
                const Props& props) {
  scene.Create(name, Kind::PICTURE, parent);
  scene.Set(name, {.scale_x = size.x / 2, .scale_y = size.y / 2, .input = false, .picture = BACK});
  scene.Set(name, props);
}

Colour Looks::ColourOf(const std::string& name, std::span<const KindColour> table) {
  const auto found = std::ranges::find(table, GetObjectPrefix(name), &KindColour::kind);
  return found == table.end() ? Colour{1, 1, 1} : found->colour;
}

void Looks::Fit(Scene& scene, const std::string& text, double width) {
  scene.Set(text, {.stretch = 1});
  scene.Set(text, {.stretch = std::min(1.0, width / std::max(1.0, scene.Size(text).x))});
}

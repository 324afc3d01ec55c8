#include "game/content/elements.h"

#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <vector>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/level.h"
#include "game/names.h"
#include "game/replay.h"

namespace {

constexpr const char* GLOW = "assets/interface/common/light";
constexpr double GLOW_SIZE = 256;
constexpr const char* SPARKLE = "assets/levels/common/fx/sparkle_effect";

struct Way {
  const char* cursor;
  const char* glimmer = nullptr;
};

// By the gate's prefix.
const std::map<std::string, Way> WAYS = {
    {"gzz", {"CURSOR_LOUPE", "assets/levels/common/fx/gate_effect"}},
    {"gho", {"CURSOR_LOUPE", "assets/levels/common/fx/scene_gate_effect"}},
    {"gmg", {"CURSOR_LOUPE", "assets/levels/common/fx/scene_gate_effect"}},
    {"grm", {"CURSOR_UP"}},
};

void Set(pugi::xml_node element, const char* name, const std::string& value) {
  if (!element.attribute(name)) element.append_attribute(name) = value.c_str();
}

// The ways between the rooms of a chapter glow by themselves (ExitLights), and the pointer changes nothing.
bool AnswersPointer(const Level& level, const std::string& gate) {
  const bool is_chapter = level.plan.progress_type != "bar" && ReplayedModule(level).empty();
  return GetObjectPrefix(gate) != "grm" || !is_chapter;
}

// The row that opens the gate says what a press does.
void ExpandGate(const Level& level, pugi::xml_node element) {
  const std::string name = element.attribute("name").value();
  const auto way = WAYS.find(GetObjectPrefix(name));
  pugi::xml_node gate = element.append_child("obj");
  for (const auto& attribute : element.attributes()) {
    const std::string property = attribute.name();
    if (property != "text" && property != "cursor") gate.append_copy(attribute);
  }
  if (way == WAYS.end()) return;
  const Way& to = way->second;
  const std::string text = element.attribute("text").value();
  const std::string cursor = element.attribute("cursor").as_string(to.cursor);
  if (AnswersPointer(level, name)) {
    Set(gate, "enter", "GateMouseEnter " + cursor + (text.empty() ? "" : " " + text));
    Set(gate, "leave", "GateMouseLeave");
  }

  double width = 0, height = 0;
  std::istringstream(element.attribute("area").value()) >> width >> height;
  std::ostringstream scale;
  scale << 1.3 * width / GLOW_SIZE << " " << 1.3 * height / GLOW_SIZE;
  pugi::xml_node glow = gate.append_child("spr");
  Set(glow, "name", name + "_focus");
  Set(glow, "picture", GLOW);
  Set(glow, "scale", scale.str());
  Set(glow, "colour", "#a8a8a8");  // in full, it would wipe out what is bright itself
  Set(glow, "alp", "0");
  Set(glow, "additive", "on");

  if (!to.glimmer) return;
  pugi::xml_node glimmer = gate.append_child("pfx");
  Set(glimmer, "name", name + "_glimmer");
  Set(glimmer, "effect", to.glimmer);
}

// "grm_attic_kitchen" leads to "kitchen".
void ExpandWayBack(const Level& level, pugi::xml_node element) {
  const std::string name = element.attribute("name").value();
  const std::string room = GetObjectName(GetObjectName(name));
  const bool is_named = ReplayedModule(level).empty() && level.engine.strings.Has("pop_" + room);
  Set(element, "text", is_named ? room : "back");
  Set(element, "at", "52 602");
  Set(element, "area", "84 84");
  Set(element, "cursor", "CURSOR_DOWN");
  ExpandGate(level, element);
  pugi::xml_node sign = element.last_child().prepend_child("spr");
  Set(sign, "name", name + "_sign");
  Set(sign, "picture", "assets/interface/common/way_back");
}

void ExpandThing(pugi::xml_node element) {
  const std::string name = element.attribute("name").value();
  pugi::xml_node picture = element.append_child("spr"), sparkle = element.append_child("pfx");
  for (const auto& attribute : element.attributes()) picture.append_copy(attribute);
  Set(sparkle, "name", "gfx_" + GetObjectName(name));
  Set(sparkle, "at", element.attribute("at").value());
  Set(sparkle, "effect", SPARKLE);
}

void ExpandMoment(pugi::xml_node element) {
  const std::vector<pugi::xml_node> content(element.begin(), element.end());
  pugi::xml_node group = element.append_child(element.attribute("picture") ? "spr" : "obj");
  for (const auto& attribute : element.attributes()) group.append_copy(attribute);
  for (const pugi::xml_node child : content) group.append_move(child);
}

void ExpandDark(pugi::xml_node element) {
  pugi::xml_node black = element.append_child("spr");
  Set(black, "name", element.attribute("name").value());
  Set(black, "at", "512 384");
  Set(black, "z", "100");
  Set(black, "scale", "23 13");
  Set(black, "picture", "assets/levels/common/black");
  Set(black, "alp", "0");
  Set(black, "input", "off");
}

}  // namespace

void DefineContentElements(Level& level) {
  level.scene_file.expansions["gate"] = [&level](pugi::xml_node element) { ExpandGate(level, element); };
  level.scene_file.expansions["way_back"] = [&level](pugi::xml_node element) {
    ExpandWayBack(level, element);
  };
  level.scene_file.expansions["thing"] = ExpandThing;
  level.scene_file.expansions["moment"] = ExpandMoment;
  level.scene_file.expansions["dark"] = ExpandDark;
}

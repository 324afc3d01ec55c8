#include "engine/scene/scenefile.h"

#include <algorithm>
#include <fstream>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/lines.h"

namespace {

const std::map<std::string, Kind> KINDS = {
    {"obj", Kind::GROUP}, {"spr", Kind::PICTURE}, {"anm", Kind::ANIMATION}, {"txt", Kind::TEXT},
    {"ted", Kind::FIELD}, {"vid", Kind::VIDEO},   {"tmr", Kind::TIMER},     {"pfx", Kind::PARTICLES},
    {"grd", Kind::GRID},  {"pnt", Kind::POINT},
};

const std::map<std::string, On> EVENTS = {
    {"press", On::PRESS},          {"release", On::RELEASE}, {"enter", On::ENTER}, {"leave", On::LEAVE},
    {"dragstart", On::DRAG_START}, {"drag", On::DRAG},       {"drop", On::DROP},
};

bool NamesFile(const std::string& property) {
  return property == "picture" || property == "story" || property == "effect";
}

void PutInPlace(pugi::xml_node element, const std::string& word) {
  for (pugi::xml_attribute attribute : element.attributes()) {
    std::string value = attribute.value();
    for (std::size_t at = 0; (at = value.find('$', at)) != value.npos; at += word.size())
      value.replace(at, 1, word);
    attribute = value.c_str();
  }
  for (const pugi::xml_node child : element.children()) PutInPlace(child, word);
}

std::optional<Vec> FindPoint(const std::string& text) {
  try {
    return ReadPoint(text);
  } catch (const std::logic_error&) {
    return {};
  }
}

}  // namespace

bool SceneFile::Load(const std::string& path, Name parent) {
  std::ifstream file(folder_ + "/" + path, std::ios::binary);
  if (!file) return false;
  std::ostringstream content;
  content << file.rdbuf();
  // A module may load another one while it is being read.
  const std::string path_before = std::exchange(path_, path);
  const std::string content_before = std::exchange(content_, content.str());
  counted_ = 0, line_ = 1;

  pugi::xml_document document;
  const auto result = document.load_string(content_.c_str(), pugi::parse_default | pugi::parse_fragment);
  if (!result && on_mistake) {
    on_mistake(path_ + ":" + std::to_string(LineAt(result.offset)), result.description());
  }
  // What stands before the mistake is read all the same.
  for (const pugi::xml_node element : document.children()) Read(element, parent);

  path_ = path_before;
  content_ = content_before;
  counted_ = 0, line_ = 1;
  return bool(result);
}

void SceneFile::Read(pugi::xml_node element, Name parent) {
  if (element.type() != pugi::node_element) return;
  const std::string tag = element.name();
  if (tag == "each") return ReadEach(element, parent);
  if (const auto expansion = expansions.find(tag); expansion != expansions.end()) {
    // The objects that it stands for take its place, as a group of their own in the document.
    expansion->second(element);
    for (const pugi::xml_node child : element.children()) Read(child, parent);
    return;
  }
  const auto kind = KINDS.find(tag);
  const std::string name = element.attribute("name").value();
  if (kind == KINDS.end()) return Report(element, "unknown element <" + tag + ">");
  if (name.empty()) return Report(element, "<" + tag + "> without a name");
  if (scene_.Exists(name)) return Report(element, "a second object is called " + name);

  scene_.Create(name, kind->second, parent);
  scene_.SetSource(name, Place(element));
  ReadAttributes(element, name);
  for (const pugi::xml_node child : element.children()) {
    if (std::string(child.name()) == "play") {
      const std::string frames = child.attribute("frames").value();
      Sequence part{0, 0, child.attribute("seconds").as_double()};
      std::istringstream(frames) >> part.first >> part.last;
      scene_.AddSequence(name, child.attribute("name").value(), part);
    } else {
      Read(child, name);
    }
  }
}

void SceneFile::ReadEach(pugi::xml_node element, Name parent) {
  const std::vector<pugi::xml_node> pattern(element.begin(), element.end());
  const auto step = FindPoint(element.attribute("step").as_string("0 0"));
  if (!step) return Report(element, "cannot read step");
  std::istringstream words(element.attribute("of").value());
  Vec way;
  for (std::string word; words >> word; way = way + *step) {
    for (const pugi::xml_node child : pattern) {
      pugi::xml_node copy = element.append_copy(child);
      PutInPlace(copy, word);
      // One that cannot be read is reported when the object is made.
      if (const auto at = FindPoint(copy.attribute("at").value())) {
        copy.attribute("at") = (std::to_string(at->x + way.x) + " " + std::to_string(at->y + way.y)).c_str();
      }
      Read(copy, parent);
    }
  }
}

void SceneFile::ReadAttributes(pugi::xml_node element, const std::string& name) {
  for (const pugi::xml_attribute attribute : element.attributes()) {
    const std::string property = attribute.name();
    std::string value = attribute.value();
    if (property == "name") continue;
    if (const auto event = EVENTS.find(property); event != EVENTS.end()) {
      const Action action = scene_.bind_command ? scene_.bind_command(value, name) : Action();
      if (action) {
        scene_.Bind(name, event->second, Binding{action, value});
      } else {
        Report(element, property + " asks for the unknown operation \"" + value + "\"");
      }
      continue;
    }
    if (NamesFile(property) && !value.empty() && !value.starts_with("assets/")) {
      value = path_.substr(0, path_.rfind('/') + 1) + value;
    }
    if (!scene_.SetFromText(name, property, value)) {
      Report(element, "cannot read " + property + "=\"" + value + "\"");
    }
  }
}

std::string SceneFile::Place(pugi::xml_node element) {
  const auto offset = element.offset_debug();
  // An element that an expansion made has no place of its own; that of the element around it serves.
  if (offset < 0 || std::size_t(offset) > content_.size()) {
    return element.parent() ? Place(element.parent()) : path_;
  }
  return path_ + ":" + std::to_string(LineAt(offset));
}

std::ptrdiff_t SceneFile::LineAt(std::ptrdiff_t offset) {
  if (offset < counted_) counted_ = 0, line_ = 1;
  line_ += std::count(content_.begin() + counted_, content_.begin() + offset, '\n');
  counted_ = offset;
  return line_;
}

void SceneFile::Report(pugi::xml_node element, const std::string& what) {
  if (on_mistake) on_mistake(Place(element), what);
}

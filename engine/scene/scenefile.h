// Reads the scene data of a module: an element an object, its attributes the properties, the nesting the
// tree.
//
//   <obj name="rm_cellar" picture="back">
//     <obj name="gzz_cellar_chest" at="310 520" area="180 140" press="GotoSubRoom zz_chest"/>
//   </obj>
//
// Elements: obj spr anm txt ted vid tmr pfx grd pnt. Attributes: those of properties.h, and the input
// bindings press, enter, leave, dragstart, drag and drop. Pictures, stories and effects are named relative to
// the file's folder, or from "assets/" on. <play name="func_open" frames="3 8" seconds="0.6"/> below an anm
// names a part of it. <each of="a b c" step="X Y"> reads what it holds once for each word, with the word in
// place of every "$", each time that much further on. Other elements are the game's own: it expands them to
// the objects that they stand for.
//
// A mistake is reported with file and line, and everything else is loaded.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/scene/scene.h"

namespace pugi {
class xml_node;
}

class SceneFile {
 public:
  SceneFile(Scene& scene, std::string folder) : scene_(scene), folder_(std::move(folder)) {}

  // Creates the objects of "assets/levels/level1/rm_cellar/scene.xml". The outermost hang below `parent`, or are
  // parked without one. False when there is no such file or it cannot be read at all.
  bool Load(const std::string& path, Name parent = {});

  // Changes an element of the game's own into plain ones, in place.
  using Expand = std::function<void(pugi::xml_node element)>;
  std::map<std::string, Expand> expansions;

  std::function<void(const std::string& place, const std::string& what)> on_mistake;

 private:
  void Read(pugi::xml_node element, Name parent);
  void ReadEach(pugi::xml_node element, Name parent);
  void ReadAttributes(pugi::xml_node element, const std::string& name);
  void Report(pugi::xml_node element, const std::string& what);
  std::string Place(pugi::xml_node element);
  std::ptrdiff_t LineAt(std::ptrdiff_t offset);

  Scene& scene_;
  std::string folder_;
  std::string path_, content_;  // of the file being read
  // Up to where its lines are counted, and how many: most places are asked for one after the other.
  std::ptrdiff_t counted_ = 0, line_ = 1;
};

// What the hint shows for a step of the story. Every step that the player does has one.
#pragma once

#include <functional>
#include <string>

struct HintRecord {
  enum class Type { GET, USE, CLICK, WIN, SEE };
  Type type = Type::CLICK;
  std::string room;       // where the step lies; "int_deploy_inv" inside a composite-item panel
  std::string zz;         // the zone, scene, mini-game or panel inside it; empty for the room itself
  std::string zz_gate;    // what opens it
  std::string get_obj;    // the object to take
  std::string inv_obj;    // the item to use, or a second object to click
  std::string use_place;  // where the item applies, or the object to click
  std::function<bool()> possible = {};  // whether the player can do it now; without this, at any time

  bool IsPossible() const { return !possible || possible(); }
};

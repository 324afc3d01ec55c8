// What a level consists of, in one place: its modules, its steps in the order of the story, and where it
// starts.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Level;
class Module;

// One step of the story.
struct ProgressRow {
  std::string event;
  std::string room = {};  // only of a collectible
};

// From a list of events, with spaces or line breaks between them. A collectible names its room:
// "get_collect2_obj_7@rm_cellar".
std::vector<ProgressRow> Story(const std::string& events);

struct ModulePlan {
  std::string name;  // "rm_cellar"; its scene data lies in the folder of that name
  std::function<std::unique_ptr<Module>(Level& level, const std::string& name)> make;
  bool bonus = false;  // only in the editions with bonus rooms
};

template <class M>
ModulePlan Make(const std::string& name) {
  return {name, [](Level& level, const std::string& module) { return std::make_unique<M>(level, module); }};
}

template <class M>
ModulePlan MakeBonus(const std::string& name) {
  ModulePlan module = Make<M>(name);
  module.bonus = true;
  return module;
}

struct LevelPlan {
  std::string name;           // "level1"
  std::string progress_type;  // "std", "ext" or "bar"; none for the menu
  std::string start_room;
  std::vector<ModulePlan> modules;
  // In an order in which they can be played; a reload applies what they have left behind in that order.
  std::vector<ProgressRow> progress;
  // The module of the composite items, if the level has any.
  std::optional<ModulePlan> combination = {};
  // Whether their panels also sparkle in the hardcore mode, and in the custom one if its switch says so.
  struct PanelSparkles {
    bool hardcore = true, custom = true;
  } panel_sparkles = {};
  // How many of the ambient tracks that all levels share it draws from.
  int ambient_tracks = 11;
  // Adds the widgets and loads the level: StartStory for every story level; the menu's ends with MenuLoad.
  std::function<void(Level& level)> start = {};
};

// A running level: all that lives from its start to the next level switch. Nothing of it outlives it, so
// nothing has to be reset by hand. Its parts reach each other through it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/level_plan.h"

class Achievements;
class Analytics;
class Audio;
class BonusRooms;
class Buttons;
class Collectibles;
class Controls;
class Conversations;
class CutScenes;
class Delays;
class Dialogs;
class Director;
class EnergyGate;
class Engine;
class Events;
class ExitLights;
class Game;
class Gates;
class Hints;
class InputLock;
class Interface;
class Items;
class Modes;
class Module;
class Navigation;
class Notes;
class Operations;
class Overlays;
class Port;
class Profiles;
class Progress;
class Room;
class SceneFile;
class MiniGames;
class Stage;
class Zones;
class TimedChoices;
class Traits;
class Tutorial;

class Level {
 public:
  Level(Game& game, const LevelPlan& plan, const std::string& param);
  ~Level();
  Level(const Level&) = delete;

  Game& game;
  Engine& engine;
  Scene& scene;
  const LevelPlan& plan;
  // None at launch; "game" or "mysteryroom" back in the menu; a developer key's number.
  const std::string param;
  Value& kx_global;  // the saved state of the player

 private:
  struct Parts;  // destroyed last to first
  std::unique_ptr<Parts> parts_;

 public:
  Operations& operations;  // what scene data may call
  SceneFile& scene_file;
  Events& events;
  Room& room;
  Zones& zones;
  Navigation& navigation;
  Progress& progress;
  Modes& modes;
  Analytics& analytics;
  InputLock& input_lock;
  Audio& audio;
  Conversations& conversations;
  TimedChoices& timed_choice;
  CutScenes& cut_scenes;
  Delays& delays;
  Gates& gates;
  Notes& notes;
  Items& items;
  Achievements& achievements;
  Collectibles& collectibles;
  BonusRooms& bonus_rooms;
  MiniGames& mini_games;
  Interface& interface;
  Overlays& overlays;  // what may open over what
  Controls& controls;
  Hints& hints;
  Buttons& buttons;
  Tutorial& tutorial;
  Stage& stage;        // plays lists of steps
  Director& director;  // plays what is due, and derives what follows from the events
  EnergyGate& energy;
  Port& port;  // the phone platform, as far as the game talks to it
  ExitLights& exit_lights;
  Dialogs& dialogs;
  Profiles& profiles;
  Traits& traits;

  bool IsMenu() const { return plan.progress_type.empty(); }
  // "CURSOR_HAND" and so on.
  void SetCursor(const std::string& name);

  // Loads the module's scene data and texts, then makes and initialises it.
  Module& LoadModule(const std::string& level_name, const ModulePlan& module);
  // All that this edition of the game has.
  void LoadModules(const std::string& level_name, const std::vector<ModulePlan>& modules);
  // Null when there is none of that name.
  Module* FindModule(const std::string& name) const;
  const std::vector<std::unique_ptr<Module>>& modules() const { return modules_; }

 private:
  std::vector<std::unique_ptr<Module>> modules_;
};

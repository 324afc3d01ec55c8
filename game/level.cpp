#include "game/level.h"

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/content/director.h"
#include "game/content/elements.h"
#include "game/content/stage.h"
#include "game/dialogs/dialogs.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/interface/controls/controls.h"
#include "game/interface/controls/cursors.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/operations.h"
#include "game/phone/analytics.h"
#include "game/phone/energy_gate.h"
#include "game/phone/exit_lights.h"
#include "game/phone/port.h"
#include "game/places/bonus_rooms.h"
#include "game/places/events.h"
#include "game/places/gates.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/places/zones.h"
#include "game/play/buttons.h"
#include "game/play/input_lock.h"
#include "game/play/items.h"
#include "game/play/mini_games.h"
#include "game/play/notes.h"
#include "game/player/achievements.h"
#include "game/player/collectibles.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/telling/audio.h"
#include "game/telling/conversations.h"
#include "game/telling/cut_scenes.h"
#include "game/telling/delays.h"
#include "game/telling/timed_choice.h"

struct Level::Parts {
  explicit Parts(Level& level) : level(level), engine(level.engine) {}

  Level& level;
  Engine& engine;
  Operations operations;
  SceneFile scene_file{level.scene, engine.setup.data};
  Events events{level};
  Room room{level};
  Zones zones{level};
  Navigation navigation{level};
  Progress progress{level};
  Modes modes{level};
  Analytics analytics{level};
  InputLock input_lock{level};
  Audio audio{level, level.engine.sound};
  Conversations conversations{level};
  TimedChoices timed_choice{level};
  CutScenes cut_scenes{level};
  Delays delays{level};
  Gates gates{level};
  Notes notes{level};
  Items items{level};
  Achievements achievements{level};
  Collectibles collectibles{level};
  BonusRooms bonus_rooms{level};
  MiniGames mini_games{level};
  Interface interface { level };
  Overlays overlays{level};
  Controls controls{level};
  Hints hints{level};
  Buttons buttons{level};
  Tutorial tutorial{level};
  Stage stage{level};
  Director director{level};
  EnergyGate energy{level};
  Port port{level};
  ExitLights exit_lights{level};
  Dialogs dialogs{level};
  Profiles profiles{level};
  Traits traits{level};
};

Level::Level(Game& game, const LevelPlan& plan, const std::string& param)
    : game(game),
      engine(game.engine),
      scene(game.engine.scene),
      plan(plan),
      param(param),
      kx_global(game.engine.store.state),
      parts_(std::make_unique<Parts>(*this)),
      operations(parts_->operations),
      scene_file(parts_->scene_file),
      events(parts_->events),
      room(parts_->room),
      zones(parts_->zones),
      navigation(parts_->navigation),
      progress(parts_->progress),
      modes(parts_->modes),
      analytics(parts_->analytics),
      input_lock(parts_->input_lock),
      audio(parts_->audio),
      conversations(parts_->conversations),
      timed_choice(parts_->timed_choice),
      cut_scenes(parts_->cut_scenes),
      delays(parts_->delays),
      gates(parts_->gates),
      notes(parts_->notes),
      items(parts_->items),
      achievements(parts_->achievements),
      collectibles(parts_->collectibles),
      bonus_rooms(parts_->bonus_rooms),
      mini_games(parts_->mini_games),
      interface(parts_->interface),
      overlays(parts_->overlays),
      controls(parts_->controls),
      hints(parts_->hints),
      buttons(parts_->buttons),
      tutorial(parts_->tutorial),
      stage(parts_->stage),
      director(parts_->director),
      energy(parts_->energy),
      port(parts_->port),
      exit_lights(parts_->exit_lights),
      dialogs(parts_->dialogs),
      profiles(parts_->profiles),
      traits(parts_->traits) {
  scene.bind_command = [this](const std::string& command, const std::string& sender) {
    return operations.Bind(command, sender);
  };
  scene_file.on_mistake = [this](const std::string& place, const std::string& what) {
    engine.Complain(place + ": " + what);
  };
  progress.on_done = [this](const std::string& event) {
    energy.Settle(event);
    analytics.EventDone(event);
  };
  achievements.on_given = [this](const std::string& name, bool is_new) {
    analytics.IsAllProgressDone();
    if (is_new) interface.ShowAchievements(name);
  };
  operations.Define("GotoRoom", [this](const auto& call) { navigation.GotoRoom(call[0]); });
  operations.Define("GotoSubRoom", [this](const auto& call) { director.OpenZone(call[0]); });
  operations.Define("SetCursor", [this](const auto& call) { modes.SetCursor(call[0]); });
  operations.Define("Send", [this](const auto& call) { engine.messages.Send(call[0]); });
  operations.Define("CloseSubRoom", [this](const auto&) { navigation.CloseSubRoom(); });
  controls.Init();
  DefineContentElements(*this);
  dialogs.Init();

  scene_file.Load("assets/levels/common/scene.xml");
  scene.Create("cmn_timers", Kind::GROUP, Scene::LEVEL);
  gates.Init();
  items.Init();
  room.Init();
  zones.Init();
  interface.Init();
  port.Init();
}

Level::~Level() = default;

void Level::SetCursor(const std::string& name) {
  CheckCursor(engine, name);
  engine.SetCursor(CursorNumber(name));
}

Module& Level::LoadModule(const std::string& level_name, const ModulePlan& module) {
  const std::string folder = "assets/levels/" + level_name + "/" + module.name;
  engine.strings.Load(folder + "/texts");
  modules_.push_back(module.make(*this, module.name));
  scene_file.Load(folder + "/scene.xml", Room::HUB);
  modules_.back()->Init();
  return *modules_.back();
}

void Level::LoadModules(const std::string& level_name, const std::vector<ModulePlan>& modules) {
  for (const ModulePlan& module : modules) {
    if (!module.bonus || game.HasBonusRooms()) LoadModule(level_name, module);
  }
}

Module* Level::FindModule(const std::string& name) const {
  for (const auto& module : modules_) {
    if (module->name == name) return module.get();
  }
  return nullptr;
}

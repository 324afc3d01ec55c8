#include "game/game.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/cursors.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/phone/port.h"
#include "game/tools/tools.h"

namespace {

constexpr double ABOVE_ALL = 20000000;
constexpr int BEFORE_F1 = 111;  // the codes of the function keys follow

// For a story that is started past the menu, where players give their names.
void AddPlayer(Store& store) {
  store.Add("Player");
  store.Choose("Player");
  store.state["currentprogress"] = "std";
  store.SaveAll();
}

}  // namespace

Game::Game(Engine& engine, std::vector<LevelPlan> levels)
    : engine(engine),
      cheat_keys{{1, {"level1"}}, {2, {"level2"}}, {3, {"level3"}}, {4, {"levelext"}}, {5, {"bar"}}},
      levels_(std::move(levels)),
      subscriptions_(engine.messages) {
  LoadStandardCursors(engine);
  SubscribeEvents();
}

Game::~Game() { engine.input.on_key = {}; }

void Game::SubscribeEvents() {
  engine.input.on_key = [this](const std::string& key) { KeyDown(key); };
  subscriptions_.On("Event_Application_ToggleFullScreen", [this](const Value& record) {
    const bool done = Read(record, "togglefullscreen", true) || Read(record, "togglewidescreen", true);
    this->engine.Trace("[common] width " + std::to_string(int(this->engine.screen().ApplicationWidth())));
    if (level_) level_->dialogs.ScreenModeChanged(done);
  });
  subscriptions_.On("Event_Level_CheatKeyPressed", [this](const Value& record) {
    const std::string number = std::to_string(Read(record, "key", 0) - BEFORE_F1);
    const CheatKey* key = engine.device.edition.tool_build ? FindCheatKey(number) : nullptr;
    if (!key) return;
    if (number == "1") level_->energy.ForgetHo();  // the story begins there
    LevelSwitch(key->level, number);
  });
  subscriptions_.On(Engine::SAVE_FAILED, [this](const Value&) { TellOfFailedSave(); });
  subscriptions_.On(Engine::SAVED_AGAIN, [this](const Value&) { has_told_of_save_ = false; });
  subscriptions_.On(Engine::SCRIPT_ERROR, [this](const Value& record) {
    if (Read(record, "bad_value", false) && engine.store.Reject()) LevelSwitch("menu", DAMAGED);
  });
}

// Once for each time that saving ceases to work, and at a moment when the notice breaks into nothing.
void Game::TellOfFailedSave() {
  if (has_told_of_save_ || !level_ || !level_->overlays.IsClear()) return;
  // Nor into the intro.
  if (level_->IsMenu() && level_->param.empty() && !level_->dialogs.is_enabled_show_window) return;
  has_told_of_save_ = true;
  level_->dialogs.DialogWindowShow("common", engine.store.IsSecond() ? "secondgame" : "savefailed");
}

void Game::KeyDown(const std::string& key) {
  if (tools_ && tools_->KeyDown(key)) return;
  int number = 0;
  if (std::sscanf(key.c_str(), "f%d", &number) == 1) {
    engine.messages.Send("Event_Level_CheatKeyPressed", {{"key", BEFORE_F1 + number}});
  } else if (level_ && !level_->dialogs.KeyDown(key) && key == "escape") {
    // The computer's back key.
    level_->port.back_key.AndroidBackPressed();
  }
}

const LevelPlan* Game::FindPlan(const std::string& level) const {
  const auto found =
      std::find_if(levels_.begin(), levels_.end(), [&](const LevelPlan& plan) { return plan.name == level; });
  return found == levels_.end() ? nullptr : &*found;
}

void Game::Start(const std::string& level, const std::string& param) {
  for (const char* table : {"assets/strings", "assets/strings_ce", "assets/strings_scr"})
    engine.strings.Load(table);
  const Screen& screen = engine.screen();
  for (const std::string& where :
       {engine.device.platform, std::to_string(screen.width), std::to_string(screen.height)}) {
    engine.Trace(where);
  }
  const LevelPlan* plan = FindPlan(level.empty() ? "menu" : level);
  if (!plan) throw std::runtime_error("There is no level called " + level);
  // Only the menu tells the player.
  if (plan->name != "menu" && engine.store.Status() == ProfileStatus::DAMAGED)
    engine.Complain("A saved game was damaged or edited, and has been set aside in " + engine.setup.profiles);
  if (plan->name != "menu" && engine.store.Names().empty()) AddPlayer(engine.store);
  engine.strings.Load("assets/levels/" + plan->name + "/texts");  // what belongs to no room: tasks, map, hero
  level_ = std::make_unique<Level>(*this, *plan, param);
  const bool has_started = !plan->start || engine.Attempt([&] { plan->start(*level_); });
  // Half a level cannot be played.
  if (!has_started && !engine.IsSwitching() && plan->name != "menu") LevelSwitch("menu", "game");
  if (has_started) CheaterReset();
}

void Game::CheaterReset() {
  tools_.reset();
  if (engine.device.edition.tool_build) tools_ = std::make_unique<Tools>(*level_);
}

void Game::LevelSwitch(const std::string& level, const std::string& param) {
  if (!FindPlan(level)) return engine.Complain("There is no level called " + level);
  engine.SwitchLevel(
      [this] {
        engine.store.Keep();
        tools_.reset();
        level_.reset();
      },
      [this, level, param] {
        Start(level, param);
        if (has_window) level_->interface.WidgetAdd("InterfaceWidget_Loading", ABOVE_ALL);
      });
}

bool Game::HasBonusRooms() const {
  const Edition& edition = engine.device.edition;
  return edition.collector || edition.survey;
}

const CheatKey* Game::FindCheatKey(const std::string& param) const {
  const auto found = std::find_if(cheat_keys.begin(), cheat_keys.end(),
                                  [&](const auto& key) { return std::to_string(key.first) == param; });
  return found == cheat_keys.end() ? nullptr : &found->second;
}

#include "game/dialogs/game_mode.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/options.h"
#include "game/dialogs/start_game.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/places/room.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* gamemode_types[] = {"casual", "advanced", "hardcore", "custom"};

}  // namespace

std::string GameModeDialog::ModeName(int mode) { return gamemode_types[std::clamp(mode, 0, 3)]; }

void GameModeDialog::Open(const std::string& sender) {
  is_new_game_ = sender == "newgame";
  ButtonsSet(!is_new_game_, is_new_game_, true);
  CheckDown(ModeName(level.modes.GetGameMode()));
}

void GameModeDialog::CheckDown(const std::string& mode) {
  for (const char* type : gamemode_types) {
    const bool on = type == mode;
    if (on) marked_ = int(std::ranges::find(gamemode_types, mode) - gamemode_types);
    scene.Set("spr_dialog_gamemode_" + std::string(type) + "_check_light", {.alp = on ? 1 : 0});
    scene.Set("anm_dialog_gamemode_" + std::string(type) + "_current", {.alp = on ? 1 : 0});
  }
}

void GameModeDialog::ButtonMouseDown(const std::string& button, const std::string& mode) {
  if (button == "check") {
    CheckDown(mode);
    if (mode == "custom") level.dialogs.DialogWindowShow("gamemode_custom");
  } else if (button == "right") {
    Dialog::Close();
  } else {
    Close();
    if (button == "center") StartNewGame();
  }
}

void GameModeDialog::Close() {
  Dialog::Close();
  level.kx_global["gamemode"] = marked_;
  level.modes.UpdateGameMode();
  if (level.dialogs.IsOpen(OptionsDialog::NAME)) level.dialogs.Get<OptionsDialog>().Open("gamemode");
  level.engine.phone.LogOnPhone("ChangeDifficulty", {{"difficulty", ModeName(marked_)}});
}

void GameModeDialog::StartNewGame() {
  if (before_new_game) before_new_game();
  const bool from_extras =
      Read(level.kx_global, "currentprogress", "") == "ext" && level.room.GetCurrent() == "rm_extra";
  const auto start = [this] {
    level.SetCursor("CURSOR_NULL");  // nothing can be clicked until the story is there
    StartGame(level);
  };
  // Not before the pointer has left the button, which gives it its usual look.
  from_extras ? level.delays.DelayFunc(0, start) : PlayStartFilm(level, start);
}

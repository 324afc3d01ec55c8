#include "game/dialogs/start_game.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/game_mode.h"
#include "game/dialogs/play_choice.h"
#include "game/game.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* FILM = "vid_menu_screamer";

}  // namespace

void StartGame(Level& level) {
  const std::string type = Read(level.kx_global, "currentprogress", "bar");
  Value& common = level.progress.Common(type);
  common["gamestart"] = true;
  level.game.LevelSwitch(Read(common, "chapter", type));
}

void PlayStartFilm(Level& level, Action end) {
  level.dialogs.DialogWindowHide(PlayChoiceDialog::NAME);  // would lie over the film
  level.input_lock.Lock(true);
  level.audio.PlayAudio("sfx", "common/audio/level1/aud_scrry_start");
  level.scene.Set(FILM, {.visible = true});
  level.scene.Play(FILM, "", [&level, end = std::move(end)] {
    level.input_lock.Lock(false);
    level.scene.Set(FILM, {.visible = false});
    end();
  });
}

void BeginStory(Level& level, Action forget) {
  if (!level.engine.device.edition.free_to_play) {
    level.dialogs.Get<GameModeDialog>().before_new_game = std::move(forget);
    return level.dialogs.DialogWindowShow(GameModeDialog::NAME, "newgame");
  }
  if (forget) forget();
  level.engine.phone.LogOnPhone("PlayDown");
  StartGame(level);
}

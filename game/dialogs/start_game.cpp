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

void StartGame(Level& level, bool with_film) {
  const auto start = [&level] {
    const std::string type = Read(level.kx_global, "currentprogress", "bar");
    Value& common = level.progress.Common(type);
    common["gamestart"] = true;
    level.input_lock.Lock(false);
    level.engine.phone.LogOnPhone("PlayDown");
    level.game.LevelSwitch(Read(common, "chapter", type));
  };
  if (!with_film) return start();
  level.dialogs.DialogWindowHide(PlayChoiceDialog::NAME);  // would lie over the film
  level.input_lock.Lock(true);
  level.audio.PlayAudio("sfx", "common/audio/level1/aud_scrry_start");
  level.scene.Set(FILM, {.visible = true});
  level.scene.Play(FILM, "", [&level, start] {
    level.scene.Set(FILM, {.visible = false});
    start();
  });
}

void BeginStory(Level& level) {
  level.engine.device.edition.free_to_play ? StartGame(level, false)
                                           : level.dialogs.DialogWindowShow(GameModeDialog::NAME, "newgame");
}

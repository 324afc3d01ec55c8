#include "game/menu.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/play_choice.h"
#include "game/dialogs/start_game.h"
#include "game/dialogs/who_plays.h"
#include "game/game.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "game/story.h"

namespace {

std::string FirstRoom(const Level& level) {
  if (level.param.empty()) return "rm_intro";
  return level.param == "mysteryroom" && level.scene.Exists("rm_extra") ? "rm_extra" : "rm_menu";
}

// What has to be settled before the player can do anything in the main menu.
void CheckPlayer(Level& level) {
  if (level.param.empty()) {
    level.room.BeforeOpen("rm_menu", [&level] { CheckForceFullScreen(level); });
  } else if (level.param == Game::DAMAGED) {
    level.room.BeforeOpen("rm_menu", [&level] { ProfileSet(level, level.engine.store.Current()); });
  }
}

}  // namespace

void MenuLoad(Level& level) {
  // A new player finds the defaults.
  if (!level.profiles.Load()) level.profiles.ProfileInit();
  level.LoadModules(level.plan.name, level.plan.modules);
  level.SetCursor("CURSOR_DEFAULT");
  CheckPlayer(level);
  level.engine.Trace("[ menu ] " + FirstRoom(level) + " " + level.param);
  level.navigation.GotoRoom(FirstRoom(level));
  level.modes.UpdatePerformanceMode();
}

void MenuPlay(Level& level) {
  const bool was_begun = level.progress.IsUnderWay("bar") || level.progress.IsWon("bar");
  if (was_begun) return level.dialogs.DialogWindowShow(PlayChoiceDialog::NAME);
  PutInPlay(level, "bar");
  BeginStory(level);
}

/*
 * Swaps the hint button for the rules, reset and skip buttons while a mini-game is up, and puts it
 * back afterwards. MiniGameShow sets current_mg_, on which the rules and the event name rest until
 * MiniGameHide clears it; without it the place on the screen gives the name. The state of the skip
 * button is kept as "skiptimer" in the game's progress entry.
 */
#include "game/play/mini_games.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

bool MiniGames::MiniGameShow(const std::string& name) {
  if (!name.empty()) level_.audio.PlayAudio("sfx", "common/audio/aud_start_mmg");
  current_mg_ = name.empty() ? GetObjectName(level_.room.GetCurrent()) : name;
  const std::string event = "win_" + current_mg_;
  level_.achievements.PassingMgStart(current_mg_);
  const bool first = !level_.progress.IsEventStart(event);
  // Only the first showing sets 1; later ones take up what MiniGameHide saved.
  if (first) {
    level_.progress.SetEventStart(event);
    level_.progress.Entry(event)["skiptimer"] = 1;
  }
  level_.interface.ButtonHintHide();
  level_.interface.ButtonInfoShow(GetRules());
  level_.audio.PlayAudio("sfx", "common/audio/aud_info_mg");
  level_.interface.ButtonResetShow();
  level_.interface.ButtonSkipShow();
  level_.interface.ButtonSkipReload(Read(level_.progress.Entry(event), "skiptimer", 1.0));
  return first;
}

bool MiniGames::MiniGameHide(const std::string& name) {
  const std::string game = name.empty() ? GetObjectName(level_.room.GetCurrent()) : name;
  const std::string event = "win_" + game;
  level_.achievements.PassingMgStop(game);
  const bool goes_on = level_.progress.IsEventStart(event) && !level_.progress.IsEventDone(event);
  // A game that is won or was never started has nothing to put away, unless it is the one on the
  // screen.
  if (!goes_on && current_mg_ != game) return false;
  level_.progress.Entry(event)["skiptimer"] = level_.interface.ButtonSkipGetTime();
  level_.interface.ButtonInfoHide();
  level_.interface.ButtonResetHide();
  level_.interface.ButtonSkipHide();
  level_.interface.ButtonHintShow();
  current_mg_.clear();
  return goes_on;
}

std::string MiniGames::GetMiniGameEvent() const {
  return "win_" + (current_mg_.empty() ? GetObjectName(level_.room.GetCurrent()) : current_mg_);
}

std::string MiniGames::GetRules() const {
  const std::string room = level_.room.GetCurrent(), zone = level_.navigation.GetCurrentSubRoom();
  const bool in_zone = !zone.empty() && GetObjectPrefix(room) != "mg";
  const std::string game = !current_mg_.empty() ? current_mg_ : GetObjectName(in_zone ? zone : room);
  Module* module = level_.FindModule("mg_" + game);
  // A module that names a stage gets rules of its own for it: game "pipes" at stage "2" gives
  // ifo_pipes_2.
  const std::string stage = module ? module->GetInfo() : "";
  return "ifo_" + game + (stage.empty() ? "" : "_" + stage);
}

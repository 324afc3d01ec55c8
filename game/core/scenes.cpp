/*
 * Tells first showings and unfinished games apart by the start and done flags of one event per
 * mini-game.
 */
#include "game/core/scenes.h"

#include "game/core/progress.h"
#include "game/framework/level.h"
#include "game/framework/names.h"
#include "game/framework/room.h"

std::string Scenes::NameOf(const std::string& name) const {
  // In room "mg_shrine" an empty name gives "shrine", and so the event "win_shrine".
  return name.empty() ? GetObjectName(level_.room.GetCurrent()) : name;
}

bool Scenes::MiniGameShow(const std::string& name) {
  current_mg_ = NameOf(name);
  const std::string event = "win_" + current_mg_;
  // Asked before the flag is set, or no showing would be the first.
  if (level_.progress.IsEventStart(event)) return false;
  level_.progress.SetEventStart(event);
  return true;
}

bool Scenes::MiniGameHide(const std::string& name) {
  const std::string event = "win_" + NameOf(name);
  if (!level_.progress.IsEventStart(event) || level_.progress.IsEventDone(event)) return false;
  current_mg_.clear();
  return true;
}

#include "game/tools/hooks.h"

#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

void CheaterUpdateRoom(const Level& level, const std::string& room) {
  if (Tools* tools = level.game.tools()) tools->panel->UpdateRoom(room);
}

void CheaterUpdateSubroom(const Level& level, const std::string& zone) {
  if (Tools* tools = level.game.tools()) tools->panel->StartUpdateSubroom(zone);
}

void CheaterLock(const Level& level, bool on) {
  if (Tools* tools = level.game.tools()) tools->panel->SetLock(on);
}

void CheaterStep(const Level& level) {
  if (Tools* tools = level.game.tools()) tools->stepping.Step();
}

void CheaterEventDone(const Level& level, const std::string& event) {
  if (Tools* tools = level.game.tools()) tools->EventDone(event);
}

void LogTrace(const Level& level, const std::string& note) {
  const Edition& edition = level.engine.device.edition;
  if (edition.tool_build && edition.editor) level.engine.Trace("[ cmn.UNKNOWN ] || " + note);
}

bool IsCheaterExecuting(const Level& level) {
  const Tools* tools = level.game.tools();
  return tools && tools->stepping.is_progress_executing_now();
}

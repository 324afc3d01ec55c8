#include "game/tools/hooks.h"

#include "game/game.h"
#include "game/level.h"
#include "game/tools/tools.h"

void CheaterUpdateRoom(const Level& level, const std::string& room) {
  if (Tools* tools = level.game.tools()) tools->UpdateRoom(room);
}

void CheaterUpdateSubroom(const Level& level, const std::string& zone) {
  if (Tools* tools = level.game.tools()) tools->StartUpdateSubroom(zone);
}

void CheaterLock(const Level& level, bool on) {
  if (Tools* tools = level.game.tools()) tools->SetLock(on);
}

void CheaterStep(const Level& level) {
  if (Tools* tools = level.game.tools()) tools->stepping.Step();
}

bool IsCheaterExecuting(const Level& level) {
  const Tools* tools = level.game.tools();
  return tools && tools->stepping.is_progress_executing_now();
}

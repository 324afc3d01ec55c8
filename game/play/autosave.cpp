#include "game/play/autosave.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/play/mini_games.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* TIMER = "tmr_save";
constexpr double DELAY = 0.1;  // gathers the changes of one step

void KeepTimers(Level& level) {
  Progress& progress = level.progress;
  if (!level.mini_games.GetCurrentMiniGame().empty())
    progress.Entry(level.mini_games.GetMiniGameEvent())["skiptimer"] = level.interface.ButtonSkipGetTime();
  progress.Common()["hinttimer"] = level.interface.ButtonHintGetTime();
  level.achievements.KeepTimes();
}

void SaveWhenFree(Level& level) {
  if (level.scene.Exists(TIMER)) return;
  const auto save = [&level] { level.input_lock.IsLocked() ? SaveWhenFree(level) : SaveNow(level); };
  level.delays.DelayFunc(DELAY, save, "", TIMER);
}

}  // namespace

void StartAutosave(Level& level) {
  level.progress.on_change = [&level] { SaveWhenFree(level); };
}

void SaveNow(Level& level) {
  if (!level.progress.on_change) return;
  KeepTimers(level);
  level.engine.store.SaveAll();
  if (level.scene.Exists(TIMER)) level.scene.Delete(TIMER);
}

void SaveInterfaceTimers(Level& level) {
  KeepTimers(level);
  const std::string event = level.mini_games.GetMiniGameEvent();
  if (!level.mini_games.GetCurrentMiniGame().empty())
    level.engine.Trace("save skip for < " + event +
                       " > =  " + level.progress.Entry(event)["skiptimer"].dump());
  level.engine.Trace("Save HINT = " + level.progress.Common()["hinttimer"].dump());
}

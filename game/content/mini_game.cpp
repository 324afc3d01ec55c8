#include "game/content/mini_game.h"

#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/play/scenes.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

constexpr double LOOK_AT_IT = 1.0;  // the solved puzzle stays in sight for a moment

}  // namespace

MiniGame::MiniGame(Level& level, const std::string& name, const std::string& exit_room)
    : Module(level, name) {
  exitroom = exit_room;
}

std::string MiniGame::Event() const { return "win_" + GetObjectName(name); }

Value& MiniGame::State() { return level.progress.Entry(Event())["state"]; }

void MiniGame::Init() {
  const std::string gate = "gmg_" + GetObjectName(exitroom) + "_" + GetObjectName(name);
  level.hints.Add(Event(), {.type = HintRecord::Type::WIN,
                            .room = exitroom,
                            .zz = name,
                            .zz_gate = gate,
                            .possible = [this, gate] {
                              return level.scene.Exists(gate) && level.scene.Get(gate).input;
                            }});
  level.events.AddSubscriber(
      Event(),
      [this, gate] {
        if (level.progress.IsEventDone(Event())) level.scene.Delete(gate);
      },
      exitroom);
}

void MiniGame::PreOpen() {
  if (!level.progress.IsEventStart(Event())) StartPuzzle();
  ShowPuzzle();
  level.audio.PlayMusEnv("common/audio/aud_mg_mus", true);
}

void MiniGame::Open() {
  if (level.progress.IsEventDone(Event())) return;
  level.scenes.MiniGameShow();
  level.tutorial.TutorialShow(Tutorial::PUZZLE);
}

void MiniGame::PreClose() {
  if (!level.progress.IsEventDone(Event())) level.scenes.MiniGameHide();
  level.audio.PlayMusEnv();
}

void MiniGame::Reset(const std::string&) {
  if (won_) return;
  StartPuzzle();
  ShowPuzzle();
}

void MiniGame::Skip(const std::string&) {
  if (won_) return;
  SolvePuzzle();
  ShowPuzzle();
  Win();
}

void MiniGame::Win() {
  if (std::exchange(won_, true)) return;
  level.input_lock.Lock(true);
  level.scenes.MiniGameHide();
  level.progress.SetEventDone(Event());
  // A game that is left now goes on in the room.
  level.progress.Common()["currentroom"] = exitroom;
  level.achievements.PassingMgWin();
  level.delays.DelayFunc(LOOK_AT_IT, [this] {
    level.input_lock.Lock(false);
    level.events.CallEventHandler(Event());
    level.navigation.GotoRoom(exitroom);
  });
}

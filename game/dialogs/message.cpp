#include "game/dialogs/message.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/play_choice.h"
#include "game/dialogs/players.h"
#include "game/dialogs/start_game.h"
#include "game/dialogs/who_plays.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/places/module.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "game/story.h"

namespace {

constexpr const char* TEXT = "txt_dialog_common";
constexpr FrameLook LOOK{
    .corner = {259, 105}, .mid = {1, 1}, .min = {0, 218}, .max = {0, 500}, .fixed = {518, 0}};

}  // namespace

MessageDialog::MessageDialog(Level& level) : AnswerDialog(level, NAME) {
  const auto finish = [this](const char* type) { return YesNo([this, type] { StartNewGame(type); }); };
  const auto quit = [this] { this->level.engine.Quit(); };
  const auto see = [this](bool yes) { return [this, yes] { SeeContinue(yes); }; };
  buttons = {
      // Before a story begins anew.
      {"finishbar", finish("bar")},
      {"finishstd", finish("std")},
      {"finishext", finish("ext")},
      {"reset", YesNo([this] { Reset(); })},
      // About the players.
      {"emptyfield", Ok()},
      {"existprofile", Ok()},
      {"delprofile", YesNo([this] { DelProfile(); })},
      {"corrupt", {.center = Answer{"ok", [this] { Corrupt(); }}}},
      // About the machine.
      {"noaudio", {.center = Answer{"ok", [this] { NoAudio(); }}}},
      {"savefailed", Ok()},
      {"secondgame", Ok()},
      {"fpscheck", YesNo([this] { PerfModeOff(); })},
      {"obberror", {.left = Answer{"accept", quit}, .right = Answer{"reject", quit}}},
      {"quit", YesNo(quit)},
      // On the way.
      {"bonusunlock", Ok()},
      {"secretunlock", Ok()},
      {"unlockexp", Ok()},
      {"thxplaying", Ok()},
      {"elfuse", {.left = Answer{"yes", see(true)}, .right = Answer{"no", see(false)}}},
  };
}

void MessageDialog::Open(const std::string& kind) {
  AnswerDialog::Open(kind);
  if (kind == "reset") scene.Set(TEXT, {.size = 20});  // and so is all that is asked after it
  FrameGridSet(scene, "dialog_common", GetParamsForGrid(LOOK, scene.Size(TEXT)), LOOK);
}

// --- Players

void MessageDialog::NoAudio() {
  Close();
  level.dialogs.is_enabled_show_window = true;
  ProfileSet(level, level.engine.store.Current());
}

void MessageDialog::Corrupt() {
  Close();
  level.engine.store.Repaired();
  ProfileSet(level, level.engine.store.Current());
}

void MessageDialog::DelProfile() {
  Close();
  level.engine.store.Remove(level.dialogs.Get<PlayersDialog>().selected());
  ProfileSet(level, level.engine.store.Current());
  level.dialogs.Get<PlayersDialog>().Open("");  // the list is still open beneath
}

// --- A new game

void MessageDialog::Reset() {
  PlayChoiceDialog& choice = level.dialogs.Get<PlayChoiceDialog>();
  choice.Close();
  level.energy.ForgetHo();
  StartNewGame(choice.resetprogress());
}

void MessageDialog::StartNewGame(const std::string& type) {
  Close();
  BeginStory(level, [&level = level, type] {
    if (type == "ext") {
      level.profiles.ProgressReset("ext", true);
    } else {
      // The frame story and the chapters within it begin together.
      level.profiles.ProgressReset("std", true);
      level.profiles.ProgressReset("bar", true);
    }
    PutInPlay(level, type == "ext" ? "ext" : "bar");
    level.engine.store.SaveAll();
  });
}

// --- Others

void MessageDialog::PerfModeOff() {
  Close();
  level.engine.device.performance_mode = 1;
}

void MessageDialog::SeeContinue(bool yes) {
  Close();
  const std::string room = Read(level.progress.Common(), "currentroom", "");
  if (Module* module = level.FindModule(room)) module->see_continue(yes);
}

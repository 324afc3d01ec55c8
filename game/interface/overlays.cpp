#include "game/interface/overlays.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "game/telling/conversations.h"

bool Overlays::IsClear() const {
  const Engine& engine = level_.engine;
  if (engine.IsPaused() || engine.IsSwitching() || level_.scene.IsLevelPaused()) return false;
  if (level_.room.IsSwitching() || level_.subroom.IsAnim() || level_.input_lock.IsLocked()) return false;
  if (!engine.input.Dragged().empty() || !level_.notes.NoteIsClose()) return false;
  // These go on while their widget fades away.
  if (level_.conversations.IsRunning() || level_.tutorial.IsBusy()) return false;
  const auto* film = level_.interface.Find<DialogVideo>();
  if (film && !film->GetDialogVideoActive().empty()) return false;
  return std::ranges::all_of(level_.interface.overlays(), [](const std::string& widget) {
    return widget == "int_deploy_inv" || widget == "int_complex_inv";
  });
}

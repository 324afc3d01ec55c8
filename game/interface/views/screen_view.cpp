#include "game/interface/views/screen_view.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/telling/delays.h"

void ScreenView::Open() {
  if (IsShown()) return;
  Card::Open([this] {
    level.delays.HoldTimer(name, false);
    if (level.engine.device.IsPhone()) level.engine.pictures.Trim();  // it has little memory
  });
  level.input_lock.CustomLock(true, name);
  level.room.Cover(true);
  level.delays.HoldTimer(name, true);  // until the room is in full sight again
}

void ScreenView::Opened() { level.input_lock.CustomLock(false, name); }

void ScreenView::Hide() {
  if (!IsShown()) return;
  Card::Hide();
  level.room.Cover(false);
}

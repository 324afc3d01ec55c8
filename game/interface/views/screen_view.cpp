#include "game/interface/views/screen_view.h"

#include "game/level.h"
#include "game/places/room.h"

void ScreenView::Open() {
  if (IsShown()) return;
  Card::Open();
  level.room.Cover(true);
}

void ScreenView::Hide() {
  if (!IsShown()) return;
  Card::Hide();
  level.room.Cover(false);
}

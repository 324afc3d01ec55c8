#include "game/interface/views/screen_view.h"

#include <utility>

#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/room.h"
#include "game/telling/audio.h"

void ScreenView::Open() {
  if (std::exchange(shown_, true)) return;
  level.interface.AddIntToList(name);
  level.room.Cover(true);
  FadeIn(scene, view_);
}

void ScreenView::Hide() {
  if (!std::exchange(shown_, false)) return;
  level.interface.RemoveIntFromList(name);
  level.audio.PlayAudio("sfx", "common/audio/" + close_sound_);
  level.room.Cover(false);
  FadeOut(scene, view_);
}

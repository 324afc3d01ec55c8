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
  level.interface.BBTHide();
  ShowTask(false);
  level.room.Cover(true);
  FadeIn(scene, view_);
}

void ScreenView::Hide() {
  if (!std::exchange(shown_, false)) return;
  level.interface.RemoveIntFromList(name);
  level.audio.PlayAudio("sfx", "common/audio/" + close_sound_);
  ShowTask(true);
  level.room.Cover(false);
  FadeOut(scene, view_);
}

// The only part of the heads-up display that would lie over the view.
void ScreenView::ShowTask(bool shown) {
  level.interface.WidgetSetVisible("InterfaceWidget_Button_Task", shown);
  level.interface.WidgetSetInput("InterfaceWidget_Button_Task", shown);
}

// A view that the player opens over the whole screen, such as the map. The room behind it stands still.
#pragma once

#include <string>

#include "game/interface/cards/card.h"

class ScreenView : public Card {
 public:
  void WideScreenUpdate() override { CoverScreen(); }
  void Hide() override;

 protected:
  // `view` is the object that holds everything; the sound plays when it closes.
  ScreenView(Level& level, const char* name, const char* view, const char* close_sound)
      : Card(level, name, view, {.closes = close_sound}) {}

  // The caller fills it.
  void Open();
};

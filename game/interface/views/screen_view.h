// A view that the player opens over the whole screen, such as the map. The room behind it stands still. While it comes
// and goes nothing can be pressed.
#pragma once

#include <string>

#include "game/interface/cards/card.h"

class ScreenView : public Card {
 public:
  void WideScreenUpdate() override { CoverScreen(); }
  void Hide() override;

 protected:
  // `view` is the object that holds everything.
  using Card::Card;

  // The caller fills it.
  void Open();
  void Opened() override;
};

// A button of the heads-up display. All of them stand in the strip at the lower edge of the screen, on both
// sides of the inventory bar, where rooms and scenes have nothing to click.
//
// The small ones need no code beyond this: their scene data sends the message that tells of a click,
// "Event_ButtonMap_Click", and `Buttons` answers it.
#pragma once

#include "game/interface/widget.h"

class HudButton : public Widget {
 public:
  using Widget::Widget;
  // The object "int_button_map_impl" goes where the present screen has room for it.
  void WideScreenUpdate() override;
};

// What the buttons of the heads-up display do. The hint is in `Hints`.
#pragma once

#include "engine/messages.h"

class Level;
class Module;

class Buttons {
 public:
  explicit Buttons(Level& level);

  // Where the mini-game on the screen is played: a room, or a composite item's panel.
  Module* MiniGameModule() const;

 private:
  void ButtonMenu_Click();
  void ButtonMap_Click();
  void ButtonGuide_Click();
  void ButtonTask_Click();
  void ButtonReset_Click();
  void ButtonLock_Click();
  void ButtonSkip_Click(bool ready);

  Level& level_;
  Subscriptions subscriptions_;
};

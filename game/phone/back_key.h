// The back key of a phone: a step back through whatever the player has opened, and in the end the question
// whether to leave. In a room of the game it opens the menu.
#pragma once

#include "engine/messages.h"

class Level;

class BackKey {
 public:
  explicit BackKey(Level& level);

  void AndroidBackPressed();
  // A close-up shuts by itself: whoever presses the key for that a moment too late wants nothing else.
  void ForgiveLatePress();

 private:
  Level& level_;
  Subscriptions subscriptions_;
};

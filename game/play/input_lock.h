// Shuts off all input while something plays that the player must not interrupt. A switch, not a counter: locked
// twice and unlocked once is unlocked. Named locks are switches of their own beside the main one. What invites the player
// to click is seen only while none is on.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Level;

class InputLock {
 public:
  explicit InputLock(Level& level) : level_(level) {}

  void Lock(bool on);
  void CustomLock(bool on, const std::string& name);
  // For the time in which a button shows that it was pressed; a second press reaches nothing. When several
  // run at once, the first that ends gives the input back.
  void LockFor(double seconds, Action end = {});
  // Whether any of them is on.
  bool IsLocked() const;

  // The player has pressed a moment too soon. It counts where it was made as soon as the game is free again, if that is
  // soon enough, no other press comes before, and it was meant for a thing: not the second half of a double click, not a
  // press that puts something away, and not one in a close-up or a puzzle that has closed by itself, which would fall on
  // the room behind it. The bag stays where it is.
  void KeepPress();
  void ForgetPress();
  // Whether the hand is still where it was when the last lock began: what it presses there is what it has pressed before.
  bool IsHandStillThere() const;

  // Whether a press repeats the one after which a close-up closed by itself a moment ago. Whatever has come to light
  // there was not meant.
  bool IsEcho() const;

 private:
  void Switch(const std::string& blocker, bool on);

  Level& level_;
  Vec locked_at_;          // where the pointer was: on what began it
  std::string locked_in_;  // the close-up, which may close before it ends
};

// Whether the point lies beside all things, where a press closes what is open.
bool IsBesideThings(const Level& level, Vec at);

// Shuts off all input while something plays that the player must not interrupt. A switch, not a counter: locked
// twice and unlocked once is unlocked. Named locks are switches of their own beside the main one.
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

 private:
  void Switch(const std::string& blocker, bool on);

  Level& level_;
};

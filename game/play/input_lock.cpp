/*
 * Shuts off input by switching on full-screen blockers: the main one, or a clone of it for each
 * named lock. The clones hang in one group, so asking whether input is locked means looking
 * through that group.
 */
#include "game/play/input_lock.h"

#include <algorithm>

#include "game/level.h"
#include "game/telling/delays.h"
#include "game/tools/hooks.h"

namespace {

// The blockers are full-screen areas high in the interface; one takes input while its lock is on.
constexpr const char* BLOCKER = "obj_int_lock";
constexpr const char* BLOCKERS = "int_lock";

}  // namespace

void InputLock::Lock(bool on) { Switch(BLOCKER, on); }

void InputLock::CustomLock(bool on, const std::string& name) {
  const std::string suffix = "_" + name, blocker = BLOCKER + suffix;
  if (!level_.scene.Exists(blocker)) {
    // A name that was never locked has no clone to switch off.
    if (!on) return CheaterLock(level_, false);
    level_.scene.Clone(BLOCKER, suffix, BLOCKERS);
  }
  Switch(blocker, on);
}

void InputLock::Switch(const std::string& blocker, bool on) {
  level_.scene.Set(blocker, {.input = on});
  CheaterLock(level_, on);
}

void InputLock::LockFor(double seconds, Action end) {
  CustomLock(true, "moment");
  level_.delays.DelayFunc(seconds, [this, end = std::move(end)] {
    CustomLock(false, "moment");
    // The lock is already off here, so an end that locks again keeps its lock.
    if (end) end();
  });
}

bool InputLock::IsLocked() const {
  const Object* blockers = level_.scene.Find(BLOCKERS);
  return blockers && std::ranges::any_of(blockers->children, &Object::input);
}

#include "game/play/input_lock.h"

#include <algorithm>

#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/telling/delays.h"
#include "game/tools/hooks.h"

namespace {

// The blockers are full-screen areas high in the interface; one takes input while its lock is on.
constexpr const char* BLOCKER = "obj_int_lock";
constexpr const char* BLOCKERS = "int_lock";
constexpr const char* INVITATIONS[] = {"obj_int_dialog_character_continue", "obj_int_dialog_task_continue"};
// Takes their place in a talk, when it takes long.
constexpr const char* WAIT = "txt_int_dialog_character_wait";
constexpr double LONG = 1.5;  // seconds

}  // namespace

void InputLock::Lock(bool on) { Switch(BLOCKER, on); }

void InputLock::CustomLock(bool on, const std::string& name) {
  const std::string suffix = "_" + name, blocker = BLOCKER + suffix;
  if (!level_.scene.Exists(blocker)) {
    if (!on) return;
    level_.scene.Clone(BLOCKER, suffix, BLOCKERS);
  }
  Switch(blocker, on);
}

void InputLock::Switch(const std::string& blocker, bool on) {
  const bool was_locked = IsLocked();
  level_.scene.Set(blocker, {.input = on});
  CheaterLock(level_, on);
  if (IsLocked() == was_locked) return;
  for (const char* invitation : INVITATIONS) {
    if (level_.scene.Exists(invitation)) FadeTo(level_.scene, invitation, was_locked);
  }
  if (!level_.scene.Exists(WAIT)) return;
  if (was_locked) return FadeTo(level_.scene, WAIT, 0);
  level_.scene.Animate(WAIT, Track::ALPHA, {{LONG, 0}, {LONG + 0.3, 1}});
}

void InputLock::LockFor(double seconds, Action end) {
  CustomLock(true, "moment");
  level_.delays.DelayFunc(seconds, [this, end = std::move(end)] {
    CustomLock(false, "moment");
    if (end) end();
  });
}

bool InputLock::IsLocked() const {
  const Object* blockers = level_.scene.Find(BLOCKERS);
  return blockers && std::ranges::any_of(blockers->children, &Object::input);
}

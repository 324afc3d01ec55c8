#include "game/play/input_lock.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/places/room.h"
#include "game/places/zones.h"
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

constexpr const char* KEPT_PRESS = "tmr_int_lock_press";
constexpr double SOON_ENOUGH = 1;  // seconds
constexpr const char* ECHO_MAY_COME = "tmr_int_lock_echo";
constexpr double ECHO = 1.5;  // seconds
constexpr double SAME_PLACE = 24, FIELD_WIDTH = 1024;

// The bag and the buttons lie over the close-up and over the room behind it.
bool IsOnDisplay(const Level& level, Vec at) {
  std::string object = level.engine.input.ObjectAt(at);
  while (!object.empty() && object != Scene::INTERFACE) object = level.scene.Parent(object);
  return !object.empty();
}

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
  if (!was_locked) {
    locked_at_ = level_.engine.input.Cursor();
    locked_in_ = level_.zones.Top();
  } else if (!locked_in_.empty() && level_.zones.Top().empty()) {
    level_.scene.Create(ECHO_MAY_COME, Kind::TIMER, Scene::LEVEL);
    level_.scene.Animate(ECHO_MAY_COME, Track::ALPHA, {{ECHO, 0}});
  }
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

void InputLock::KeepPress() {
  const Vec at = level_.engine.input.Cursor();
  if (IsHandStillThere()) return;
  Scene& scene = level_.scene;
  scene.Create(KEPT_PRESS, Kind::TIMER, Scene::LEVEL);
  // What is due by itself comes first, so a free moment is not enough.
  const std::string zone = IsLocked() ? locked_in_ : level_.zones.Top();
  const std::string room = level_.room.IsSwitching() ? "" : level_.room.GetCurrent();
  const auto was_clear = std::make_shared<bool>();
  const auto waited = std::make_shared<double>(0);
  scene.EveryFrame(KEPT_PRESS, [=, this](double seconds) {
    // While a close-up goes, the player knows what he waits for.
    if (!level_.zones.IsAnim()) *waited += seconds;
    if (*waited > SOON_ENOUGH) return level_.scene.Delete(KEPT_PRESS);
    if (!std::exchange(*was_clear, level_.overlays.IsClear()) || !*was_clear) return;
    level_.scene.Delete(KEPT_PRESS);
    const bool is_still_there = level_.zones.Top() == zone && level_.room.GetCurrent() == room;
    if ((is_still_there || IsOnDisplay(level_, at)) && !IsBesideThings(level_, at))
      level_.engine.input.PressAt(at);
  });
}

void InputLock::ForgetPress() {
  if (level_.scene.Exists(KEPT_PRESS)) level_.scene.Delete(KEPT_PRESS);
}

bool InputLock::IsHandStillThere() const {
  return Length(level_.engine.input.Cursor() - locked_at_) < SAME_PLACE;
}

bool InputLock::IsEcho() const {
  return level_.scene.IsAnimated(ECHO_MAY_COME, Track::ALPHA) && IsHandStillThere();
}

bool IsBesideThings(const Level& level, Vec at) {
  const Object* hit = level.scene.Find(level.engine.input.ObjectAt(at));
  return hit && hit->area && hit->area->w >= FIELD_WIDTH;
}

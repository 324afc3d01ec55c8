// What comes later: calls after a while, and animations that something follows.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Level;

class Delays {
 public:
  explicit Delays(Level& level) : level_(level) {}

  // Calls the action once. It dies with the object given as the parent. A call with a name replaces the one
  // that waits under it; deleting the object of that name cancels it.
  void DelayFunc(double seconds, Action action, const std::string& parent = "", const std::string& name = "");

  // The one shared timer: a new call replaces the one that waits. It stands still while the player looks at
  // something else than the room.
  static constexpr const char* SHARED_TIMER = "tmr_common_anm";
  void PlayTimer(Action action, double seconds = 0.3);
  void HoldTimer(bool held);

  // Plays an object's frame animation with a sound: a name alone is one of the chapter's own, a path begins
  // with "common/audio/". Without the object the end action runs before this returns.
  void AnimPlay(const std::string& animation, Action end = {}, const std::string& sound = "",
                Here here = Here::current());

 private:
  std::string SoundPath(const std::string& sound) const;

  Level& level_;
  int count_ = 0;
};

// What comes later: calls after a while.
#pragma once

#include <set>
#include <string>

#include "engine/scene/scene.h"

class Level;

class Delays {
 public:
  explicit Delays(Level& level) : level_(level) {}

  // Calls the action once. It dies with the object given as the parent. A call with a name replaces the one
  // that waits under it; deleting the object of that name cancels it.
  void DelayFunc(double seconds, Action action, const std::string& parent = "", const std::string& name = "");

  // The same for what goes on beside the play, so that nobody waits for it.
  void DelayInBackground(double seconds, Action action, const std::string& parent);

  // The one shared timer: a new call replaces the one that waits. It stands still while the player looks at
  // something else than the room.
  static constexpr const char* SHARED_TIMER = "tmr_common_anm";
  void PlayTimer(Action action, double seconds = 0.3);
  void HoldTimer(const std::string& holder, bool held);

 private:
  // Makes the timer; gives its end action.
  Action Prepare(const std::string& timer, const std::string& parent, Action action);
  std::string NextTimer() { return "tmr_delayfunc_timer_" + std::to_string(++count_); }

  Level& level_;
  int count_ = 0;
  std::set<std::string> holders_;  // of the shared timer
};

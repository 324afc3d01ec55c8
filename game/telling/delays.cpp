#include "game/telling/delays.h"

#include "game/level.h"

namespace {

constexpr const char* TIMERS = "cmn_timers";

}  // namespace

void Delays::DelayFunc(double seconds, Action action, const std::string& parent, const std::string& name) {
  const std::string next = NextTimer();  // a call with a name of its own counts, too
  const std::string timer = name.empty() ? next : name;
  level_.scene.StartTimer(timer, seconds, Prepare(timer, parent, std::move(action)));
}

void Delays::DelayInBackground(double seconds, Action action, const std::string& parent) {
  const std::string timer = NextTimer();
  level_.scene.StartBackgroundTimer(timer, seconds, Prepare(timer, parent, std::move(action)));
}

Action Delays::Prepare(const std::string& timer, const std::string& parent, Action action) {
  level_.scene.Create(timer, Kind::TIMER, parent.empty() ? TIMERS : parent);
  return [&scene = level_.scene, timer, action = std::move(action)] {
    // First, so that the action may ask for the next call under the same name.
    scene.Delete(timer);
    if (action) action();
  };
}

void Delays::PlayTimer(Action action, double seconds) {
  if (!level_.scene.Exists(SHARED_TIMER)) level_.scene.Create(SHARED_TIMER, Kind::TIMER, TIMERS);
  level_.scene.StartTimer(SHARED_TIMER, seconds, std::move(action));
}

void Delays::HoldTimer(const std::string& holder, bool held) {
  held ? void(holders_.insert(holder)) : void(holders_.erase(holder));
  if (level_.scene.Exists(SHARED_TIMER)) level_.scene.Set(SHARED_TIMER, {.active = holders_.empty()});
}

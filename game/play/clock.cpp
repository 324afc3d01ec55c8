#include "game/play/clock.h"

#include <memory>

#include "game/interface/interface.h"
#include "game/interface/inventory/item_panel.h"
#include "game/level.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/notes.h"

namespace {

bool IsInSight(const Level& level, const std::string& clock, const std::string& widget) {
  const std::string top = level.interface.GetIntShown();
  if (!widget.empty()) return top == widget;
  const bool is_changing = level.room.IsSwitching() || level.zones.IsAnim();
  const bool is_covered = !level.notes.NoteIsClose() || (!top.empty() && top != ItemPanel::NAME);
  if (is_changing || is_covered) return false;
  const std::string place = level.navigation.PlaceInFront();
  return level.scene.IsBelow(clock, place) || level.scene.IsBelow(clock, "deploy_" + place);
}

}  // namespace

void RunClock(Level& level, const std::string& clock, std::function<void(double)> tick,
              const std::string& widget) {
  level.scene.EveryFrame(clock, [=, &level, tick = std::move(tick)](double seconds) {
    if (IsInSight(level, clock, widget)) tick(seconds);
  });
}

void RunClock(Level& level, const std::string& clock, double seconds, Action strike) {
  RunClock(level, clock, [=, left = std::make_shared<double>(seconds)](double passed) {
    *left -= passed;
    // Frames add up with a little error.
    if (*left > 1e-6) return;
    *left += seconds;
    strike();
  });
}

void StopClock(Level& level, const std::string& clock) { level.scene.EveryFrame(clock, {}); }

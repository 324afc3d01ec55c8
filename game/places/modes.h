// The game modes (casual, advanced, hardcore, custom) and the performance mode. Both reach the rooms through
// events of their own, so that a room that is not shown falls in line when it is entered.
#pragma once

#include <string>
#include <vector>

class Level;

class Modes {
 public:
  enum Mode { CASUAL, ADVANCED, HARDCORE, CUSTOM };

  explicit Modes(Level& level) : level_(level) {}

  Mode GetGameMode() const;
  // Whether something that only the hardcore mode lacks is there; in the custom mode its switch decides.
  bool Has(const std::string& custom_switch) const;
  // Only where the cursor may tell what can be clicked. Scene data does it with enter="SetCursor
  // CURSOR_HAND".
  void SetCursor(const std::string& cursor);

  // Applies the saved game mode to the level, then announces it with "Command_Interface_UpdateGameMode":
  // `mode` and `realmode`, the saved one.
  void UpdateGameMode();
  // Rooms register for "update_performance_mode_" and their name without prefix.
  void UpdatePerformanceMode();

  // Shows or hides the sparkles, all objects called "gfx_...", below the objects given.
  void TurnChildGfx(const std::vector<std::string>& parents, bool on);

 private:
  void Subscribe();
  void UpdateGates(const std::string& room);
  void UpdatePanels();
  // Those into zones, scenes and mini-games.
  std::vector<std::string> GatesBelow(const std::string& place) const;

  Level& level_;
  bool subscribed_ = false;
};

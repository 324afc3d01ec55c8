// Explains the energy when it matters, in four stages: 2 and then 4 when an action was refused for the first time, 3
// whenever it happens again, and 1 over the energy screen that the player has opened by himself.
#pragma once

class Level;
class Scene;

class EnergyTutorial {
 public:
  static constexpr const char* NAME = "port_tutorial";
  explicit EnergyTutorial(Level& level);
  void Init();

  // A stage that the player knows already does not come again.
  void Show(int stage);
  void Hide();

 private:
  void SetTutorialWindow();
  void LeadToEnergyScreen();

  Level& level_;
  Scene& scene_;
  int current_tutorial_ = 0;
  bool shows_panel_ = false;  // it was not on the screen before, where it would cover other things
};

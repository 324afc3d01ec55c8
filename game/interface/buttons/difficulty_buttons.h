// A pair of buttons that a room may put into a scene, so that the player chooses how hard one step of the
// story is. The choice is saved with the step; a change of the game mode changes it too.
#pragma once

#include <string>

#include "game/interface/widget.h"

class DifficultyButtons : public Widget {
 public:
  static constexpr const char* NAME = "int_button_cd";
  explicit DifficultyButtons(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // Hangs the buttons below the object. The step begins as `first`, "casual" or "hard", if it has no choice
  // yet; without that as the game mode says.
  void Show(const std::string& event, const std::string& object, const std::string& first = "");
  void Hide() override;

 private:
  void Choose(const std::string& choice);
  void ShowChoice();
  Value& Choices();

  std::string event_;  // of the step; empty while the buttons are hidden
};

// The player's own game mode: what helps there are, and how long the hint and the skip button recharge.
// Everything is kept at once, and counts when the dialog is left by its button, or else the one below it.
#pragma once

#include "game/dialogs/dialog.h"

class CustomModeDialog : public Dialog {
 public:
  static constexpr const char* NAME = "gamemode_custom";
  explicit CustomModeDialog(Level& level) : Dialog(level, NAME) {}

  void Open(const std::string&) override;
  void ButtonMouseDown(const std::string& button, const std::string& help) override;

 private:
  void ShowCheck(const std::string& help);
  void ShowSlider(const std::string& button);
};

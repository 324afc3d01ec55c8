// The player's own game mode: what helps there are, and how long the hint and the skip button recharge.
// Everything counts at once.
#pragma once

#include "game/dialogs/dialog.h"

class CustomModeDialog : public Dialog {
 public:
  static constexpr const char* NAME = "gamemode_custom";
  explicit CustomModeDialog(Level& level) : Dialog(level, NAME) {}

  void Open(const std::string&) override;
  void Close() override;
  void ButtonMouseDown(const std::string& button, const std::string& help) override;

 private:
  void ShowCheck(const std::string& help);
  void ShowSlider(const std::string& button);
};

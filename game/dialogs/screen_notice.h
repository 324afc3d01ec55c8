// Tells the player that the screen could not be changed, or that it had to be.
#pragma once

#include "game/dialogs/dialog.h"

class ScreenNoticeDialog : public Dialog {
 public:
  static constexpr const char* NAME = "togglescreen";
  explicit ScreenNoticeDialog(Level& level) : Dialog(level, NAME) {}

  // The launch had to change it, and goes on when the notice closes.
  static constexpr const char* AT_LAUNCH = "launch";

  // AT_LAUNCH, "wide" or "full".
  void Open(const std::string& kind) override;
  void Close() override;
  void ButtonMouseDown(const std::string&, const std::string&) override { Close(); }

 private:
  bool holds_launch_ = false;
};

// Leads whoever gives four stars or more to the store. What others think, they keep to themselves.
#pragma once

#include "game/dialogs/dialog.h"

class RatingDialog : public Dialog {
 public:
  static constexpr const char* NAME = "like";
  explicit RatingDialog(Level& level) : Dialog(level, NAME) {}

  void Open(const std::string&) override;
  // "star" with its number, "like" or "diss".
  void ButtonMouseDown(const std::string& button, const std::string& star) override;
  std::string ReturnButton() const override { return "like"; }
  std::string EscapeButton() const override { return "diss"; }

 private:
  void OpenStore();
};

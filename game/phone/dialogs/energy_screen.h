// What the energy panel leads to: the balance, what it is spent on, and when the next unit comes back. Nothing is for
// sale here.
#pragma once

#include "engine/messages.h"
#include "game/dialogs/dialog.h"

class EnergyScreen : public Dialog {
 public:
  static constexpr const char* NAME = "energy";
  explicit EnergyScreen(Level& level);

  // "tutorial" when the tutorial has led here, and explains it itself.
  void Open(const std::string& sender) override;
  void Close() override;
  void ButtonMouseDown(const std::string&, const std::string&) override { Close(); }

 private:
  void ShowBalance();

  Subscriptions subscriptions_;
};

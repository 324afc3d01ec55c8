// Asks whether an action is worth its energy, with a box to tick for the next time. What was ticked is saved by the
// name of the action, so that whoever asks can look it up with GetStatus.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class ConfirmCost : public Dialog {
 public:
  static constexpr const char* NAME = "system_with_check";
  explicit ConfirmCost(Level& level) : Dialog(level, NAME) {}

  // To be filled before the dialog opens; empty again when it has closed.
  struct Question {
    std::string name = "default";        // of the action
    bool is_ticked = true;               // at the opening, whatever was chosen before
    std::vector<std::string> text_list;  // what the boxes say, if not the usual
    std::string title;                   // in place of the sign of the energy
    Action endTrig;                      // runs when the player agrees
  };
  Question data;

  bool GetStatus(const std::string& action) const;

  void Open(const std::string&) override;
  void Close() override;
  // "list" with the number of a box, "ok" or "close".
  void ButtonMouseDown(const std::string& button, const std::string& number) override;
  std::string ReturnButton() const override { return "ok"; }
  std::string EscapeButton() const override { return "close"; }

 private:
  void ShowTick(int row);
  Value& Status();
};

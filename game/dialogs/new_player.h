// Asks for the name of a new player. The field takes the real keyboard as well as the one on the screen.
#pragma once

#include "game/dialogs/dialog.h"

class NewPlayerDialog : public Dialog {
 public:
  static constexpr const char* NAME = "addprofile";
  explicit NewPlayerDialog(Level& level);

  // "new": somebody must play, so there is no way back. "add": from the list of players.
  void Open(const std::string& form) override;
  void ButtonMouseDown(const std::string& button, const std::string&) override;
  std::string ReturnButton() const override { return is_first_ ? "center" : "left"; }
  std::string EscapeButton() const override { return is_first_ ? "" : "right"; }

 private:
  void Down();  // creates the player
  void ButtonTap(const std::string& key, const std::string& character);
  void BackspaceTap(const std::string& key);
  void ButtonFadeOn(const std::string& key);  // the key goes down for a moment

  bool is_first_ = false;
};

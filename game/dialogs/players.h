// The list of players: a row for each, and the empty ones offer a new player.
#pragma once

#include "game/dialogs/dialog.h"

class PlayersDialog : public Dialog {
 public:
  static constexpr const char* NAME = "profile";
  explicit PlayersDialog(Level& level);

  // Selects the current player.
  void Open(const std::string&) override;
  void ButtonMouseDown(const std::string& button, const std::string& row) override;
  std::string ReturnButton() const override { return "right"; }
  std::string EscapeButton() const override { return "close"; }

  // The name in the selected row.
  std::string selected() const;

 private:
  void NameDown(int row);  // selects it, which does not change who plays
  void ShowRow(int row);
  void LightRow(const std::string& row, bool on);  // by the object that is pressed

  int current_ = 1;
};

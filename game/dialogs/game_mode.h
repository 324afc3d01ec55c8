// How much help the game gives: one of four modes. Before a new game, and from the options.
#pragma once

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class GameModeDialog : public Dialog {
 public:
  static constexpr const char* NAME = "gamemode";
  explicit GameModeDialog(Level& level) : Dialog(level, NAME) {}

  // By the number that is saved: "casual", "advanced", "hardcore" or "custom".
  static std::string ModeName(int mode);

  // "newgame" or "options".
  void Open(const std::string& sender) override;
  // Runs when the new game begins, and not for whoever turns back.
  Action before_new_game;
  void Close() override;  // takes the marked mode
  void ButtonMouseDown(const std::string& button, const std::string& mode) override;
  std::string ReturnButton() const override { return is_new_game_ ? "center" : "left"; }
  std::string EscapeButton() const override { return "right"; }

 private:
  void CheckDown(const std::string& mode);
  void StartNewGame();

  bool is_new_game_ = false;
  int marked_ = 0;
};

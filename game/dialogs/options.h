// Volumes and brightness on sliders, the screen, the pointer and the effects as check boxes, and the ways to
// the game mode and the credits. During play everything stands still behind it, and it is the way back to the
// menu.
#pragma once

#include <string>
#include <vector>

#include "game/dialogs/dialog.h"

class OptionsDialog : public Dialog {
 public:
  static constexpr const char* NAME = "options";
  explicit OptionsDialog(Level& level) : Dialog(level, NAME) {}

  // "menu", "game", or "gamemode" to show the new mode only.
  void Open(const std::string& sender) override;
  void Close() override { Close(""); }
  void ButtonMouseDown(const std::string& button, const std::string& check) override;
  std::string ReturnButton() const override { return in_game_ ? "right" : "center"; }

  // Marks the check boxes by the settings: "fullscreen", "widescreen", "cursor", "perfmode".
  void CheckSet(const std::vector<std::string>& checks);
  // The check box whose change is under way.
  const std::string& changing() const { return changing_; }

 private:
  void Close(const std::string& sender);
  void CheckDown(const std::string& check);
  std::string VersionLine() const;
  bool IsOn(const std::string& check) const;
  void Switch(const std::string& check, bool on);

  void ShowSliders();
  double ValueOf(const std::string& slider) const;
  void SetValue(const std::string& slider, double value);

  // The game behind the options.
  void Halt(bool on);

  bool in_game_ = false;
  std::string changing_;
};

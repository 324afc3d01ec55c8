// A page on the web that the makers recommend, at the end of a game for instance.
#pragma once

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class PromotionDialog : public Dialog {
 public:
  static constexpr const char* NAME = "crosspromo";
  explicit PromotionDialog(Level& level) : Dialog(level, NAME) {}

  std::string linktype = "empty";  // or "endgame": which page
  Action func_after;               // runs once, when the panel closes

  void Open(const std::string&) override;
  void Close() override;
  void ButtonMouseDown(const std::string& button, const std::string&) override;
  // Each button leads to the page.
  std::string EscapeButton() const override { return ""; }

 private:
  bool show_energy_panel_ = false;  // it was on the screen before
};

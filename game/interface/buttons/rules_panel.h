// The rules of the mini-game on the screen: a panel that slides up in the place of the inventory bar. A click
// shows them large.
#pragma once

#include <string>

#include "game/interface/widget.h"

class RulesPanel : public Widget {
 public:
  static constexpr const char* NAME = "int_button_info";
  explicit RulesPanel(Level& level) : Widget(level, NAME) {}

  void Show(const std::string& text);
  // Other rules, while it is up.
  void Write(const std::string& text);
  void Hide() override;
};

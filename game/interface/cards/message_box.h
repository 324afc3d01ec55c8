// The message box: one text on a framed card, until the player clicks.
#pragma once

#include <string>

#include "game/interface/widget.h"

class MessageBox : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog";
  explicit MessageBox(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void Show(const std::string& text, Vec place);
  void Hide() override;

 private:
  bool shown_ = false;
};

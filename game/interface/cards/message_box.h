// The message box: one text on a framed card, until the player clicks.
#pragma once

#include <string>

#include "game/interface/cards/card.h"

class MessageBox : public Card {
 public:
  static constexpr const char* NAME = "int_dialog";
  explicit MessageBox(Level& level) : Card(level, NAME, "obj_int_dialog_impl") {}

  void Init(double z) override;
  void Show(const std::string& text, Vec place);
};

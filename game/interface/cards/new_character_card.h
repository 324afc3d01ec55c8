// The card that announces that the player goes on as somebody else. No chapter of this game does that.
#pragma once

#include "game/interface/widget.h"

class NewCharacterCard : public Widget {
 public:
  static constexpr const char* NAME = "int_character_new";
  explicit NewCharacterCard(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  // Picture NAME beside the card's own and text pop_character_NAME; `closed` runs when the card has gone.
  void Show(const std::string& character, Action closed = {}, const std::string& date = "");
  void Hide() override;

 private:
  bool shown_ = false;
  Action closed_;
};

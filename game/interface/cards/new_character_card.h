// The card that announces that the player goes on as somebody else. No chapter of this game does that.
#pragma once

#include "game/interface/cards/card.h"

class NewCharacterCard : public Card {
 public:
  static constexpr const char* NAME = "int_character_new";
  explicit NewCharacterCard(Level& level)
      : Card(level, NAME, "obj_int_character_new_impl", {"aud_open_zz", "aud_teleport"}) {}

  void Init(double z) override;
  // Picture NAME beside the card's own and text pop_character_NAME; `closed` runs when the card has gone.
  void Show(const std::string& character, Action closed = {}, const std::string& date = "");
};

// The card that announces that the player goes on as somebody else, who then looks out of the player's sign on the map.
// No chapter of this game does that.
#pragma once

#include "game/interface/cards/card.h"

class NewCharacterCard : public Card {
 public:
  static constexpr const char* NAME = "int_character_new";
  explicit NewCharacterCard(Level& level)
      : Card(level, NAME, "obj_int_character_new_impl", {.opens = "aud_open_zz"}) {}

  void Init(double z) override;
  // The character has a picture and the text pop_character_NAME; `changed` runs when it has taken the place of the old
  // one in the sign, which begins as the card closes.
  void Show(const std::string& character, const std::string& picture, Action changed = {},
            const std::string& date = "");
  void Hide() override;

 private:
  void ChangeSign();

  std::string picture_;
  Action changed_;
};

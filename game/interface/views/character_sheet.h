// The character sheet: who the player is in this chapter, with the traits and bonds that choices have formed.
#pragma once

#include "game/interface/cards/card.h"

class CharacterSheet : public Card {
 public:
  static constexpr const char* NAME = "int_character_inf";
  explicit CharacterSheet(Level& level)
      : Card(level, NAME, "obj_int_character_inf_impl", {.opens = "aud_open_zz"}) {}

  void Init(double z) override;
  void Show();

 private:
  void Opened() override;
  void Fill();
  void FillRow(const std::string& row, const std::string& trait);
};

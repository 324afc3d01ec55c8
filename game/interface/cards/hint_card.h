// The hint card: the next step lies in another room. Shows a small view of it and takes the player there.
#pragma once

#include <string>

#include "game/interface/cards/card.h"

class HintCard : public Card {
 public:
  static constexpr const char* NAME = "int_dialog_hint";
  explicit HintCard(Level& level) : Card(level, NAME, "obj_int_dialog_hint_impl", {.opens = "aud_open_zz"}) {}

  void Init(double z) override;
  // `closed` runs when the card has gone, or at once when the player travels.
  void Show(const std::string& room, Action closed);

 private:
  void Travel();

  std::string room_;
};

// A card for a puzzle of several parts, "mg_superpuzzle": a few words of help, and a button that solves the part in play.
// The button has a recharge of its own.
#pragma once

#include <string>

#include "game/interface/cards/card.h"

class PuzzleHelp : public Card {
 public:
  static constexpr const char* NAME = "int_puzzlehelp";
  explicit PuzzleHelp(Level& level) : Card(level, NAME, "obj_int_puzzlehelp", {.closes = "aud_click_menu"}) {}
  void Init(double z) override;

  void Show(const std::string& text, Vec place = {512, 384});

  // Starts a recharge of which that part is left.
  void Reload(double part);
  double GetTimeRemain() const;

 private:
  void SkipPart();
  void FillRing();
};

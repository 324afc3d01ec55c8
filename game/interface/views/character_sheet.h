// The character sheet: who the player is in this chapter, with the traits and bonds that choices have formed.
#pragma once

#include "game/interface/widget.h"

class CharacterSheet : public Widget {
 public:
  static constexpr const char* NAME = "int_character_inf";
  explicit CharacterSheet(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void Show();
  void Hide() override;

 private:
  void Fill();
  void FillRow(const std::string& row, const std::string& trait);

  bool shown_ = false;
};

// Stands in for a film that is not painted yet: its text "str_NAME" on a card over everything, which the player skips
// once there was time to read.
#pragma once

#include "game/interface/widget.h"

class FilmCard : public Widget {
 public:
  static constexpr const char* NAME = "int_film_card";
  explicit FilmCard(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // `end` runs at the skip. A second film without one leaves that of the first.
  void Play(const std::string& film, Action end = {});
  void SkipClick() override;

 private:
  Action end_;
};

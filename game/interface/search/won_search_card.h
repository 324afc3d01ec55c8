// The card over a finished hidden-object scene: trumpets, and what the scene gives. One click closes it.
#pragma once

#include <optional>

#include "game/interface/widget.h"

class WonSearchCard : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_ho";
  explicit WonSearchCard(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // "ho_attic" shows the scene's own picture "spr_attic_win". The action runs at the click.
  void Show(const std::string& scene_name, Action closed);
  // As a click does.
  void Hide() override;

 private:
  void ShowAnim();
  void HideAnim();
  // Puts the picture away, unless it has flown off meanwhile.
  void PutPictureAway();

  std::string picture_;
  std::optional<Action> closed_;  // while a card waits for a click
};

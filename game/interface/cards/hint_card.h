// The hint card: the next step lies in another room. Shows a small view of it and takes the player there.
#pragma once

#include <string>

#include "game/interface/widget.h"

class HintCard : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_hint";
  explicit HintCard(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  // `closed` runs when the card has gone, or at once when the player travels.
  void Show(const std::string& room, Action closed);
  void Hide() override;

 private:
  void Travel();
  void Close();

  bool shown_ = false;
  std::string room_;
  Action closed_;
};

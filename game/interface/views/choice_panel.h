// The panel of a timed choice: the question, the answers side by side, and the fuse. The choice itself is run by
// `TimedChoices`, which hears of every press here.
#pragma once

#include <string>
#include <vector>

#include "game/interface/widget.h"

class ChoicePanel : public Widget {
 public:
  static constexpr const char* NAME = "int_timed_choice";
  explicit ChoicePanel(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;

  struct Offer {
    int answer;
    std::string text, picture;  // a key, and a path or nothing
  };
  // Covers the room at once; the answers take no press yet.
  void Show(const std::string& question, const std::vector<Offer>& offers, bool slowly, Action shown);
  // From now on they do, and the fuse burns.
  void Light();
  void ShowTime(double part_left);
  // The edges of the screen glow for a moment.
  void Throb();
  void Close(bool slowly);

 private:
  void Place(const Offer& offer, double x);
};

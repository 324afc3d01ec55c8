// A page of the tutorial: a sheet with a few words, and arrows that point at what they speak of. `Tutorial`
// decides which page is shown when.
#pragma once

#include <string>
#include <vector>

#include "game/help/tutorial_pages.h"
#include "game/interface/widget.h"

class TutorialBubble : public Widget {
 public:
  static constexpr const char* NAME = "int_tutorial";
  explicit TutorialBubble(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;
  void WideScreenUpdate() override;

  // Who has asked for the important pages alone is not offered that again.
  void Show(const TutorialPage& page, bool offers_fewer);
  // `closed` runs when the page has gone.
  void Hide(Action closed);
  // As a click on the first button.
  void SkipClick() override { MouseDown("yes"); }

 private:
  void MouseDown(const std::string& answer);
  void PlaceButtons(bool offers_fewer);
  void ShowArrow(const TutorialArrow& arrow);

  double across_ = 512;  // where the sheet stands if the screen has room for it there
  std::vector<std::string> arrows_;
};

// The thoughts of the player's character: a line or two on a low band along the top edge of the screen, with a sign
// that tells whether it is spoken, thought or read. Once it has come, the next press sends it away. On the band that is
// all; anywhere else the press also does what it is meant for. A new thought sends the one on screen away first.
//
// Nothing to be clicked or looked at lies below the band; the content check sees to that. Displays that have their
// place up there, such as meters and clocks, hang in a group "dsp_NAME" and move down while somebody thinks.
#pragma once

#include <optional>
#include <string>

#include "game/interface/widget.h"

class ThoughtBar : public Widget {
 public:
  static constexpr const char* NAME = "int_blackbartext";
  static constexpr double HEIGHT = 60;
  explicit ThoughtBar(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;

  // The icon is a picture that stands in for the sign.
  void Show(const std::string& text, const std::string& icon = "");
  void Hide() override;
  // From a show to a plain hide, also while one line makes way for the next.
  bool IsShown() const { return shown_; }

 private:
  struct Line {
    std::string text, icon;
  };
  void SlideIn(const Line& line);
  void SlideOut();
  void MakeRoom(double down);
  std::string SignFor(const std::string& text) const;
  void PlaceWords();

  bool shown_ = false;
  std::optional<Line> next_;  // waits for the line on screen to leave
};

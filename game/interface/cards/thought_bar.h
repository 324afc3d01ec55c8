// The thoughts of the player's character: one line on a dark bar that slides into view, with a sign that
// tells whether it is spoken, thought or read. A new line sends the one on screen away first.
#pragma once

#include <optional>
#include <string>

#include "game/interface/widget.h"

class ThoughtBar : public Widget {
 public:
  static constexpr const char* NAME = "int_blackbartext";
  explicit ThoughtBar(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;

  // The icon is a picture that stands in for the sign.
  void Show(const std::string& text, const std::string& icon = "");
  void Hide() override;
  // Whether a press where the pointer is would only send the thought away, and not go on to what lies below.
  bool KeepsPress() const;

 private:
  struct Line {
    std::string text, icon;
  };
  void SlideIn(const Line& line);
  void SlideOut();
  std::string SignFor(const std::string& text) const;
  void PlaceWords();

  bool shown_ = false;        // from a show to a plain hide, also while one line makes way for the next
  std::optional<Line> next_;  // waits for the line on screen to leave
  std::string read_;          // the text that the player is just clicking away
};

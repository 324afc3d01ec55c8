// The thoughts of the player's character: a line or two on a low band along the top edge of the screen, with a sign
// that tells whether it is spoken, thought or read. A press anywhere sends it away and does what it was meant for; one on
// the band closes nothing that lies open below it. A new thought sends the one on screen away first.
//
// Nothing to be clicked or looked at lies below the band; the content check sees to that. Displays that have their
// place up there, such as meters and clocks, hang in a group "dsp_NAME" and move down while somebody thinks.
#pragma once

#include <optional>
#include <string>
#include <vector>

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

  // See below.
  void WhenRead(Action then, double patience = 0);
  bool IsAwaited() const { return !awaiting_.empty(); }

 private:
  struct Line {
    std::string text, icon;
  };
  void GiveTimeToRead();
  void SlideIn(const Line& line);
  void SlideOut();
  void EndByPress();
  bool IsMeantForBand() const;
  void MakeRoom(double down);
  std::string SignFor(const std::string& text) const;
  void PlaceWords();

  bool shown_ = false;
  double shown_for_ = 0;          // seconds
  double patience_ = 0;           // the least that it stays once it is awaited, unless it is clicked away
  std::optional<Line> next_;      // waits for the line on screen to leave
  std::string pressed_, source_;  // the object that was pressed last, and the one that the thought is about
  std::string read_;              // the text that the player is just clicking away
  std::vector<Action> awaiting_;
};

// For what must not come at the same time as a thought: runs when none is left on the screen, at the latest when it can
// have been read. Until then no press reaches anything else. Whoever has a picture to look at meanwhile gets so many
// seconds of patience.
void AfterThought(Level& level, Action then, double patience = 0);
bool IsThoughtAwaited(const Level& level);

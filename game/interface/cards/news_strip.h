// Short news on a strip that slides in from the left and leaves after 4 seconds, or when it is clicked, which
// sends "Event_PanelNotification_Click" {notification_type}. What comes meanwhile waits for its turn.
#pragma once

#include <deque>
#include <string>
#include <utility>

#include "game/interface/widget.h"

class NewsStrip : public Widget {
 public:
  static constexpr const char* NAME = "int_panel_notification";
  explicit NewsStrip(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;
  // The kind is "achievement" or "coin"; the rest is what its text object gets: a text, with its parameters.
  void Show(const std::string& kind, const Props& text);
  // Only one that is in place.
  void Hide() override;

 private:
  void ShowNext();
  std::string Strip() const { return "obj_" + name + "_" + news_.front().first; }

  std::deque<std::pair<std::string, Props>> news_;  // kind and text; the first is on the screen
  bool in_place_ = false;
};

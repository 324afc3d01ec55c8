// A view that the player opens over the whole screen, such as the map. The room behind it stands still.
#pragma once

#include <string>

#include "game/interface/widget.h"

class ScreenView : public Widget {
 public:
  void WideScreenUpdate() override { CoverScreen(); }
  void Hide() override;

 protected:
  // `view` is the object that holds everything; the sound plays when it closes.
  ScreenView(Level& level, const char* name, const char* view, const char* close_sound)
      : Widget(level, name), view_(view), close_sound_(close_sound) {}

  // The caller fills it.
  void Open();
  bool IsShown() const { return shown_; }

 private:
  const std::string view_, close_sound_;
  bool shown_ = false;
};

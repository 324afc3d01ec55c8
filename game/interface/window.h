// Modal windows, one above the other. A dark backing covers everything beneath them and takes all input; only
// the top window can be used, and those below it are shaded. A window is open exactly while its object hangs
// under "int_window_hub".
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/interface/widget.h"

constexpr Vec WINDOW_PLACE{512, 384};

struct WindowRequest {
  std::string window;  // "wnd_dialog_options"
  // Fills the window, also when it is open already.
  Action func = {};
  // Where the window grows from and shrinks back to, and where it rests.
  Vec pos_beg = WINDOW_PLACE, pos_end = WINDOW_PLACE;
};

class WindowStack : public Widget {
 public:
  static constexpr const char* NAME = "int_window";
  static constexpr const char* HUB = "int_window_hub";
  explicit WindowStack(Level& level) : Widget(level, NAME) {}

  void Show(const WindowRequest& request);
  // Nothing happens to a window that is not open.
  void Hide(const std::string& window);
  void Hide() override { Hide(GetTop()); }
  void SkipClick() override { CloseTop(); }

  // The phone's back key: closes the top window, and tells whether there was one. The first player must be
  // named, so that nobody gets past that window while there is none.
  bool GetIntShown(bool without_profile = false);

  bool IsOpen(const std::string& window) const;
  // Empty when none is open.
  std::string GetTop() const { return list_.empty() ? "" : list_.back(); }

 private:
  void CloseTop();
  void ShowBacking(bool on);
  // Covered by another window, or free again; either takes its time, and no input meanwhile.
  void Shade(const std::string& window, bool on);
  void TakeInput(const std::string& window);

  std::vector<std::string> list_;        // the top one last
  std::map<std::string, Vec> position_;  // where each grew from
};

// What the game traces, to be read on the phone itself. The log begins when its window opens for the first time.
#pragma once

#include <functional>
#include <string>

class Level;
class Scene;

class TouchLog {
 public:
  explicit TouchLog(Level& level);
  ~TouchLog();

  // The window serves for any other text, too.
  void Show(const std::string& text);
  void CheIOS_LogHide();

 private:
  void CheIOS_LogShow();
  void CheIOS_LogScrollDrag();
  void InitLogSwitch();

  Level& level_;
  Scene& scene_;
  std::string log_text_;
  bool captures_ = false, shows_log_ = false;
  std::function<void(const std::string& line)> trace_before_;
};

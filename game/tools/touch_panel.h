// What developers on a phone have in place of the keys: buttons for jumps and single steps, lists to tap on, and the log.
// The scene data (touch_panel.xml) binds its buttons to the operations that are defined here.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/tools/frame_rate.h"

class Engine;
class Level;
class Tools;

class TouchPanel {
 public:
  explicit TouchPanel(Tools& tools);
  ~TouchPanel();

  // "next", "rooms" and so on.
  void CheIOS_Cheater(const std::string& command);

 private:
  struct Entry {
    std::string name;  // none: it gets no row
    Action call;
  };
  using Entries = std::vector<Entry>;

  void DefineOperations();
  void ToggleVisible();
  void ShowButtons(bool shown);
  void Jump(int key);
  void ReadyHint();

  // --- The list window
  void OpenList(const std::string& type, const Entries& entries);
  void AddRow(const std::string& type, int number, int row, const Entry& entry);
  void CheIOS_clk();
  void CheIOS_drag();
  void ShowWindow(const std::string& window, bool shown);
  Entries Rooms();
  Entries Progress();
  Entries Energy();
  Entries Placements();
  Entries Examples();
  void PutBackPiece();

  // --- The filter of the list of events
  void CheIOS_ButtonTap(const std::string& key);
  void CheIOS_BackspaceTap();
  void Flash();
  void Filter();

  // --- The status, and the frame rate, which may stay when the buttons are hidden
  void CheIOS_fps();
  void CheIOS_checkFps();
  void CheIOS_fpsChange();
  void PutFps(bool in_buttons);
  void ToggleHighlight();

  // --- The log
  void InitLogSwitch();
  void CheIOS_LogShow();
  void CheIOS_LogHide();
  void CheIOS_LogScrollDrag();
  void ShowLogText(const std::string& text);

  Tools& tools_;
  Level& level_;
  Engine& engine_;
  Scene& scene_;
  double value_ = 0;  // how far the list moves for each unit of its thumb
  std::string log_text_, filter_, last_key_;
  bool show_fps_ = false, highlight_ = false, captures_ = false;
  std::function<void(const std::string& line)> trace_before_;
  FrameRate frame_rate_;
};

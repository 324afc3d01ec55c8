// What developers on a phone have in place of the keys: buttons for jumps and single steps, lists to tap on, and the log.
// The scene data (touch_panel.xml) binds its buttons to the operations that are defined here.
#pragma once

#include <string>

#include "game/tools/stepping.h"
#include "game/tools/touch/list.h"
#include "game/tools/touch/log.h"
#include "game/tools/touch/status.h"

class Level;
class Tools;

class TouchPanel {
 public:
  explicit TouchPanel(Tools& tools);
  ~TouchPanel();

  // "next", "rooms" and so on.
  void CheIOS_Cheater(const std::string& command);

 private:
  void DefineOperations();
  void OpenList(const std::string& type, const Choices& choices);
  void ToggleVisible();
  void ShowButtons(bool shown);
  void Jump(int key);
  void ToggleHighlight();

  Tools& tools_;
  Level& level_;
  Scene& scene_;
  Stepping stepping_;
  TouchList list_;
  TouchStatus status_;
  TouchLog log_;
  bool highlight_ = false;
};

// The two lists of the panel. A click on a room enters it; a click on an event makes it the last one that is done.
#pragma once

#include "game/tools/choices.h"
#include "game/tools/list_pages.h"

class Level;
class DevPanel;
class Tools;

class StoryLists {
 public:
  StoryLists(Tools& tools, DevPanel& panel);

 private:
  void ShowRooms();
  void ShowProgress();
  void ProgressCheckDown();
  ListRecord RecordOf(const Choice& step) const;
  // What stands before an event's name: "*" for one in the guide, "D" for one in an item's panel, "M" for an item that
  // is used in several places.
  std::string MarksOf(const std::string& event) const;

  Tools& tools_;
  DevPanel& panel_;
  Level& level_;
  ListPages rooms_, progress_;
  bool is_show_done_ = false;
};

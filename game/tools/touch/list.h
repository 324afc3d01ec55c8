// The touch panel's list: a tap on a row chooses it and closes the list. The steps of the story come with a keyboard, to
// look for one by a part of its name.
#pragma once

#include <string>
#include <vector>

#include "game/tools/choices.h"

class TouchList {
 public:
  explicit TouchList(Level& level);

  // "progress", "room" ..., as the rows are to be named. What is done is left out.
  void Open(const std::string& type, const Choices& choices);
  void CheIOS_clk();  // closes it

 private:
  void AddRow(const std::string& name, const Choice& choice);
  void CheIOS_drag();

  void CheIOS_ButtonTap(const std::string& key);
  void CheIOS_BackspaceTap();
  void Flash();
  void Filter();

  Level& level_;
  Scene& scene_;
  struct Row {
    std::string object, name;
  };
  std::vector<Row> rows_;
  double value_ = 0;  // how far the list moves for each unit of its thumb
  std::string filter_, last_key_;
};

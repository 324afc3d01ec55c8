// The list of a small search that takes place in the panel of a composite item. No chapter has one, so it keeps count
// by itself.
#pragma once

#include "game/interface/search/task_lines.h"

class PanelSearchList : public TaskLines {
 public:
  static constexpr const char* NAME = "int_deploy_mini_ho";
  explicit PanelSearchList(Level& level);
  void Init(double z) override;

  // An object of a task that is on the list was found, and fades away. After the last of all the input is locked, and
  // "Event_DialogHo_Show" asks whoever runs the search to end it, and to unlock.
  void FindObject(const std::string& object, const std::string& task);
  // The tap on a found object, and its going.
  bool sound_clk_play = true, sound_play = true;
  // Whether the player can search: between the two fades of the list.
  bool IsMiniHoStart() const { return started_; }

 private:
  Place PlaceOf(std::size_t line, std::size_t lines) const override;
  void SlideIn(std::size_t lines) override;
  void SlideOut() override;
  void Fade(double alp, Action end);

  bool started_ = false;
  int fading_ = 0;  // found objects that are still seen
};

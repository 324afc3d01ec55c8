// The card that tells the player's present task: its words write themselves. It takes every click, wherever:
// the first shows all of them, the next one closes the card.
#pragma once

#include <string>
#include <vector>

#include "game/interface/widget.h"

class TaskCard : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_task";
  explicit TaskCard(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // The state is "new_task", "current_task" or "done_task". Over an open card a new task only closes it. Whatever
  // is to follow runs when the card has gone.
  void Toggle(const std::string& task, const std::string& state, Action closed);
  void Hide() override;
  void SkipClick() override;

 private:
  void Show(const std::string& task, const std::string& state);

  bool shown_ = false;  // from the last letter to the end of the fade
  std::vector<Action> closed_;
};

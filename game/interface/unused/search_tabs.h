// Two tabs over the lower edge of a hidden-object scene, for levels in which the inventory bar and the task
// list share it: a tab brings one of them before the other. A level that adds this widget adds it before
// those two.
#pragma once

#include "game/interface/widget.h"

class SearchTabs : public Widget {
 public:
  static constexpr const char* NAME = "int_taskheader";
  explicit SearchTabs(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  enum class Tab { INVENTORY, TASKPANEL };

  void Show();
  void Hide() override;
  // As a click on the tab does.
  void Choose(Tab tab);

 private:
  enum class State { HIDDEN, SHOWN, HIDING };

  void BringToFront(Tab tab);
  void Light(Tab tab);
  void Hover(Tab tab, bool on);

  State state_ = State::HIDDEN;
  Tab front_ = Tab::TASKPANEL, lit_ = Tab::TASKPANEL;
};

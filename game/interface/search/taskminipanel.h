// The list of a small search inside a zone: a narrow column beside the close-up.
#pragma once

#include "game/interface/search/tasklist.h"

class TaskMiniPanel : public TaskList {
 public:
  static constexpr const char* NAME = "int_taskminipanel";
  explicit TaskMiniPanel(Level& level);

 private:
  Place PlaceOf(std::size_t line, std::size_t lines) const override;
  void SlideIn(std::size_t lines) override;
  void SlideOut() override;
};

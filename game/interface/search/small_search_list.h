// The list of a small search inside a zone: a narrow column beside the close-up.
#pragma once

#include "game/interface/search/task_lines.h"

class SmallSearchList : public TaskLines {
 public:
  static constexpr const char* NAME = "int_taskminipanel";
  explicit SmallSearchList(Level& level);

 private:
  Place PlaceOf(std::size_t line, std::size_t lines) const override;
  void SlideIn(std::size_t lines) override;
  void SlideOut() override;
};

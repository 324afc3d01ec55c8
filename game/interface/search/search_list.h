// The list of a hidden-object scene. It slides up over the place of the inventory bar when the scene opens. A
// scene may show pictures of what it hides in place of the words.
#pragma once

#include "game/interface/search/task_lines.h"

class SearchList : public TaskLines {
 public:
  static constexpr const char* NAME = "int_taskpanel";
  explicit SearchList(Level& level);
  void Init(double z) override;

  // A text over the list, until the next one is shown.
  void ShowTitle(const std::string& text);

 private:
  Place PlaceOf(std::size_t line, std::size_t lines) const override;
  void SlideIn(std::size_t lines) override;
  void SlideOut() override;
};

// The tooltip: a short text in a small frame, which grows out of the place that it speaks of after a moment.
#pragma once

#include <array>
#include <string>

#include "game/interface/widget.h"

class Tooltip : public Widget {
 public:
  static constexpr const char* NAME = "int_popup";
  explicit Tooltip(Level& level) : Widget(level, NAME) {}

  // Of several requests within that moment only the last one shows.
  void Show(const std::string& text, const std::array<std::string, 5>& params = {});
  void Hide() override;
  // Also ends the time of the names, so that the next one has it whole.
  void Drop();

 private:
  void Appear(const std::string& text, const std::array<std::string, 5>& params);
  Vec PlaceFor(Vec anchor, Vec size) const;

  bool shown_ = false;
};

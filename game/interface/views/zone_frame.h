// The frame that every zoom zone opens in, with the button that closes it. Each open zone has a copy of its
// own.
#pragma once

#include <optional>
#include <string>

#include "game/interface/widget.h"
#include "game/places/zones.h"

class ZoneFrame : public Widget {
 public:
  static constexpr const char* NAME = "int_frame_subroom";
  explicit ZoneFrame(Level& level) : Widget(level, NAME) {}

  void Show(const std::string& zone, FrameMode mode);
  // Fits the frame to the zone's picture; right after Show.
  void Construct(const std::string& zone, Vec size, const std::optional<ButtonPlace>& button);
  void Remove(const std::string& zone);
  // While it is on, the button does nothing.
  void BlockClose(bool on) { blocked_ = on; }

 private:
  bool blocked_ = false;
};

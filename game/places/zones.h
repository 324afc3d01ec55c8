// Zoom zones: close-ups of a part of a room, which grow out of the clicked spot over the darkened room and
// shrink back when they are closed. Zones stack. They are opened and closed through `Navigation`.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "game/places/module.h"

class Level;

enum class FrameMode { OVER_FRAME, UNDER_FRAME, NOT_FRAME };

// Where the close button of the zone's frame lies, in place of its upper right corner.
struct ButtonPlace {
  double x = 0, y = 0, s_x = 1, s_y = 1;
};

class Zones {
 public:
  static constexpr const char* HUB = "subroom";  // what hangs here is an open zone

  explicit Zones(Level& level) : level_(level) {}
  void Init();

  // Makes an empty record for the zone; its room fills in what the zone does.
  ZoneCallbacks& Define(const std::string& zone);
  // Null for a zone without callbacks.
  const ZoneCallbacks* Find(const std::string& zone) const;

  struct Opening {
    std::string zone;
    Vec start, end;  // where the zoom begins and where the zone rests
    FrameMode frame = FrameMode::OVER_FRAME;
    std::optional<ButtonPlace> button;
  };
  void Open(const Opening& opening);
  // False unless the zone lies on top and has grown. So when two handlers ask for it at once, the zone below
  // stays.
  bool Close(const std::string& zone);
  void CloseAll();

  // While a zone grows or shrinks.
  bool IsAnim() const;

 private:
  enum class State { GROWING, OPEN, SHRINKING };
  struct Zone {
    Opening opening;
    State state;
  };
  void Grow(const Opening& opening);
  void Shrink(Zone& zone, bool over_another);
  void EndGrowing(const std::string& zone);
  void EndShrinking(const std::string& zone);
  void ReleaseRoom();
  std::vector<Zone>::iterator FindOpen(const std::string& zone);

  Level& level_;
  std::map<std::string, ZoneCallbacks> callbacks_;
  std::vector<Zone> stack_;  // bottom first
};

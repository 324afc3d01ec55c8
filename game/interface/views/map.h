// The map of a chapter: shows the rooms that the player has entered, with what is still to do there. A press on one tells
// its name, and takes the player there when it is released. What was not entered yet lies under clouds; they blow away
// when the map is opened for the first time after it.
//
// A level has a map when there is a file "map.xml" in its folder: the picture spr_map_screen and, on it, one
// for each room, spr_map_cellar.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/help/map_marks.h"
#include "game/interface/views/screen_view.h"

class Map : public ScreenView {
 public:
  static constexpr const char* NAME = "int_map";
  explicit Map(Level& level);

  void Init(double z) override;
  void WideScreenUpdate() override;
  // Nothing happens before the player has been in a room of the map.
  void Show();
  void Hide() override;

  // Closes the way to a room, "cellar", or opens it again. Told by the handlers of the story's steps; seen
  // the next time that the map opens.
  void LockMapRoom(const std::string& room, bool locked);

 private:
  void Opened() override;
  void AddPlace(const std::string& picture);
  void ShowPlace(const std::string& room, const RoomMarks& marks);
  void ShowLegend();
  void ShowPlayer();
  void ShowClouds();
  void Name(const std::string& room, bool on);
  void Travel(const std::string& room);
  bool IsVisited(const std::string& room) const;
  bool IsLocked(const std::string& room) const;

  std::vector<std::string> rooms_;  // "cellar"
  std::set<std::string> locked_;
};

// A room of the game as a table. Most steps of play are alike: something is taken, an item is used, a thing
// is clicked. A row tells only what differs; all other names follow from the room's, the zone's and the
// item's:
//
//   item "key" in zone "chest" of room "cellar"
//     event get_key, object spr_chest_key with its sparkle gfx_chest_key, inventory item inv_key,
//     and in the room's view spr_cellar_zz_chest_key
//   "key" used in zone "door"
//     event use_key, place obj_door_use_key, thought bbt_door_use_key for a click without the item
//
// Whatever a row does not know is a hook: a short list of steps, or plain code in a class derived from
// PlannedRoom.
#pragma once

#include <string>
#include <vector>

#include "game/content/planned_module.h"
#include "game/framework/subroom.h"

struct Zone {
  std::string name;  // "chest": object zz_chest, gate gzz_cellar_chest
  std::vector<Get> gets = {};
  std::vector<Use> uses = {};
  std::vector<Click> clicks = {};
  std::vector<std::string> notes =
      {};                       // small papers that open large: spr_chest_letter and spr_chest_letter_big
  Steps open = {}, close = {};  // each time that it has opened, and when it begins to close
  FrameMode frame = FrameMode::OVER_FRAME;
  bool stays = false;  // its gate remains when all is done
};

struct RoomPlan {
  std::string name;            // "cellar"
  std::string ambience = {};   // looped while the room is shown, below "common/audio/"
  std::vector<Get> gets = {};  // what lies in the room itself
  std::vector<Use> uses = {};
  std::vector<Click> clicks = {};
  std::vector<Zone> zones = {};
  Steps first = {};  // the first time that the room has opened
  Steps open = {};   // every time
};

// Plays a plan.
class PlannedRoom : public PlannedModule {
 public:
  PlannedRoom(Level& level, const RoomPlan& plan);

  void Init() override;
  void PreOpen() override;
  void Open() override;
  void PreClose() override;
  void VisitSteps(const std::function<void(const Steps&)>& visit) const override;

 private:
  Place PlaceOf(const Zone& zone) const;
  void InitZone(const Zone& zone);

  const RoomPlan& plan_;
};

// For the list of a level's modules.
ModulePlan MakeRoom(const RoomPlan& plan);

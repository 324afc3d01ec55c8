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

#include <map>
#include <string>
#include <vector>

#include "game/content/planned_module.h"
#include "game/places/subroom.h"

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

// Somebody to talk to. What is said lies beside the room, in "dlg_NAME.txt"; see talk.h.
struct Meeting {
  std::string name;                        // "ghost1"
  std::string event = {};                  // "dlg_" and the name
  std::string object = {};                 // whom the player clicks; without one it begins by itself
  std::string figure = {};                 // what is hidden meanwhile, if not the object
  std::map<std::string, Steps> acts = {};  // what the room plays, as the file asks for it
  std::vector<std::string> needs = {};     // events that must be done before
  Steps room = {};                         // how the room looks afterwards; the object is gone
  Steps after = {};                        // at the end; not after a reload
};

// A video that plays by itself, once everything before it is done.
struct Film {
  std::string event;       // "see_ghost1"
  std::string video = {};  // "vid_", the room, and the event without prefix
  std::string sound = {};  // below "common/audio/"
  std::vector<std::string> needs = {};
  Steps room = {};
  Steps after = {};
};

struct RoomPlan {
  std::string name;            // "cellar"
  std::string ambience = {};   // looped while the room is shown, below "common/audio/"
  std::vector<Get> gets = {};  // what lies in the room itself
  std::vector<Use> uses = {};
  std::vector<Click> clicks = {};
  std::vector<Zone> zones = {};
  std::vector<Film> films = {};
  std::vector<Meeting> meetings = {};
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

 protected:
  void StepDone(const Place& place) override;

 private:
  Place PlaceOf(const Zone& zone) const;
  void InitZone(const Zone& zone);
  void InitMeeting(const Meeting& meeting);
  using PlannedModule::EventOf;
  static std::string EventOf(const Meeting& meeting);
  bool IsDue(const std::string& event, const std::vector<std::string>& needs) const;
  void PlayWhatIsDue();
  void Play(const Film& film);
  void Meet(const Meeting& meeting);
  // One of them begins; gives what is to be done at its end.
  Action Tell(const std::string& event, const Steps& after);

  const RoomPlan& plan_;
  bool is_telling_ = false;  // a film or a conversation
};

// For the list of a level's modules.
ModulePlan MakeRoom(const RoomPlan& plan);

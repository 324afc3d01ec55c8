// The steps of play that most rooms share, as rows of a table, and what plays them: taking something, using
// an item on a place, clicking a thing. Rooms and composite items are made of them; room_plan.h tells how
// names follow.
#pragma once

#include <string>
#include <vector>

#include "game/content/steps.h"
#include "game/help/hint_record.h"
#include "game/level_plan.h"
#include "game/places/module.h"

// Something to take.
struct Get {
  std::string item;
  std::string event = {};       // "get_" and the item
  std::string adds = {};        // the inventory item, when several pieces make one: "partsphere33"
  std::string flies = {};       // the picture that it turns into on the way to the bar
  Steps room = {};              // more that changes in the room's view
  Steps zone = {};              // more that changes in the zone
  Steps after = {};             // once it is taken; not after a reload
  std::string free_after = {};  // no energy is asked once this event is done
};

// An item that is used on a place.
struct Use {
  std::string item;
  std::string event = {};               // "use_" and the item
  std::string place = {};               // "obj_", the zone or room, "_use_" and the item
  std::vector<std::string> needs = {};  // events that must be done before
  Steps too_early = {};                 // what happens instead while one is missing; nothing: a wrong use
  Steps play = {};                      // what the player sees
  Steps room = {};                      // how the room's view looks afterwards
  Steps zone = {};                      // how the zone looks afterwards
  Steps after = {};                     // at the end; not after a reload
  Steps wrong = {};                     // after the thought, for a click without the item
  bool keeps_item = false;
};

// A thing that is clicked once.
struct Click {
  std::string event;
  std::string object;
  Steps play = {};
  Steps room = {};
  Steps zone = {};
  Steps after = {};
  std::vector<std::string> needs = {};
};

class PlannedModule : public Module {
 public:
  using Module::Module;

  bool UseItem(const std::string& item) override;
  bool Take(const std::string& event) override;
  void VisitSteps(const std::function<void(const Steps&)>& visit) const override;

 protected:
  // Where a row lies.
  struct Place {
    std::string prefix;  // of its objects' names: the room's, the zone's or the composite item's
    std::string view;   // the close-up that it changes, "zz_chest" or "inv_compass"; empty in the room itself
    std::string gate;   // what opens the close-up
    bool ends = false;  // the gate goes when everything in the close-up is done
  };
  void InitGet(const Get& get, const Place& place);
  void InitUse(const Use& use, const Place& place);
  void InitClick(const Click& click, const Place& place);
  static std::string EventOf(const Get& get);
  static std::string EventOf(const Use& use);

  // The handlers that put the inventory, the room and the close-up into their states.
  void Subscribe(const std::string& event, const Place& place, Action inventory, const Steps& room,
                 const Steps& close_up);
  void Finish(const std::string& event, const Steps& after, const Place& place);

  // Whether the dragged item lies on the object, and the place is open.
  virtual bool IsDroppedOn(const std::string& object, const Place& place) const;
  // A step is done: for what follows from all of them together.
  virtual void StepDone(const Place& /*place*/) {}

 private:
  HintRecord HintAt(const Place& place, HintRecord::Type type) const;
  std::string ObjectOf(const Use& use, const Place& place) const;
  bool ApplyUse(const Use& use, const Place& place);
  void ClickWithoutItem(const Use& use, const Place& place);
  void DoClick(const Click& click, const Place& place);
  void TakeItem(const Get& get, const Place& place);

  std::vector<std::pair<const Get*, Place>> gets_;
  std::vector<std::pair<const Use*, Place>> uses_;
  std::vector<const Click*> clicks_;
};

// What anybody would look at or try, although it leads nowhere, and what is thought of it.
#pragma once

#include <initializer_list>
#include <string>

#include "game/content/rows.h"

// An item that does nothing there gives this answer, in place of a "no". Dropped on the gate of its close-up, it gives the
// same. At the place of a Use it tells what is lacking there, so it ends with the last use of that place.
struct Misuse {
  std::string item;
  std::string object;
  Steps play;
  Condition when = {};   // for an answer that would not be true for ever; a use that it needs does not end it
  Condition until = {};  // in place of that last use; Never() for one that stays true

  void Install(Place& place) const;
};

// With nothing but a thought: InVain("axe", "obj_yard_well", "yard_axe") says bbt_yard_axe.
Misuse InVain(const std::string& item, const std::string& object, const std::string& thought,
              const Condition& when = {}, const Condition& until = {}, Here here = Here::current());
// Most thoughts are named as the items. In "yard", InVain({"axe", "rope"}, "obj_yard_well") says bbt_yard_axe and
// bbt_yard_rope.
Row InVain(std::initializer_list<const char*> items, const std::string& object, const Condition& when = {},
           const Condition& until = {}, Here here = Here::current());
// The same for a click on a thing that is only to be looked at. At the place of a Use it comes whenever that has no
// thought of its own: before its needs are met, and when it is done.
Remark ThinkOf(const std::string& object, const std::string& thought, const Condition& when = {},
               Here here = Here::current());
// Most thoughts are named as their things. In "yard", ThinkOf({"well", "crow1", "crow2"}) gives obj_yard_well the thought
// bbt_yard_well, and both crows bbt_yard_crow, as it does for crow_left and crow_right. In an hour of their own, "day_",
// they get bbt_yard_day_crow.
Row ThinkOf(std::initializer_list<const char*> things, const Condition& when = {},
            const std::string& hour = "", Here here = Here::current());

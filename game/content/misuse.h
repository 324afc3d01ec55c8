// What anybody would look at or try, although it leads nowhere, and what is thought of it.
#pragma once

#include <string>

#include "game/content/rows.h"

// An item that does nothing there gives this answer, in place of a "no". Dropped on the gate of its close-up, it gives the
// same.
struct Misuse {
  std::string item;
  std::string object;
  Steps play;
  Condition when = {};  // for an answer that would not be true for ever

  void Install(Place& place) const;
};

// With nothing but a thought: InVain("axe", "obj_yard_well", "yard_axe") says bbt_yard_axe.
Misuse InVain(const std::string& item, const std::string& object, const std::string& thought,
              const Condition& when = {});
// The same for a click on a thing that is only to be looked at.
Remark ThinkOf(const std::string& object, const std::string& thought, const Condition& when = {});

// What rows, steps and conditions name. They are closures, so each keeps a list of its names, and the content check
// looks for those that the level lacks.
#pragma once

#include <source_location>
#include <string>
#include <vector>

struct Mention {
  enum class Kind {
    OBJECT,
    TARGET,   // an object that the player clicks or drops an item on
    PICTURE,  // `of` the object that shows it
    TEXT,
    SOUND,
    TALK,   // "ghost1", `of` the module that holds it
    EVENT,  // one that is asked for
    NEED,   // an event that has to be done before that `of` the row
    STEP,   // the event of a row
    ITEM_GIVEN,
    ITEM_USED,  // both `of` the row's event
  };
  Kind kind;
  std::string name;
  std::source_location here = {};  // where it is written; without a line, that of its row
  std::string of = {};
};

using Mentions = std::vector<Mention>;

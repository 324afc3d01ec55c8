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
    ITEM_USED,      // both `of` the row's event
    OTHERS_EVENT,   // asked for `of` another record, "std"
    SOUGHT,         // "task moth", "handling use_ring" or "lid bag" `of` a search, "attic"
    SOUGHT_BY_ROW,  // the same, where a row asks for it
    PHOBIA,         // `of` its kind, by number
    FILM,
    WAIT,             // for the player
    WAIT_AFTER_FILM,  // so that the film plays again if the game is left there
    FAULT,            // `name` says what is wrong with the row
  };
  Kind kind;
  std::string name;
  std::source_location here = {};  // where it is written; without a line, that of its row
  std::string of = {};
};

using Mentions = std::vector<Mention>;

// The attic over the kitchen, where the old lantern lies under the miller's junk.
#include "game/content/seek.h"
#include "game/help/tutorial.h"
#include "tests/sample/sample.h"

Rows Attic() {
  return {
      Exit{"rm_kitchen"},
      Due{.play = {ShowTutorial(Tutorial::SEARCH)}},
      Seek{.tasks = {{"bottle"},
                     {"doll"},
                     {"hourglass"},
                     {"teacup"},
                     {"horseshoe"},
                     {"mask"},
                     {"moth"},
                     {"feather", 2}},
           .reward = "oldlantern"},
  };
}

#include "game/content/scene_plan.h"
#include "tests/sample/sample.h"

const ScenePlan ATTIC = {
    .name = "attic",
    .room = "kitchen",
    .reward = "oldlantern",
    .tasks =
        {{"bottle"}, {"doll"}, {"hourglass"}, {"teacup"}, {"horseshoe"}, {"mask"}, {"moth"}, {"feather", 2}},
};

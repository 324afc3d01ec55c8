// A scene and what it stands on, without a game: for tests of the engine.
#pragma once

#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/platform/strings.h"
#include "engine/scene/scene.h"
#include "tests/scratch_folder.h"

struct BareScene {
  const ScratchFolder folder;
  Pictures pictures{folder.path()};
  Typesetter typesetter;
  Strings strings{folder.path()};
  Scene scene{pictures, typesetter, strings};
};

// Which game is started, as a command line tells it. The window and the driver read it alike.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/device.h"

struct Launch {
  static constexpr const char* USAGE =
      "[--edition collector|standard|survey|free] [--platform pc|mac|ios|android] [LEVEL [PARAM]]";

  Edition edition;
  std::string platform = "pc";
  std::string level, param;  // without a level: the menu

  // What the words do not name stays as it is. Throws a runtime_error for a word that means nothing.
  void Read(const std::vector<std::string>& words);
};

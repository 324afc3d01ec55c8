// Which game is started, as a command line tells it. The window and the driver read it alike.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/platform/device.h"

class Engine;

struct Launch {
  static constexpr const char* USAGE =
      "[--edition collector|standard|survey|free] [--platform pc|mac|ios|android]\n"
      "    [--tools] [--editor super|sound] [bot.NAME=VALUE ...] [LEVEL [PARAM]]";

  Edition edition;
  std::string platform = "pc";
  std::string level, param;                   // without a level: the menu
  std::map<std::string, std::string> values;  // of the configuration, for the developers' tools

  // What the words do not name stays as it is. Throws a runtime_error for a word that means nothing.
  void Read(const std::vector<std::string>& words);
  // Before the game is made.
  void SetUp(Engine& engine) const;
  // Tells in the trace what runs. Every report of a fault should begin with that.
  void Announce(Engine& engine) const;
};

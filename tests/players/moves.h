// The moves.txt of a level's modules: how the events are reached that cannot be played from their rows alone.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/lines.h"

struct Moves {
  std::string module;
  std::vector<std::string> commands;
};

// By their events.
std::map<std::string, Moves> ReadMoves(const std::string& level, const FaultHandler& on_fault);

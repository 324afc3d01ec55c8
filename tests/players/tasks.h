// A level's tasks.txt: the event that fulfils each of its tasks. The players see to it that none outlives that.
#pragma once

#include <map>
#include <string>

#include "engine/lines.h"

// By their names, "findway". None for a level that gives no tasks.
std::map<std::string, std::string> ReadTasks(const std::string& level, const FaultHandler& on_fault);

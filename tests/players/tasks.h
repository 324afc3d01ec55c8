// A level's tasks.txt: the event that fulfils each of its tasks, and a further one for each time that it is given again.
// The players see to it that no task outlives that.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/lines.h"

// By their names, "findway". None for a level that gives no tasks.
std::map<std::string, std::vector<std::string>> ReadTasks(const std::string& level,
                                                          const FaultHandler& on_fault);

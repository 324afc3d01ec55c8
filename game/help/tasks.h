// A level's tasks.txt: the event that fulfils each of its tasks, and a further one for each time that it is given again.
//
//   findway = see_village
//   talkeve = dlg_eve2 dlg_eve3
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/lines.h"

// By their names, "findway". None for a level that gives no tasks.
using TaskEvents = std::map<std::string, std::vector<std::string>>;
TaskEvents ReadTasks(const std::string& data_folder, const std::string& level, const FaultHandler& on_fault);

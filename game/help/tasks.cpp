#include "game/help/tasks.h"

#include <sstream>

TaskEvents ReadTasks(const std::string& data_folder, const std::string& level, const FaultHandler& on_fault) {
  TaskEvents tasks;
  ReadLines(data_folder + "/assets/levels/" + level + "/tasks.txt", on_fault, [&](const std::string& line) {
    const auto [task, events] = ReadEntry(line);
    std::istringstream words(events);
    for (std::string event; words >> event;) tasks[task].push_back(event);
  });
  return tasks;
}

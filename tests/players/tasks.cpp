#include "tests/players/tasks.h"

#include <sstream>

#include "engine/platform/folders.h"

std::map<std::string, std::vector<std::string>> ReadTasks(const std::string& level,
                                                          const FaultHandler& on_fault) {
  std::map<std::string, std::vector<std::string>> tasks;
  ReadLines(DataFolder() + "/assets/levels/" + level + "/tasks.txt", on_fault, [&](const std::string& line) {
    const auto [task, events] = ReadEntry(line);
    std::istringstream words(events);
    for (std::string event; words >> event;) tasks[task].push_back(event);
  });
  return tasks;
}

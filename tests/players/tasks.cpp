#include "tests/players/tasks.h"

#include "engine/platform/folders.h"

std::map<std::string, std::string> ReadTasks(const std::string& level, const FaultHandler& on_fault) {
  std::map<std::string, std::string> tasks;
  ReadLines(DataFolder() + "/assets/levels/" + level + "/tasks.txt", on_fault,
            [&](const std::string& line) { tasks.insert(ReadEntry(line)); });
  return tasks;
}

#include "tests/players/moves.h"

#include <filesystem>

#include "engine/platform/folders.h"

std::map<std::string, Moves> ReadMoves(const std::string& level, const FaultHandler& on_fault) {
  std::map<std::string, Moves> all;
  std::error_code no_folder;  // a level that a test has made up
  for (const auto& folder :
       std::filesystem::directory_iterator(DataFolder() + "/assets/levels/" + level, no_folder)) {
    if (!folder.is_directory()) continue;
    Moves* moves = nullptr;
    ReadLines(folder.path() / "moves.txt", on_fault, [&](const std::string& line) {
      if (line.starts_with('[') && line.ends_with(']')) {
        const auto [entry, is_new] =
            all.try_emplace(line.substr(1, line.size() - 2), Moves{folder.path().filename(), {}});
        if (!is_new) throw LineFault("there are moves for this event already");
        moves = &entry->second;
      } else if (moves) {
        moves->commands.push_back(line);
      } else {
        throw LineFault("a move before the first [event]");
      }
    });
  }
  return all;
}

#include "game/operations.h"

#include <sstream>

#include "game/interface/controls/cursors.h"

Action Operations::Bind(const std::string& command, const std::string& sender) const {
  std::istringstream words(command);
  std::string name, word;
  words >> name;
  const auto found = operations_.find(name);
  if (found == operations_.end()) return {};
  Call call{{}, sender};
  while (words >> word) {
    if (word.starts_with("CURSOR_") && !IsCursor(word)) return {};
    call.arguments.push_back(word);
  }
  return [operation = found->second, call] { operation(call); };
}

#include "game/level_plan.h"

#include <sstream>

std::vector<ProgressRow> Story(const std::string& events) {
  std::vector<ProgressRow> rows;
  std::istringstream words(events);
  for (std::string word; words >> word;) {
    const auto at = word.find('@');
    rows.push_back({word.substr(0, at), at == word.npos ? "" : word.substr(at + 1)});
  }
  return rows;
}

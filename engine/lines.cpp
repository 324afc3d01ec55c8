#include "engine/lines.h"

#include <fstream>

bool ReadLines(const std::string& file, const FaultHandler& on_fault,
               const std::function<std::string(const std::string& line)>& read) {
  std::ifstream in(file);
  if (!in) return false;
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    // Some editors begin a file with this mark.
    if (++number == 1 && line.starts_with("\xEF\xBB\xBF")) line.erase(0, 3);
    line = Trimmed(line);
    if (line.empty() || line.front() == '#') continue;
    const std::string fault = read(line);
    if (!fault.empty() && on_fault) on_fault(file + ":" + std::to_string(number) + ": " + fault);
  }
  return true;
}

std::string Trimmed(std::string_view text) {
  constexpr const char* BLANKS = " \t\r\n";
  const auto begin = text.find_first_not_of(BLANKS);
  if (begin == text.npos) return {};
  return std::string(text.substr(begin, text.find_last_not_of(BLANKS) - begin + 1));
}

std::pair<std::string, std::string> SplitAt(std::string_view text, char separator) {
  const auto at = text.find(separator);
  if (at == text.npos) return {Trimmed(text), {}};
  return {Trimmed(text.substr(0, at)), Trimmed(text.substr(at + 1))};
}

#include "engine/lines.h"

#include <cstdio>
#include <fstream>
#include <sstream>
#include <stdexcept>

bool ReadLines(const std::string& file, const FaultHandler& on_fault,
               const std::function<void(const std::string& line)>& read) {
  std::ifstream in(file);
  if (!in) return false;
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    // Some editors begin a file with this mark.
    if (++number == 1 && line.starts_with("\xEF\xBB\xBF")) line.erase(0, 3);
    line = Trimmed(line);
    if (line.empty() || line.front() == '#') continue;
    const auto report = [&](const std::string& what) {
      if (on_fault) on_fault(file + ":" + std::to_string(number) + ": " + what);
    };
    try {
      read(line);
    } catch (const LineFault& fault) {
      report(fault.what());
    } catch (const std::logic_error&) {
      report("cannot be read: " + line);
    }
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

std::pair<std::string, std::string> ReadEntry(const std::string& line) {
  auto entry = SplitAt(line, '=');
  if (entry.first.empty() || line.find('=') == line.npos) throw std::invalid_argument(line);
  return entry;
}

std::vector<double> ReadNumbers(const std::string& text) {
  std::vector<double> numbers;
  std::string word;
  std::istringstream words(text);
  while (words >> word) {
    std::size_t used = 0;
    numbers.push_back(std::stod(word, &used));
    if (used != word.size()) throw std::invalid_argument(word);
  }
  return numbers;
}

double ReadNumber(const std::string& text) {
  const std::vector<double> numbers = ReadNumbers(text);
  if (numbers.size() != 1) throw std::invalid_argument(text);
  return numbers[0];
}

Vec ReadPoint(const std::string& text) {
  const std::vector<double> n = ReadNumbers(text);
  if (n.size() != 2) throw std::invalid_argument(text);
  return {n[0], n[1]};
}

bool ReadFlag(const std::string& text) {
  if (text == "on" || text == "true" || text == "1") return true;
  if (text == "off" || text == "false" || text == "0") return false;
  throw std::invalid_argument(text);
}

Colour ReadColour(const std::string& text) {
  unsigned r = 0, g = 0, b = 0;
  char more = 0;
  if (text.size() != 7 || std::sscanf(text.c_str(), "#%2x%2x%2x%c", &r, &g, &b, &more) != 3) {
    throw std::invalid_argument(text);
  }
  return {r / 255.0, g / 255.0, b / 255.0};
}

// Reads the text files that the game's data is written in: a line says one thing, "#" begins a comment line.
#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/geometry.h"

// Hears what is wrong in a file, as "FILE:LINE: what".
using FaultHandler = std::function<void(const std::string& fault)>;

// Thrown by a reader that can say what is wrong with a line.
struct LineFault : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

// Gives every line that says something, without the blanks around it. A line for which `read` throws is
// reported, and the reading goes on. False when the file is not there.
bool ReadLines(const std::string& file, const FaultHandler& on_fault,
               const std::function<void(const std::string& line)>& read);

std::string Trimmed(std::string_view text);
// Both sides of the first separator, without the blanks around them. Without one the second is empty.
std::pair<std::string, std::string> SplitAt(std::string_view text, char separator);
// A line "name = value"; throws std::invalid_argument for any other.
std::pair<std::string, std::string> ReadEntry(const std::string& line);

// Values as the data writes them. All throw std::invalid_argument for anything else.
std::vector<double> ReadNumbers(const std::string& text);  // with blanks between them
double ReadNumber(const std::string& text);
Vec ReadPoint(const std::string& text);
bool ReadFlag(const std::string& text);      // "on" or "off"
Colour ReadColour(const std::string& text);  // "#c99a4a"

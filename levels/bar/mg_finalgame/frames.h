// What the seven frames of Eve's machine show of the man. An option is 1 for what Ida fears of him, 2 for a man who
// tries, 3 for one whom she never thought of.
#pragma once

#include <array>

#include "game/content/steps.h"

namespace frames {

enum Frame { HOUSE = 1, HALL, OFFICE, TELEVISION, STREET, ENDING, CALL };

// The options that were taken in the office, at the television and in the street; 0 until then.
using Choices = std::array<int, 3>;

// Only this frame is there, as it begins.
Step Lay(int frame, const Choices& choices);
// What happens in it before the player can do anything.
Step Opening(int frame, const Choices& choices);

struct Icon {
  Frame frame;
  std::string name;
  bool is_right;
  Step play;  // a wrong one ends as it began
};
std::vector<Icon> Icons();

Step ManAnswers(int option);
Step DoctorAnswers(int option);
Step Watches(int option);
// The words make room for a question.
Step HideLine();

// Gives the object the text str_finalgame_KEY.
Step Write(const std::string& object, const std::string& key);

}  // namespace frames

// What the running level has to choose from. The developers' panel lists it, and so does the one for fingers.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Level;
class Stepping;

struct Choice {
  std::string name;
  Action choose = {};
  bool is_done = false;  // a step of the story
};
using Choices = std::vector<Choice>;

// The rooms, scenes and mini-games of this edition, to be entered.
Choices RoomsToEnter(Level& level);
// In the order of the story. The chosen one becomes the last step that is done.
Choices StepsToReach(Level& level, Stepping& stepping);

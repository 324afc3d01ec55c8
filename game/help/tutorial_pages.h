// What the tutorial shows, and where.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"

struct TutorialArrow {
  std::string target;
  Vec side;  // where the arrow stands, seen from the target: {0, -1} above it, {-1, 0} on its left
};

struct TutorialPage {
  int number;  // text str_tutorial_page_4
  Vec at;      // the middle of the page's upper edge
  std::vector<TutorialArrow> arrows = {};
  bool noskip = false;  // important: also for a player who wants to be told little
};

// Null for a number that there is no page for.
const TutorialPage* FindTutorialPage(int number);

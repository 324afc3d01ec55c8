// What the tutorial shows, and where.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"

struct TutorialArrow {
  std::string target;
  Vec at;  // the arrow's middle, seen from the target's: it points there, and moves 20 nearer and back
};

struct TutorialPage {
  int number;  // text str_tutorial_page_4
  Vec at;      // the middle of the page's upper edge; the screen's edges may move it aside
  std::vector<TutorialArrow> arrows = {};
  bool noskip = false;  // important: also for a player who wants to be told little
};

// Null for a number that there is no page for.
const TutorialPage* FindTutorialPage(int number);

// What the tutorial shows, and where.
//
// For some pages the story stops: a question, or what has to be known before a choice. All others are tips. They lie
// beside the game, which goes on under them.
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
  bool stops = false;   // the story, until it is answered
  // For one that comes by itself: the page that was seen before, or FIRST.
  int follows = NONE;
  std::string known_by = "";  // the message of the button that it explains

  static constexpr int NONE = -1, FIRST = 0;
};

const std::vector<TutorialPage>& TutorialPages();
// Null for a number that there is no page for.
const TutorialPage* FindTutorialPage(int number);

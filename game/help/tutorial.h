// The pages that explain the game to a new player, each at its moment and only once. The player may ask for
// the most important ones alone, or for none.
#pragma once

#include <deque>
#include <string>

#include "engine/messages.h"
#include "engine/scene/scene.h"

class Level;

class Tutorial {
 public:
  explicit Tutorial(Level& level);

  // Those pages that no story has to ask for; they come with what they explain.
  enum Page { PANEL = 7, SEARCH = 10, PUZZLE = 13, MAP_BUTTON = 15, MAP = 16, KEEPSAKES = 19, TRAITS = 21 };

  // By the number in tutorial_pages.cpp. While another page is on the screen it waits. One that is not
  // wanted, or was seen before, only runs what follows.
  void TutorialShow(int page, Action after = {});
  // Whether it would be shown now.
  bool IsWanted(int page);
  bool TutorialIsShown(int page) const;
  void TutorialSetShown(int page);
  // From the first of a row of pages until the last has faded away.
  bool IsBusy() const { return busy_; }

  // The player's answer: "yes", "no", "skipall", or "empty" for a click beside the page.
  void Tutorial_Click(const std::string& answer);

 private:
  struct Request {
    int page;
    Action after;
  };
  void ShowNext();
  void EndRequest();
  void Continue(int page);
  void KeepInventoryOpen(bool on);
  // The saved answer, and the pages that were seen.
  Value& State();

  Level& level_;
  Subscriptions subscriptions_;
  std::deque<Request> requests_;  // the first belongs to the page on the screen
  int page_ = 0;                  // the one on the screen, until it is answered
  bool busy_ = false;             // until it has faded away, too
  bool opened_inventory_ = false;
};

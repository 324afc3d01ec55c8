// The pages that explain the game to a new player, each at its moment and only once. The player may ask for
// the most important ones alone, or for none.
//
// Where the story stops for a page, it waits for the answer. All others are tips, and no tip stands in the way of the
// game: it waits until the hand rests, takes no press that is not meant for its buttons, and goes with the next one.
// Those that the story asks for come in the moment that follows, or not at all, if the player has gone on by then.
// The rest come one at a time to whoever does nothing for long. Whoever has found it out needs no telling.
#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>

#include "engine/messages.h"
#include "engine/scene/scene.h"

class Level;
struct TutorialPage;

class Tutorial {
 public:
  explicit Tutorial(Level& level);

  // Those that the rest of the game knows.
  enum Page {
    CLOSE_UPS = 4,
    COMPOSITES = 6,
    PANEL = 7,
    SEARCH = 10,
    PUZZLE = 13,
    MAP_BUTTON = 15,
    MAP = 16,
    TRAITS = 21,
    MORPH = 25
  };

  // By the number in tutorial_pages.cpp. While another page is on the screen it waits. What follows runs after the
  // answer, or at once for a tip, and for a page that is not wanted or was seen before.
  void TutorialShow(int page, Action after = {});
  // Whether it would be shown now.
  bool IsWanted(int page);
  bool TutorialIsShown(int page) const;
  void TutorialSetShown(int page);
  // From the first of a row of pages until the last has faded away.
  bool IsBusy() const { return busy_; }

  // The player's answer: "yes", "no", "skipall", "empty" for a click beside the page, or "unread" for one that came
  // before the page could be read. Such a page may come again.
  void Tutorial_Click(const std::string& answer);
  void HearPress();
  // On every frame.
  void LetTimePass(double seconds);

 private:
  struct Waiting {
    int page;
    Action after;
  };
  void ShowNext();
  void EndRequest();
  void Continue(int page);
  void Request(int page, Action after);
  // Whoever has got there needs no telling how.
  void Learn(int page, bool is_there);
  // Whether it is time for the tip.
  bool IsDue(const TutorialPage& page);
  bool IsInSight(const TutorialPage& page) const;
  void KeepInventoryOpen(bool on);
  // The saved answer, and the pages that were seen.
  Value& State();

  Level& level_;
  Subscriptions subscriptions_;
  std::deque<Waiting> requests_;  // the first belongs to the page on the screen
  int page_ = 0;                  // the one on the screen, until it is answered
  bool busy_ = false;             // until it has faded away, too
  bool opened_inventory_ = false;
  std::map<int, std::string> tips_;  // that the story has asked for, and the place that was in front
  bool is_free_ = false;             // the player has the game in hand
  double idle_ = 0, rested_ = 0;  // seconds in which he has pressed nothing, and in which the hand has rested
  Vec hand_;
  std::set<int> learnt_;
};

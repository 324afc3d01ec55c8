// A search, in a hidden-object scene or in a close-up: what is looked for, and what has to be done to get at it.
//
//   Seek in "attic": event win_attic, whose entry keeps the list `found` and, by name, what was handled or is open
//   Task{"moth"}: object spr_attic_moth, which may have a spr_attic_moth_shadow; text tsk_attic_moth
//   Task{"candle", 3}: objects spr_attic_candle1 to spr_attic_candle3
//
// Tasks, handlings and lids can lie `behind` each other, by name. What takes input, which lines of the list are
// marked and what the hint shows follows from that. The row alone keeps count, and ends the search.
#pragma once

#include "game/content/rows.h"

using Names = std::vector<std::string>;

// A line of the list.
struct Task {
  std::string name;
  int count = 1;
  // NONE: nothing is clicked. It is found once all that it lies behind is done.
  std::string object = {};
  Names behind = {};
  Condition needs = {};
  Condition listed = {};  // it has a line, and can be found, only then
  Names hint = {};        // in place of its object
  Steps lasting = {};
  Steps before = {};  // from the click until it counts, with the input locked
  // Beside the game, in place of the glitter. What was found is gone at the end.
  Steps play = {};
  bool is_pair =
      false;  // the halves OBJECT_1 and OBJECT_2, which are clicked one after the other; see Halves
  bool by_itself =
      false;  // found as soon as all that it lies behind is done: a badge in a note that is opened
};

// What is seen when the player puts pairs together.
struct Halves {
  std::string sound = {};  // of a click on a half, unless it joins or is refused
  // A half was chosen, or is no longer.
  std::function<Steps(const std::string& half, bool chosen)> choose = {};
  // Two that do not belong together; without it the second is the new choice.
  std::function<Steps(const std::string& one, const std::string& other)> refuse = {};
  // Two that do, before they glitter; in place of choosing the second.
  std::function<Steps(const std::string& one, const std::string& other)> join = {};
  Names odd = {};  // can be chosen, too, but have no other half
  std::string cursor = {};
};

// Something that is done once: a pot is clicked, a key is dragged onto its lock and is gone afterwards. Without an
// object it plays by itself, as the next stage of a scene does.
struct Handling {
  std::string name;
  std::string object = {};
  std::string onto = {};
  Names behind = {};
  Condition needs = {};
  Steps play = {};
  Steps lasting = {};
  Steps after = {};
  Steps wrong = {};          // for a click on `onto`
  bool remarks_miss = true;  // a drop beside it is a wrong use
  bool silent = false;       // it is not heard to be picked up
  bool hidden = false;  // what is clicked has to be found: no cursor gives it away, and it goes like a find
  double pause = 0;     // seconds that the player has to himself once all that it lies behind is done
};

// What opens and shuts again: a bag, a book. Its lists play at the click, and are applied to show how it stands. It is shut
// when the player comes back.
struct Lid {
  std::string name;
  std::string object;  // opens it
  Names shut_by;
  Names behind = {};
  Condition needs = {};
  Steps opens = {};
  Steps shuts = {};
  // A close view: while it is open, only what lies behind it can be done. It shuts when the search rests.
  bool covers = false;
  bool stays = false;  // it stands as it was left, until the next start of the level
};

// How the list looks, for a search that has not just a few words.
struct List {
  // In place of the words it shows obj_attic_taskpanel; in a close-up that stays where it is. In it
  // spr_attic_taskpanel_moth goes when it is found, and spr_attic_taskpanel_block_moth shows while it is marked.
  bool pictures = false;
  bool fades_in = false;  // such a list comes when its close-up stands, and nothing is found before it
  Condition words_while = Never();  // a scene's first stage has words all the same
  // Only the first so many that are left are listed. What was found shrinks away, and then the others move up into the
  // places of the first ones, with the input locked.
  int at_once = 0;
  double shrinks = 0.2, moves_up = 0.6;  // seconds
  bool picks_on = false;                 // while it shrinks, the next can be picked already
  std::string counter = {};  // in place of the list: the text object that says how many tasks are left
  std::string title = {};    // of a scene's list: a text
};

struct Seek {
  // What the hint shows while no task can be got further: the first that holds and that a click would reach.
  struct Clue {
    std::string object;
    Condition when = {};
  };

  Condition needs = {};
  std::vector<Task> tasks;
  std::vector<Handling> handlings = {};
  std::vector<Lid> lids = {};
  bool marks_covered = true;  // the lines of what an open close view covers
  Condition rests = {};       // the list stays, but nothing can be done: a scare
  std::vector<Clue> clues = {};

  List list = {};
  // In a close-up, too, a find glitters as long as in a scene, and counts before that.
  bool glitters_on = false;
  std::string sound = "aud_hide_sfx";  // of a find that glitters
  Halves halves = {};

  // The item that the card hands over, with the picture spr_attic_win; `play` comes before the card, and `after` when it
  // has closed. Without an item there is no card: `play` is the ending, and rows that need the event go on from there.
  std::string reward = {};
  double ends_after = 0;  // seconds from the last find, which need not have stopped glittering then
  double pause = 0;       // as for a handling, after the last find; only for a scene without a reward
  Steps play = {};
  Steps lasting = {};
  Steps after = {};

  void Install(Place& place) const;
};

// For a scene in whose picture the riddles lie: neither the list nor the bar is seen.
Row NoList();

// The cursor over an object of a search, in every game mode.
struct FirmCursor {
  std::string object, cursor;

  void Install(Place& place) const;
};

// For other rows and for `needs`, by the name of the place, "attic". The first three hold as well once it is won.
Condition Found(const std::string& search, const std::string& task, int count = 1);
Condition FoundAtLeast(const std::string& search, int objects);
Condition Handled(const std::string& search, const std::string& handling);
Condition IsOpen(const std::string& search, const std::string& lid);
// By the finds alone, however the search has ended.
bool IsFound(Level& level, const std::string& search, const std::string& task);

// A conversation as it is written, in "dlg_NAME.txt" beside the scene data of its room:
//
//   woman = The old woman              how a speaker is called; without it the word itself, with a capital
//   woman: You are late.               a page: who speaks, and what is said
//   woman: Did you come for the girl?
//     ? I did. (kind +1) -> girl       an answer, the traits that it moves, and where it leads
//     ? For the key. -> key
//   [girl]                             a place that can be led to
//   woman: Then you will need this.
//     do give_lantern                  the room plays this meanwhile: an action of its own, for which a click has to
//                                      wait, or an animation
//     -> end                           what follows, when it is not the next page
//   [key]
//   woman: It is not mine to give.
//
// A page without words ("ghost:") is a silence, and shows three dots. "nod" and "shake" (the head) are acts that
// every portrait knows; "nod gift" also puts on the face "gift". What else a page may have, each on a line of its own
// below it:
//
//   face NAME             the portrait SPEAKER-NAME, for this page
//   face NAME at first    the same, but only until the answers come
//   until NAME            the room plays this, and at its end the conversation goes on by itself
//   until NAME or click   the same, but a click need not wait for it
//   leave NAME            the room plays this at the click that takes the conversation on
//   task NAME             a small task takes the place of the words; once it is solved, a click goes on
//   voice NAME            the voice, when it is not called after the number of the page
//   skip never            no skip button here, and no skip passes over it; above the first page: for all pages
//   skip NUMBER           the skip button also gives this answer to the question on the next page
//   if TESTS -> PLACE     what follows when all tests hold; the first such line wins. Above the first page:
//                         where to begin. A test is "2" (the last answer given), "get_key" (an event is done) or
//                         "choice_2_1=2" (the answer saved with an event), and may have "not" before it.
//
// And a page with answers, of which there are four at most:
//
//   ? [kite] The kite. (kind +1) {fly} -> kite     with a picture beside the file, and an act at the press;
//                                                  each part may be left out
//   wait SECONDS          until the answers come up by themselves. "wait 6 or click": a click brings them sooner;
//                         "wait click": only a click does
//   open NAME             the room plays this when they have come up
//   tutorial PAGE         and this page explains them
//   default NUMBER        the answer that the skip button gives here; without it there is none at a question
//   in silence            neither the question nor the click on an answer is heard
//   again PLACE           the answers of that page that were not taken yet; with none left the page just goes on
//
// An answer that leads back to its own page only goes from the list; the others can be taken at once.
//
// A page holds about 130 letters, an answer about 70; more are set smaller. The skip button leads to the next
// question, or to the end, and plays no act on the way: what must happen belongs after the conversation. Traits
// move as each answer is given, and only once, however often a conversation is broken off and begun again.
//
// A speaker's portrait is the picture of that name ("woman.svg", 320x400, see look/people.md) in the room's folder
// or in the chapter's; a speaker without one is only heard. "narrator =" gives a speaker no name either. For more
// than portraits, the scene data has an object "dlg_ROOM_NAME", which is shown behind the words, and in it the
// animations that the acts name ("do ANIMATION [SEQUENCE]") and a task's "obj_ROOM_NAME_mmg". The words cover what
// lies below y 570, the answers what lies right of x 370.
//
// For walkthroughs: "press 512 640" turns a page, "spr_int_dialog_character_choise_N" is the Nth answer on offer.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/lines.h"
#include "game/player/traits.h"

constexpr std::size_t MOST_ANSWERS = 4;  // there is no room for more

struct Answer {
  std::string text, picture, act;
  TraitChanges traits;
  int next = 0;
};

// A way on that is taken when all its tests hold.
struct Branch {
  struct Test {
    std::string event;  // none: the last answer of this conversation
    int answer = 0;     // none: whether the event is done
    bool holds = true;  // false after "not"
  };
  std::vector<Test> tests;
  int next = 0;
};

struct Page {
  std::string speaker, text, voice, face;
  bool face_stays = true;
  std::vector<Answer> answers;
  std::optional<int> again;
  bool never_skips = false;
  std::optional<double> wait = 2;  // none: until a click
  bool click_brings_answers = false, in_silence = false;
  std::string open_act;
  int tutorial = 0, default_answer = 0;
  std::vector<Branch> branches;
  int next = 0;  // one beyond the last page ends the conversation
  // What the room plays, if anything: beside the page, as what it waits for, or as a task for the player.
  enum class Act { BESIDE, UNTIL, UNTIL_CLICK, TASK } act = Act::BESIDE;
  std::string act_name, leave_act;
};

struct Talk {
  std::map<std::string, std::string> names;  // of the speakers
  std::vector<Page> pages;
  std::map<std::string, int> places = {};  // where the pages begin that can be led to
  std::vector<Branch> beginnings = {};
  bool never_skips = false;
};

// Without a page when there is no such file. Mistakes are reported, and the rest is read.
Talk ReadTalk(const std::string& file, const FaultHandler& on_fault);

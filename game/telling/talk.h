// A conversation as it is written, in "dlg_NAME.txt" beside the scene data of its room:
//
//   woman = The old woman              how a speaker is called; without it the word itself, with a capital
//   woman: You are late.               a page: who speaks, and what is said
//   woman: Did you come for the girl?
//     ? I did. (kind +1) -> girl       an answer, the traits that it moves, and where it leads
//     ? For the key. -> key
//   [girl]                             a place that can be led to
//   woman: Then you will need this.
//     do give_lantern                  the room plays this meanwhile: an action of its own, or an animation
//     -> end                           what follows, when it is not the next page
//   [key]
//   woman: It is not mine to give.
//
// What else a page may have, each on a line of its own below it:
//
//   until NAME     the room plays this, and at its end the conversation goes on by itself
//   task NAME      a small task takes the place of the words; once it is solved, a click goes on
//   again PLACE    the answers of that page that were not taken yet; with none left the page just goes on
//   wait SECONDS   until the answers come up by themselves
//   skip PLACE     where the skip button leads, when it is neither the next question nor the end
//   voice NAME     the voice, when it is not called after the number of the page
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/lines.h"

constexpr std::size_t MOST_ANSWERS = 3;  // there is no room for more

struct Answer {
  std::string text;
  std::map<std::string, int> traits;
  int next = 0;
};

struct Page {
  std::string speaker, text, voice;
  std::vector<Answer> answers;
  std::optional<int> again, skip;
  double wait = 2;
  int next = 0;  // one beyond the last page ends the conversation
  // What the room plays, if anything: beside the page, as all that it waits for, or as a task for the player.
  enum class Act { BESIDE, UNTIL, TASK } act = Act::BESIDE;
  std::string act_name;
};

struct Talk {
  std::map<std::string, std::string> names;  // of the speakers
  std::vector<Page> pages;
  std::map<std::string, int> places = {};  // where the pages begin that can be led to
};

// Without a page when there is no such file. Mistakes are reported, and the rest is read.
Talk ReadTalk(const std::string& file, const FaultHandler& on_fault);

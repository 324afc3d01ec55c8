// A choice that does not wait: two or three answers over the room, and a fuse that burns down. Meanwhile the player
// can do nothing else; the fuse rests under the options and the pause.
//
//   level.timed_choice.Ask({.event = "choice_1_1",
//                           .options = {{.traits = {{"brave", -1}}}, {.traits = {{"brave", 2}}}, {}},
//                           .default_answer = 3},
//                          [](int answer) { ... });
//
// Its words stand in the room's texts.txt: a question of one line, about 40 letters, and answers of as many.
//
//   str_choice_1_1 = They have seen you!
//   str_choice_1_1_1 = Stand still
//   str_choice_1_1_2 = Run to the house
//   str_choice_1_1_3 = Step back
//
// The panel covers the room below y 490: what is at stake should be seen above that. For hints and walkthroughs,
// answer N is the object "obj_int_timed_choice_N", whichever others are offered.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/player/traits.h"

class ChoicePanel;
class Level;

struct TimedChoice {
  struct Option {
    std::string text = {};     // its key, if not "str_EVENT_N"
    std::string picture = {};  // a name beside the room's scene data, or a path that begins with "assets/"
    TraitChanges traits = {};
    bool offered = true;
  };

  std::string event;  // keeps the answer (see answers.h); it is not set done
  std::vector<Option> options;
  double seconds = 12;
  int default_answer = 1;     // when the time runs out; answers count from 1
  std::string question = {};  // its key, if not "str_EVENT"; without such a text a general one
  bool free = false;          // otherwise the answer asks for energy, as "clk_EVENT_clk"
  bool slow = false;          // its panel takes its time to come and go
  bool anew = false;          // whoever left before the outcome was shown to its end may choose again
  int tutorial = 0;           // a page that explains it before the fuse is lit

  std::string TextOf(int answer) const;
};

class TimedChoices {
 public:
  explicit TimedChoices(Level& level) : level_(level) {}

  // `end` runs once, as soon as there is an answer. The answer and its trait changes are saved together, so a choice
  // that has its answer from an earlier run goes straight on with it. In a replay it is asked anew, and no trait
  // moves. The input must not be locked meanwhile.
  void Ask(TimedChoice choice, std::function<void(int answer)> end);
  bool IsOpen() const { return choice_.has_value(); }
  // As the player's press does. Refused energy leaves the choice open.
  void Answer(int answer);

 private:
  void Light();
  void Burn(double seconds);
  ChoicePanel* panel() const;

  Level& level_;
  std::optional<TimedChoice> choice_;
  std::function<void(int answer)> end_;
  double left_ = 0;       // seconds
  bool listens_ = false;  // from when the fuse is lit until the answer
};

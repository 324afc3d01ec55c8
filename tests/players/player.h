// Plays a level with nothing but the driver's commands. The hint records tell what can be done and where, and the
// modules' moves.txt how puzzles and talks go. As it stands it takes the steps in the order of the level's list; other
// players derive from it and choose otherwise.
#pragma once

#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "tests/players/moves.h"

class Driver;
class Level;
struct HintRecord;

class Player {
 public:
  // Says where the player is, and what is in the way.
  struct Stuck : std::runtime_error {
    using std::runtime_error::runtime_error;
  };

  enum class Style {
    BY_THE_BOOK,  // every move has to work as it is written, and nothing is skipped
    SOMEHOW,      // for one who comes back to a puzzle half done, or has answered otherwise
  };
  // The driver has been started in the level, or will be.
  Player(Driver& driver, std::string level, Style style);
  virtual ~Player() = default;

  // Both throw Stuck.
  void PlayToTheEnd();
  void PlayAStep();
  // The level has led on to another one. The frame story is only over when it has led to the menu.
  bool HasEnded();

 protected:
  // Puts a puzzle back to its start.
  static inline const std::string RESET = "obj_int_button_reset_impl";

  // One command, and `settle`. Gives the driver's answer.
  virtual std::string Run(const std::string& command);
  // Of the steps that are possible, which come in the order of the level's list.
  virtual std::string Choose(const std::vector<std::string>& steps) { return steps.front(); }
  // The command for a question that no moves answer; the numbers are those that `answer` takes.
  virtual std::string Reply(const std::vector<int>& answers);
  // The player sets about an event.
  virtual void Begin(const std::string& /*event*/) {}
  // The frame story has led into a chapter. This brings the player back from it.
  virtual void PassChapter();

  // Gets through all that waits: pages, cards, questions, a chapter that the frame story has led into. False when the
  // level has ended.
  bool Attend();
  // Goes to its place and does it.
  void Take(const std::string& event);
  // One way, by a gate, the map or a close button.
  void GoTowards(const std::string& place);
  // From one to before another, or to the last. Asked once for each time that the event is set about.
  virtual void PlayMoves(const std::string& event, std::size_t first = 0, std::size_t end = -1);
  // For as long as the list of a scene or a close-up points at something. False when it does not from the start.
  virtual bool Search();
  // One find, or what leads to it.
  bool SearchOn();
  // Empty for a step that can be taken now.
  std::string ObstacleTo(const std::string& event);
  bool HasMoves(const std::string& event) const { return moves_.contains(event); }
  std::size_t CountMoves(const std::string& event) const { return moves_.at(event).commands.size(); }
  bool CanCarry(const std::string& object);
  // Drags the first onto the second if it can be dragged; otherwise clicks it.
  std::string CommandFor(const std::vector<std::string>& objects);
  void Do(const std::string& command);
  [[noreturn]] void GiveUp(const std::string& why);

  Level& level();
  bool IsDone(const std::string& event);
  int CountDone();

  Driver& driver;
  const std::string level_name;
  std::size_t map_from = 2;  // so many rooms away
  bool collects = true, closes_notes = true;
  std::map<std::string, int> tries;  // of each step, and of waiting, since the story last got on

 private:
  bool IsInLevel();
  bool IsOver(const std::string& event) { return !IsInLevel() || IsDone(event); }
  std::string PlaceOfStep(const std::string& event);
  std::string CollectibleOf(const std::string& event);
  std::string WhatIsLeft();
  void Collect();

  void Perform(const std::string& event);
  void PerformSomehow(const std::string& event);
  bool FollowHints(const std::string& event);
  void TurnUntilOpen(const std::string& event);
  bool PerformByHint(const std::string& event);
  void Skip();

  bool IsCovered();
  bool IsAsked();
  void Respond();
  std::string EventThatAsks();
  std::vector<int> NumbersOnOffer();

  const Style style_;
  const std::map<std::string, Moves> moves_;
  std::set<std::string> played_;  // by their moves
  int done_ = 0, replies_ = 0;
};

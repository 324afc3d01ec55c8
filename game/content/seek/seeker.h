// A Seek row in play. It alone counts what is found, and ends the search; the list on the screen only shows it.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/content/seek.h"
#include "game/play/search.h"

class TaskLines;

class Seeker : public Actor {
 public:
  static constexpr double GLITTER_SECONDS = 1.666;

  Seeker(Place& place, const Seek& seek);

 private:
  // --- What lies behind what, and what the player does about it (seeker.cpp)

  // A task, a handling or a lid.
  struct Link {
    Names behind;
    Condition done;
    Condition free;      // nothing lies in its way
    Condition possible;  // the player can do it now
    std::vector<HintStep> hint;
  };
  const Link& AddLink(const std::string& name, const Names& behind, const Condition& done,
                      const Condition& needs, const std::vector<Names>& hint);
  bool IsUnlocked(const std::string& name) const;
  bool IsFree(const std::string& name) const;
  void CheckLinks() const;
  void CheckList() const;

  void Add(const Task& task);
  void Add(const Handling& handling);
  void Add(const Lid& lid);
  Condition IsPauseOver(double seconds, const Condition& begins);
  void LetFind(const Handling& handling, const Condition& possible, const Action& perform);
  void LetDrag(const Handling& handling, const Condition& possible, const Action& perform);
  void SetFlag(const std::string& flag, bool on);
  void ApplyWhen(const Condition& condition, const Steps& steps);

  // --- Finds, and the end (finds.cpp)

  // What goes with each of its finds: an object, or the two halves of a pair.
  std::vector<Names> FindsOf(const Task& task) const;
  void Find(const Task& task, const Names& objects);
  void FindAll();
  void HoldWhileListMoves(const Task& found);
  void Choose(const std::string& half, const Task* task);
  void Celebrate(const Task& task, const Names& objects);
  void EndCelebration();
  void TakeOut(const Names& objects);
  bool IsAllFound() const;
  void AddEnding();
  void Win();
  void ShowCard();
  void HandOver();

  void PreOpen() override;
  void Open() override { open_ = true; }
  void PreClose() override;

  // --- The list, and the hint (list.cpp)

  void Refresh() override;
  TaskLines* List() const;
  void Begin();
  void Rest();
  bool ShowsPictures() const { return seek_.list.pictures && !seek_.list.words_while(level); }
  bool IsListed(const Task& task) const;
  bool IsMarked(const Task& task) const;
  std::vector<HoTask> Lines() const;
  std::vector<HintStep> NextSteps(const std::string& name) const;
  bool IsPairBegun() const;
  std::vector<HintStep> OtherHalf(const Link& link) const;
  std::vector<HintStep> WaysOut() const;
  HintStep StepOf(const Names& objects) const { return {objects, place.outer ? place.name : ""}; }
  void DrawPictures();
  void DrawCounter();

  const Seek& seek_;
  const std::string name_, event_;
  const bool is_scene_;
  const Condition begun_, rests_;
  std::map<std::string, Link> links_;

  std::string chosen_;                // a half that waits for the other one; not saved
  Names hinted_;                      // what the hint of a room shows, where the search has no list
  std::set<std::string> glittering_;  // found just now, and still in sight
  int celebrations_ = 0, visit_ = 0;  // one that goes on after the player has left counts no more

  bool turns_ = false;  // a lid, before the player's eyes
  bool open_ = false, goes_on_ = false, pictured_ = false;
  std::vector<Vec> slots_;                      // of the pictures
  std::map<std::string, std::size_t> slot_of_;  // where each lies, or is on its way to
};

// The finds whose field, "task" or "object", is that; without a field, all.
int CountFinds(Level& level, const std::string& search, const std::string& field = "",
               const std::string& value = "");

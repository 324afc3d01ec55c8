// What is still to find in a hidden-object scene, or in a small search inside a zone, and what a hint may
// point at.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/value.h"

class Level;

// What gets a task further: one object to click, or two that belong together, such as a key and its lock.
struct HintStep {
  std::vector<std::string> objects;
  std::string zone = {};  // the zone in which they lie, "zz_chest"; empty for the scene itself
};

struct HoTask {
  std::string name;                 // "moth": text tsk_attic_moth
  int count = 1;                    // of the objects to find
  bool marked = false;              // in another colour: something has to be done first
  std::vector<HintStep> hint = {};  // in the order in which they are to be done
};

struct HintTarget {
  std::string object;
  Vec at;  // on the field
};

class Search {
 public:
  // `place` is the scene or the zone, "ho_attic" or "zz_fountain". What its saved entry tells to be found or
  // revealed already is taken off.
  Search(std::string place, std::vector<HoTask> tasks, const Value& entry);

  const std::string place;
  // With the counts still to find.
  const std::vector<HoTask>& tasks() const { return tasks_; }
  std::string TextKey(const HoTask& task) const;
  int Left() const;

  // Counts a find; false when nothing more is looked for under that name.
  bool Find(const std::string& task);
  void Mark(const std::string& task, bool marked);

  // The objects of one step that can be done now, of any unfinished task; when there is none in an open zone,
  // the button that closes it.
  std::vector<HintTarget> GetHoHint(Level& level) const;

 private:
  HoTask* FindTask(const std::string& task);

  std::vector<HoTask> tasks_;
};

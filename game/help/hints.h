// Finds the next step of the story that the player can do, and shows it: a glow on what to click, on the way
// there, or the card of the room in which it lies.
//
// The steps are looked through in the order of the story; one close to the player wins over one farther away.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/messages.h"
#include "game/help/hint_record.h"

class Level;
struct ProgressRow;

class Hints {
 public:
  explicit Hints(Level& level);

  // Written by the modules at their Init; puzzles change their records while they run.
  void Add(const std::string& event, const HintRecord& record) { records_[event] = record; }
  // Null for a step without a hint.
  HintRecord* Find(const std::string& event) {
    const auto found = records_.find(event);
    return found == records_.end() ? nullptr : &found->second;
  }

  struct Pointer {
    std::vector<std::string> objects;  // one to click, or an item and the place that it is for
    std::string room = {};             // or the room to go to
    bool is_step = false;              // the step itself, not only the way there: only this uses the hint up
    bool in_panel =
        false;  // any other leads out of an open panel, also to what plays by itself once that is gone
  };
  // What the hint would show now, outside the search of a scene. Nothing when all is done.
  Pointer GetHint() const;

  // Removes the newest glow. Others go out by themselves: an item stays marked on the way to where it is used.
  void DeleteHintFx();

 private:
  void ButtonHint_Click(bool ready);
  void CountUse(const std::string& room);
  // In a scene, or in a small search inside a zone, the list of what is looked for knows best.
  bool ShowSearchHint(const std::string& room);
  // Both tell whether there is anything new to see.
  bool Show(const Pointer& pointer);
  bool ShowRoom(const std::string& room);
  // False when it is marked already.
  bool Mark(const std::string& object);

  const HintRecord* FindStep() const;
  int DistanceTo(const HintRecord& step) const;
  std::string WayTo(const std::string& gate) const;

  Level& level_;
  Subscriptions subscriptions_;
  std::map<std::string, HintRecord> records_;
  std::string newest_glow_;
  bool card_open_ = false;  // that of another room
};

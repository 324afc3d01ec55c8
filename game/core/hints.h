// Finds the next step of the story that the player can do, and shows it.
#pragma once

#include <map>
#include <string>

#include "game/core/hint_record.h"

class Level;

class Hints {
 public:
  explicit Hints(Level& level) : level_(level) {}

  // Written by the modules at their Init; puzzles change their records while they run.
  void Add(const std::string& event, const HintRecord& record) { records_[event] = record; }
  // Null for a step without a hint.
  HintRecord* Find(const std::string& event) {
    const auto found = records_.find(event);
    return found == records_.end() ? nullptr : &found->second;
  }

 private:
  Level& level_;
  std::map<std::string, HintRecord> records_;
};

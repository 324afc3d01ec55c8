// The personality of the player's character: numbers from 0 to 10 that conversations and timed choices move
// and the ends of the chapters read. Every story chapter has traits of its own.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/value.h"

class Level;

using TraitChanges = std::vector<std::pair<std::string, int>>;

class Traits {
 public:
  explicit Traits(Level& level) : level_(level) {}

  // {{"brave", -3}, {"monsters", 2}}; a trait that this chapter lacks is left out. Returns how far they
  // have really moved.
  TraitChanges ChoiceSet(const TraitChanges& changes);
  // The start values of the story chapter that is played; nothing changes elsewhere.
  void ChoiceReset();
  // A chapter is entered again, perhaps after another one was played: its traits are as they were left.
  void Resume();
  // By name, in the order of the character sheet's bonds.
  const Value& Values() { return Set(); }

 private:
  Value& Set();
  // Those of the chapters that are not played now, by their names.
  Value& Left();
  void Leave();
  std::string Chapter();

  Level& level_;
};

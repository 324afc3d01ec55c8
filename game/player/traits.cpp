/*
 * Keeps one set of traits in play and a copy for each chapter that was left. Which chapter a set
 * belongs to is read from its own traits, while the saved chapter says which one is wanted.
 * ChoiceReset stores the old set before it writes start values, and Resume then puts a stored copy
 * over them.
 */
#include "game/player/traits.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/player/progress.h"

namespace {

constexpr int MOST = 10;

// By the chapter that the main story has reached.
const Value START_VALUES = {
    {"level1",
     {{"brave", 8},
      {"intelligent", 7},
      {"resilient", 3},
      {"kind", 5},
      {"honest", 5},
      {"curious", 6},
      {"girl_in_white", 5},
      {"monsters", 0}}},
    {"level2",
     {{"brave", 6},
      {"intelligent", 8},
      {"resilient", 5},
      {"kind", 7},
      {"honest", 8},
      {"curious", 4},
      {"olivia", 8},
      {"jacob", 8},
      {"noah", 9},
      {"evil_entry", 0}}},
    {"level3",
     {{"brave", 2},
      {"intelligent", 7},
      {"resilient", 4},
      {"kind", 9},
      {"honest", 5},
      {"curious", 6},
      {"himself", 3},
      {"lu", 7},
      {"zud", 3}}},
};

// Empty for none. The last bond of each is one that the others lack.
std::string ChapterWith(const Value& traits) {
  for (const auto& [chapter, values] : START_VALUES.items()) {
    // Relies on the fields keeping the order in which they are written above: a set with
    // "evil_entry" is that of level2.
    if (traits.contains(std::prev(values.end()).key())) return chapter;
  }
  return "";
}

}  // namespace

// The traits outlive the chapters: they lie with the frame story, which reads them in the end.
Value& Traits::Set() { return level_.progress.Record("bar")["choice_set"]["set"]; }

Value& Traits::Left() { return level_.progress.Record("bar")["choice_set"]["left"]; }

std::string Traits::Chapter() { return Read(level_.progress.Common("std"), "chapter", ""); }

void Traits::Leave() {
  // The saved chapter would not do here: at the start of a level it already names the new one,
  // while the set is still the old.
  const std::string chapter = ChapterWith(Set());
  if (!chapter.empty()) Left()[chapter] = Set();
}

void Traits::ChoiceReset() {
  const std::string chapter = Chapter();
  if (!START_VALUES.contains(chapter)) return;
  Leave();
  Set() = START_VALUES[chapter];
}

void Traits::Resume() {
  const std::string chapter = Chapter();
  if (ChapterWith(Set()) == chapter) return;
  // A copy, since ChoiceReset writes to the same store. It is null for a chapter that was never
  // left, and the start values then stand.
  const Value left = Left()[chapter];
  ChoiceReset();
  if (left.is_object()) Set() = left;
}

TraitChanges Traits::ChoiceSet(const TraitChanges& changes) {
  TraitChanges moved;
  if (level_.progress.IsReplay()) return moved;
  if (!Set().is_object()) ChoiceReset();
  for (const auto& [trait, change] : changes) {
    const auto value = Set().find(trait);
    if (value == Set().end()) continue;
    const int before = value->get<int>(), now = std::clamp(before + change, 0, MOST);
    *value = now;
    // With 8 and a change of 3 the trait stops at 10, and 2 is reported. One already at its limit
    // is reported with 0.
    moved.emplace_back(trait, now - before);
    level_.engine.Trace("ChoiceSet " + trait + " " + std::to_string(change));
  }
  return moved;
}

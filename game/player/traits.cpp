#include "game/player/traits.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/replay.h"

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

}  // namespace

// The traits outlive the chapters: they lie with the frame story, which reads them in the end.
Value& Traits::Set() { return level_.kx_global["progress"]["bar"]["choice_set"]["set"]; }

void Traits::ChoiceReset() {
  const std::string chapter = Read(level_.kx_global["progress"]["std"]["common"], "chapter", "");
  if (START_VALUES.contains(chapter)) Set() = START_VALUES[chapter];
}

TraitChanges Traits::ChoiceSet(const TraitChanges& changes) {
  TraitChanges moved;
  if (!ReplayedModule(level_).empty()) return moved;
  if (!Set().is_object()) ChoiceReset();
  for (const auto& [trait, change] : changes) {
    const auto value = Set().find(trait);
    if (value == Set().end()) continue;
    const int before = value->get<int>(), now = std::clamp(before + change, 0, MOST);
    *value = now;
    moved.emplace_back(trait, now - before);
    level_.engine.Trace("ChoiceSet " + trait + " " + std::to_string(change));
  }
  return moved;
}

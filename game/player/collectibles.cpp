/*
 * Tells the kind and number of a collectible from the name of its event, and keeps in kx_global
 * what was taken. Pieces have a "done" flag each and a common count; the other two kinds are lists
 * of numbers, whose length is the count. Add asks IsTaken first, so that a thing raises its
 * achievement counter only once.
 */
#include "game/player/collectibles.h"

#include <algorithm>
#include <utility>

#include "game/game.h"
#include "game/level.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"

namespace {

using enum Collectible::Kind;
// The pieces have to stay first, since AddRecords takes their beginning from EVENTS[0].
const std::pair<Collectible::Kind, std::string> EVENTS[] = {
    {PIECE, "get_collect2_obj_"}, {ITEM, "get_collect_item_"}, {MORPH, "get_collect_morph_item_"}};

// Not for PIECE, which would get the record of the morphing items.
const char* RecordOf(Collectible::Kind kind) { return kind == ITEM ? "collect" : "morph"; }

}  // namespace

std::optional<Collectible> Collectible::Of(const std::string& event) {
  for (const auto& [kind, beginning] : EVENTS) {
    if (event.starts_with(beginning)) return Collectible{kind, event, event.substr(beginning.size())};
  }
  return {};
}

void Collectibles::AddRecords(Value& state) {
  Value& pieces = state["collectibles2"] = {{"count", 0}};
  for (int i = 1; i <= PIECES; ++i) pieces[EVENTS[0].second + std::to_string(i)] = {{"done", false}};
  state["collect"] = {{"objects_name", Value::array()}};
  state["morph"] = {{"objects_count", 0}, {"objects_name", Value::array()}};
}

bool Collectibles::IsTaken(const std::string& event) const {
  const auto thing = Collectible::Of(event);
  if (!thing) return false;
  // Where there are no bonus rooms everything passes for taken, and so Add leaves the records and
  // counters alone.
  if (!level_.game.HasBonusRooms()) return true;
  if (thing->kind == PIECE) return Read(level_.kx_global["collectibles2"][event], "done", false);
  const Value& taken = level_.kx_global[RecordOf(thing->kind)]["objects_name"];
  return std::ranges::find(taken, Value(thing->number)) != taken.end();
}

void Collectibles::Add(const Collectible& thing) {
  if (IsTaken(thing.event)) return;
  if (thing.kind == PIECE) {
    Value& pieces = level_.kx_global["collectibles2"];
    pieces[thing.event]["done"] = true;
    pieces["count"] = Count(PIECE) + 1;
    level_.achievements.Count("get_collect2");
  } else {
    Value& record = level_.kx_global[RecordOf(thing.kind)];
    record["objects_name"].push_back(thing.number);
    // Count gives the length of the list, so this has to follow the push_back.
    if (thing.kind == MORPH) record["objects_count"] = Count(MORPH);
    level_.achievements.Count(thing.kind == ITEM ? "get_collect" : "get_morph_collect");
  }
}

int Collectibles::Count(Collectible::Kind kind) const {
  if (kind == PIECE) return level_.kx_global["collectibles2"]["count"];
  return int(level_.kx_global[RecordOf(kind)]["objects_name"].size());
}

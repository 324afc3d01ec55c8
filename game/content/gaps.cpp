#include "game/content/gaps.h"

#include <algorithm>

#include "game/level.h"

Gaps::Gaps(Place& place, const Setting& setting, std::vector<Thing> things, const Manner& manner)
    : Puzzle(place, setting), things_(std::move(things)) {
  for (const Thing& thing : things_) {
    const auto settle = [this, &thing](const std::string&) {
      Value next = State();
      next.push_back(thing.name);
      MakeMove(next, Settle(thing));
    };
    Insertable({.thing = thing.object,
                .gaps = {thing.gap},
                .fits = settle,
                .taken = manner.taken,
                .let_go = manner.let_go,
                .remarks_miss = manner.remarks_miss,
                .back = [this, &thing] { level.stage.Play(ComeBack(thing)); }},
               [this, &thing] { return !IsPlaced(thing) && IsOffered(thing); });
  }
}

Value Gaps::Solution() const {
  Value all = Value::array();
  for (const Thing& thing : things_) all.push_back(thing.name);
  return all;
}

bool Gaps::IsPlaced(const Thing& thing) const { return std::ranges::count(State(), Value(thing.name)) > 0; }

std::vector<std::string> Gaps::Hint() const {
  const auto next = std::ranges::find_if(things_, [this](const Thing& thing) { return !IsPlaced(thing); });
  return next == things_.end() ? std::vector<std::string>()
                               : std::vector<std::string>{next->gap, next->object};
}

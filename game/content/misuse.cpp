#include "game/content/misuse.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/level.h"
#include "game/player/progress.h"

namespace {

// All uses of the object are done, beside those that came before the answer.
Condition IsUsed(const std::string& object, const Condition& answer) {
  const auto came_before = [answer](const std::string& use) {
    return std::ranges::any_of(answer.mentions(), [&](const Mention& one) {
      return one.kind == Mention::Kind::NEED && one.name == use;
    });
  };
  return Condition([=](Level& level) {
    std::vector<std::string> uses;
    const auto [first, last] = level.director.uses_at.equal_range(object);
    for (const auto& [at, use] : std::ranges::subrange(first, last)) {
      if (!came_before(use)) uses.push_back(use);
    }
    return !uses.empty() && level.progress.AllDone(uses);
  });
}

// "crow" for "crow1" and "crow_left".
std::string KindOf(std::string thing) {
  for (const std::string_view side : {"_left", "_right"}) {
    if (thing.ends_with(side)) thing.erase(thing.rfind(side));
  }
  return thing.substr(0, thing.find_last_not_of("0123456789") + 1);
}

// A row for each name. Their texts and objects are called after the place, which is not known before.
struct ForEach {
  std::vector<std::string> names;
  std::function<Row(const std::string& prefix, const std::string& name)> row;

  void Install(Place& place) const {
    Rows rows;
    for (const std::string& name : names) rows.push_back(row(place.prefix + "_", name));
    place.Install(rows);
  }
};

}  // namespace

void Misuse::Install(Place& place) const {
  place.Mention(play);
  place.Mention(Mention::Kind::TARGET, object);
  place.Mention(when);
  place.Mention(Not(until));
  const Condition asked = place.Needing(when);
  const Condition is_true = {asked, Not(until.IsGiven() ? until : IsUsed(object, asked))};
  const auto answer = [=, this, &place](const std::string& dropped, bool is_meant) {
    if (dropped != item || !is_meant || !is_true(place.level)) return false;
    place.level.stage.Play(play);
    return true;
  };
  place.OnDrop([this, &place,
                answer](const std::string& dropped) { return answer(dropped, place.IsDroppedOn(object)); },
               object == place.Root() ? Place::Drop::LIES_BETWEEN : Place::Drop::IS_EXPLAINED);
  if (!place.outer || place.IsPanel()) return;
  place.outer->OnDrop(
      [this, &place, answer](const std::string& dropped) {
        const bool is_there = place.level.scene.Exists(object) && place.open(place.level);
        return answer(dropped, is_there && place.outer->IsDroppedOn(place.gate));
      },
      Place::Drop::IS_EXPLAINED);
}

Misuse InVain(const std::string& item, const std::string& object, const std::string& thought,
              const Condition& when, const Condition& until, Here here) {
  return {
      .item = item, .object = object, .play = {Refuse("bbt_" + thought, here)}, .when = when, .until = until};
}

Row InVain(std::initializer_list<const char*> items, const std::string& object, const Condition& when,
           const Condition& until, Here here) {
  const auto refuse = [=](const std::string& prefix, const std::string& item) {
    return Row(InVain(item, object, prefix + item, when, until, here), here);
  };
  return {ForEach{{items.begin(), items.end()}, refuse}, here};
}

Remark ThinkOf(const std::string& object, const std::string& thought, const Condition& when, Here here) {
  return {.object = object, .when = when, .play = {Say("bbt_" + thought, here)}};
}

Row ThinkOf(std::initializer_list<const char*> things, const Condition& when, const std::string& hour,
            Here here) {
  const auto think = [=](const std::string& prefix, const std::string& thing) {
    return Row(ThinkOf("obj_" + prefix + thing, prefix + hour + KindOf(thing), when, here), here);
  };
  return {ForEach{{things.begin(), things.end()}, think}, here};
}

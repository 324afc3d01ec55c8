#include "game/content/misuse.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/level.h"
#include "game/play/items.h"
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
    for (const Director::Answer& one : level.director.answers) {
      if (one.object == object && !one.use.empty() && !came_before(one.use)) uses.push_back(one.use);
    }
    return !uses.empty() && level.progress.AllDone(uses);
  });
}

}  // namespace

void Refuse(Level& level, const Steps& answer) {
  level.items.WrongApplyAudio();
  level.stage.Play(answer);
}

void Misuse::Install(Place& place) const {
  place.Mention(play);
  place.Mention(Mention::Kind::TARGET, object);
  place.Mention(when);
  place.Mention(Not(until));
  const Condition asked = place.Needing(when);
  const Condition is_true = {asked, Not(until.IsGiven() ? until : IsUsed(object, asked))};
  place.level.director.answers.push_back({item, object, is_true});
  const auto answer = [=, this, &place](const std::string& dropped, bool is_meant) {
    if (dropped != item || !is_meant || !is_true(place.level)) return false;
    Refuse(place.level, play);
    return true;
  };
  place.OnDrop([this, &place,
                answer](const std::string& dropped) { return answer(dropped, place.IsDroppedOn(object)); },
               Place::Drop::IS_EXPLAINED);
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
      .item = item, .object = object, .play = {Say("bbt_" + thought, here)}, .when = when, .until = until};
}

Remark ThinkOf(const std::string& object, const std::string& thought, const Condition& when, Here here) {
  return {.object = object, .when = when, .play = {Say("bbt_" + thought, here)}};
}

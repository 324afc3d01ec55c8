#include "game/content/misuse.h"

#include "game/level.h"

void Misuse::Install(Place& place) const {
  place.Mention(play);
  place.Mention(Mention::Kind::TARGET, object);
  place.Mention(when);
  const auto answer = [this, &place, is_true = place.Needing(when)](const std::string& dropped,
                                                                    bool is_meant) {
    if (dropped != item || !is_meant || !is_true(place.level)) return false;
    place.level.stage.Play(play);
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
              const Condition& when) {
  return {.item = item, .object = object, .play = {Say("bbt_" + thought)}, .when = when};
}

Remark ThinkOf(const std::string& object, const std::string& thought, const Condition& when) {
  return {.object = object, .when = when, .play = {Say("bbt_" + thought)}};
}

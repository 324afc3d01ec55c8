#include "game/content/misuse.h"

#include "game/level.h"

void Misuse::Install(Place& place) const {
  place.Mention(play);
  place.Mention(Mention::Kind::TARGET, object);
  place.Mention(when);
  place.OnDrop(
      [this, &place, is_true = place.Needing(when)](const std::string& dropped) {
        if (dropped != item || !place.IsDroppedOn(object) || !is_true(place.level)) return false;
        place.level.stage.Play(play);
        return true;
      },
      Place::Drop::IS_EXPLAINED);
}

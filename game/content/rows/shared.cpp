#include "game/content/rows/shared.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/steps.h"
#include "game/level.h"
#include "game/names.h"

std::string SoundOf(const Place& place, const std::string& name) {
  return "aud_" + name + "_" + (place.IsPanel() ? place.prefix : GetObjectName(place.module));
}

Steps WithSound(const Place& place, const std::string& name, const Steps& steps) {
  const std::string sound = SoundOf(place, name);
  const Step all = InOrder(steps);
  const bool named = std::ranges::count(all.mentions(), sound, &Mention::name) > 0;
  return named || !HasSound(place.level, sound) ? steps : Steps{PlaySound(sound), all};
}

Action Performance(Place& place, const std::string& event, const Steps& play, const Steps& after) {
  place.Mention(play);
  place.Mention(after);
  return [&place, event, play, after] {
    Level& level = place.level;
    level.stage.Play(WithSound(place, event, play), [&level, event, after] {
      level.director.Finish(event);
      level.stage.Play(after);
    });
  };
}

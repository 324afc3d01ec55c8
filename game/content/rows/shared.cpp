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
  const auto plays_it = [&](const Steps& some) {
    return std::ranges::count(InOrder(some).mentions(), sound, &Mention::name) > 0;
  };
  const bool is_named =
      plays_it(steps) || std::ranges::any_of(place.level.director.finales, [&](auto& finale) {
        return std::ranges::count(finale.events, name) > 0 && plays_it(finale.play);
      });
  return is_named || !HasSound(place.level, sound) ? steps : Steps{PlaySound(sound), InOrder(steps)};
}

Action Performance(Place& place, const std::string& event, const Steps& play, const Steps& after) {
  place.Mention(play);
  place.Mention(after);
  if (std::ranges::count(InOrder(play).mentions(), Mention::Kind::WAIT_AFTER_FILM, &Mention::kind) > 0) {
    place.Mention(Mention::Kind::FAULT, event + " waits for the player after a film, which would play again");
  }
  return [&place, event, play, after] {
    Level& level = place.level;
    Steps all = WithSound(place, event, play), afterwards = after;
    for (const Director::Finale& finale : level.director.FinalesOf(event)) {
      all.push_back(InOrder(finale.play));
      afterwards.push_back(InOrder(finale.after));
    }
    level.stage.Play(all, [&level, event, afterwards] {
      level.director.Finish(event);
      level.stage.Play(afterwards);
    });
  };
}

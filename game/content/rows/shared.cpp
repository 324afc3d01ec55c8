#include "game/content/rows/shared.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/steps.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"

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

Condition IsTime(bool after_black) {
  return Condition([after_black](Level& level) { return !after_black || !level.room.IsSwitching(); });
}

Action Performance(Place& place, const std::string& event, const Steps& play, const Steps& after) {
  place.Mention(play);
  place.Mention(after);
  if (std::ranges::count(InOrder(play).mentions(), Mention::Kind::WAIT_AFTER_FILM, &Mention::kind) > 0) {
    place.Mention(Mention::Kind::FAULT, event + " waits for the player after a film, which would play again");
  }
  const Action perform = [&place, event, play, after] {
    Level& level = place.level;
    // Known only at its end: where the player has the input meanwhile, another step may have ended.
    const auto set_off = [event](const Cue& cue, const Action& done) {
      Steps steps;
      for (const Director::Finale& finale : cue.level.director.FinalesOf(event))
        steps.push_back(InOrder(finale.play));
      cue.Run(steps, done);
    };
    level.stage.Play({InOrder(WithSound(place, event, play)), Step(set_off)}, [&level, event, after] {
      Steps afterwards = after;
      for (const Director::Finale& finale : level.director.FinalesOf(event))
        afterwards.push_back(InOrder(finale.after));
      level.director.Finish(event);
      level.director.CloseWhatIsOver();
      level.stage.Play(afterwards);
    });
  };
  const bool is_first = place.level.director.performances.emplace(event, perform).second;
  if (!is_first && !event.empty()) place.Mention(Mention::Kind::FAULT, "another row has the event " + event);
  return perform;
}

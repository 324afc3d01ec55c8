// The rows for what happens by itself.
#include <algorithm>
#include <ranges>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows.h"
#include "game/content/rows/shared.h"
#include "game/level.h"
#include "game/replay.h"
#include "game/story.h"

namespace {

void IdleAgain(Place& place, const Idle& idle, const Condition& when) {
  const Cue cue{.level = place.level, .clock = place.Root()};
  const double seconds = idle.least + (idle.most - idle.least) * place.level.engine.device.Random();
  cue.After(seconds, [&place, &idle, when, cue] {
    // What plays now may be what ends it.
    const bool may_end = idle.when.IsGiven() && place.level.stage.IsBusy();
    cue.Run(when(place.level) && !may_end ? idle.play : Steps(),
            [&place, &idle, when] { IdleAgain(place, idle, when); });
  });
}

}  // namespace

void Due::Install(Place& place) const {
  const Condition is_time = IsTime(after_black);
  if (!event.empty()) {
    const auto hint = optional ? std::nullopt : std::optional(HintRecord{.type = HintRecord::Type::SEE});
    const Condition possible = place.Add({event, needs, lasting, hint, optional});
    return place.WhenDue({possible, is_time}, Performance(place, event, play, after));
  }
  Steps all = {InOrder(play), InOrder(after)};
  Condition fresh;
  if (once && !once->event.empty()) {
    const Condition noted = WasNoted(once->event, once->field);
    fresh = Not(noted);
    all.insert(all.begin() + 1, TakeNote(once->event, once->field));
    // In a revisit nothing plays, and all that could be noted lies behind the player.
    const Condition revisited([](Level& level) { return IsRevisit(level); });
    if (!lasting.empty()) place.Install({Look{{If(Any({noted, {revisited, needs}}), lasting)}}});
  } else if (!lasting.empty()) {
    place.Mention(Mention::Kind::FAULT, "a Due row without an event has no `lasting`");
  }
  place.Mention(needs);
  place.Mention(all);
  const auto played = std::make_shared<bool>();
  if (!once) place.At(Place::Moment::PRE_OPEN, [played] { *played = false; });
  place.WhenDue({Condition([played](Level&) { return !*played; }), fresh, place.Needing(needs), is_time},
                [=, &place] {
                  *played = true;
                  place.level.stage.Play(all);
                });
}

void InAnyOrder::Install(Place& place) const {
  const std::size_t before = place.events().size();
  place.Install(rows);
  const std::vector<std::string> events(place.events().begin() + std::ptrdiff_t(before),
                                        place.events().end());
  const Condition all_done = All({events.begin(), events.end()});
  place.Mention(play);
  place.Mention(lasting);
  place.Mention(after);
  place.level.director.finales.push_back({events, play, after});
  place.Watch(all_done, [this, &level = place.level](bool done) {
    if (done) level.stage.Blend(lasting);
  });
  place.Install(then, all_done);
}

void Ending::Install(Place& place) const {
  const std::string event = FinalStory(place.level.plan.name);
  const Condition due = {needs, Not(InReplay())};
  const auto hint = optional ? std::nullopt : std::optional(HintRecord{.type = HintRecord::Type::SEE});
  place.Add({event, due, {}, hint, optional});
  Steps play;
  for (const Outcome& outcome : std::views::reverse(outcomes)) {
    const Step keep = Do([number = outcome.number](Level& level) { KeepEnding(level, number); });
    play = {If(outcome.when, {keep, InOrder(outcome.play)}, play)};
  }
  play.insert(play.end(), {SetDone(event), InOrder(after), StopMusic(), Do(ReturnToBar)});
  place.Install({Due{.needs = due, .play = play}});
}

void Look::Install(Place& place) const {
  place.Mention(steps);
  place.OnRefresh(
      [&level = place.level, look = InOrder(steps), shown = std::optional<std::vector<bool>>()]() mutable {
        std::vector<bool> ways;
        for (const Condition& branch : look.branches()) ways.push_back(branch(level));
        if (std::exchange(shown, ways) != ways) level.stage.Blend({look});
      });
}

void Visit::Install(Place& place) const {
  const auto play_at = [&place](Place::Moment moment, const Steps& steps) {
    if (steps.empty()) return;
    place.Mention(steps);
    place.At(moment, [&place, &steps] { place.level.stage.PlayBeside(steps); });
  };
  play_at(Place::Moment::PRE_OPEN, begins);
  play_at(Place::Moment::OPEN, shown);
  play_at(Place::Moment::PRE_CLOSE, ends);
  play_at(Place::Moment::CLOSE, gone);
}

void Ambience::Install(Place& place) const {
  place.Mention(Mention::Kind::SOUND, sound);
  place.Mention(when);
  place.level.director.ambiences.push_back({&place, sound, {place.Needing(when), IsTime(after_black)}});
}

void Idle::Install(Place& place) const {
  place.Mention(when);
  place.Mention(play);
  IdleAgain(place, *this, place.Needing(when));
}

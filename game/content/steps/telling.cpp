// The steps that are heard or read. None of them leaves anything behind.
#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/steps.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/notes.h"
#include "game/replay.h"
#include "game/telling/audio.h"
#include "game/telling/conversations.h"

namespace {

using Named = Mention::Kind;

// Runs the action only when the cue plays but calls done in either case, so the steps after it go
// on even when this one is passed over.
Step InPlay(std::function<void(Level&)> action, Mentions mentions = {}) {
  // done follows at once, without waiting for a sound or a text to end.
  const auto run = [action = std::move(action)](const Cue& cue, const Action& done) {
    if (cue.Plays()) action(cue.level);
    done();
  };
  return Step(run, std::move(mentions));
}

// An Await that names something.
Step Awaiting(std::function<void(Level&, Action)> begin, Mentions mentions,
              const std::vector<Steps>& lists = {}) {
  // Unlike InPlay, nothing here calls done: begin receives it and has to see that it is called, or
  // the step never ends.
  return Step(Step::Run(Await(std::move(begin))), lists, std::move(mentions));
}

// The same text is shown and mentioned, so the mention cannot drift from what the player reads.
Step Think(const std::string& text, const Thought& thought, Here here) {
  return InPlay([=](Level& level) { level.notes.ShowBbt(text, thought); }, {{Named::TEXT, text, here}});
}

}  // namespace

// --- Sounds

Step PlaySound(Name sound, Here here) {
  // The action runs after this function has returned, so it keeps a string of its own.
  const std::string name(sound);
  // The path is looked up only when the step plays, because SoundPath needs the level.
  return InPlay([name](Level& level) { level.audio.PlayAudio("sfx", SoundPath(level, name)); },
                {{Named::SOUND, name, here}});
}

// Channel and path are built just as in PlaySound; they have to agree for the sound to be found
// again.
Step StopSound(Name sound, double seconds, Here here) {
  const std::string name(sound);
  return InPlay([=](Level& level) { level.audio.StopAudio("sfx", SoundPath(level, name), seconds); },
                {{Named::SOUND, name, here}});
}

// Other voices are stopped first, so that two lines are not spoken over each other.
Step PlayVoice(Name voice) {
  return InPlay([name = std::string(voice)](Level& level) {
    level.audio.StopAllVoc();
    level.audio.PlayAudio("voc", SoundPath(level, name));
  });
}

// An empty track takes the call without a path and mentions no sound, as there is no name to
// mention.
Step PlayMusic(Name track, Here here) {
  if (track.empty()) return InPlay([](Level& level) { level.audio.PlayMusEnv(); });
  const std::string name(track);
  return InPlay([name](Level& level) { level.audio.PlayMusEnv(SoundPath(level, name), true); },
                {{Named::SOUND, name, here}});
}

Step StopMusic() {
  return InPlay([](Level& level) { level.audio.StopMusEnv(); });
}

// Built with Do instead of InPlay, so the test of cue.Plays() in InPlay does not apply to it.
Step FallSilent(double seconds) {
  return Do([seconds](Level& level) { level.audio.StopAllEnv("", seconds); });
}

// --- Thoughts

Step Say(Name text, Here here) { return Think(std::string(text), {}, here); }
// PlaySound is done as soon as the sound has begun, so the text appears along with it, not after
// it.
Step Refuse(Name text, Here here) { return InOrder({PlaySound("aud_wrongapply3", here), Say(text, here)}); }
// Differs from Say only in the flag in_every_mode.
Step Tell(Name text, Here here) { return Think(std::string(text), {.in_every_mode = true}, here); }

// The interface takes the bare name, the mention the key of its text: "door" is mentioned as
// "str_dialog_task_door".
Step NameTask(Name task, Here here) {
  const std::string name(task);
  return InPlay([name](Level& level) { level.interface.KeyTaskSet(name); },
                {{Named::TEXT, "str_dialog_task_" + name, here}});
}

// --- What waits for the player

Step GiveTask(Name task, Here here) {
  const std::string name(task);
  return Awaiting(
      [name](Level& level, const Action& done) {
        // A replayed module adds no task. done must still be called here, or the steps behind
        // would wait for ever.
        if (!ReplayedModule(level).empty()) return done();
        level.interface.KeyTaskAdd(name, done);
      },
      {{Named::TEXT, "str_dialog_task_" + name, here}, {Named::WAIT, ""}});
}

// done goes to the tutorial, so the next step waits until the tutorial calls it.
Step ShowTutorial(int page) {
  return Awaiting([page](Level& level, Action done) { level.tutorial.TutorialShow(page, std::move(done)); },
                  {{Named::WAIT, ""}});
}

Step PlayFilm(Name video, Screening screening, Here here) {
  const std::string name(video);
  Mentions mentions = {{Named::FILM, name, here}};
  for (const std::string& sound : screening.sounds) mentions.push_back({Named::SOUND, sound, here});
  if (!screening.plays_on.empty()) mentions.push_back({Named::SOUND, screening.plays_on, here});
  const auto play = [=](Level& level, Action done) {
    // Cuts off as many characters as "common/audio/" has, 13, so "common/audio/aud_door" becomes
    // "aud_door". An empty name stays empty, since it stands for no sound.
    const auto below_audio = [&](std::string& sound) {
      if (!sound.empty()) sound = SoundPath(level, sound).substr(std::string_view("common/audio/").size());
    };
    // A fresh copy for each showing: the captured names stay bare, and a second run does not
    // resolve paths that were resolved before.
    Screening found = screening;
    for (std::string& sound : found.sounds) below_audio(sound);
    below_audio(found.voice);
    below_audio(found.plays_on);
    level.cut_scenes.Play(name, found, std::move(done), here);
  };
  return Awaiting(play, mentions);
}

Step Ask(TimedChoice choice, Here here) {
  Mentions mentions = {{Named::WAIT, ""}, {Named::EVENT, choice.event, here}};
  // Answers count from 1 and options from 0, so answer 1 is options[0]. Options that are not
  // offered keep their number but are not mentioned.
  for (int answer = 1; answer <= int(choice.options.size()); ++answer) {
    if (choice.options[answer - 1].offered) mentions.push_back({Named::TEXT, choice.TextOf(answer), here});
  }
  const auto ask = [choice](Level& level, const Action& done) {
    // The number handed back is dropped; the step ends the same way whatever was answered.
    level.timed_choice.Ask(choice, [done](int) { done(); });
  };
  return Awaiting(ask, mentions);
}

Step Converse(Name talk, Staging staging, Here here) {
  const std::string name(talk);
  // The order matters: an empty event becomes the default, "dlg_guard" for the talk "guard", and
  // only then is NONE turned into no event. The other way round, NONE would end up as the default
  // too.
  if (staging.event.empty()) staging.event = "dlg_" + name;
  if (staging.event == NONE) staging.event.clear();
  Mentions mentions = {{Named::WAIT, ""}, {Named::TALK, name, here}};
  if (!staging.figure.empty()) mentions.push_back({Named::OBJECT, staging.figure, here});
  // The steps nested in the talk are handed to the Step as lists, besides being captured for
  // playing.
  std::vector<Steps> acts = {staging.gives};
  for (const auto& act : staging.acts) acts.push_back(act.second);

  const auto begin = [name, staging](Level& level, Action done) {
    // Built anew at each start, because done is moved into it and the whole is then moved on to
    // the conversations.
    Conversation conversation{.name = name,
                              .event = staging.event,
                              .end = std::move(done),
                              .closing = [&level, gives = staging.gives] { level.stage.PlayBeside(gives); },
                              .figure = staging.figure,
                              .place = staging.place,
                              .bright = staging.bright};
    for (const auto& act : staging.acts) {
      conversation.acts[act.first] = [&level, steps = act.second](Action over) {
        // Asked when the act begins, not when the talk does. Both branches pass over on, so the
        // talk learns when the act has ended.
        level.conversations.LetsClickThrough() ? level.stage.PlayBeside(steps, std::move(over))
                                               : level.stage.Play(steps, std::move(over));
      };
    }
    level.conversations.DialogCharacterStart(std::move(conversation));
  };
  return Awaiting(begin, mentions, acts);
}

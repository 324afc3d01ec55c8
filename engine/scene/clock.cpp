/*
 * Moves on whatever takes time in a scene: property animations, frame sequences, videos, timers
 * and calls on every frame. Each is a run in the clock's one list, tied to an object or to none;
 * the methods here start, find, change and drop runs. Step moves the runs on and writes their
 * values into the objects, then runs the end actions that fell due, and last the calls on every
 * frame. Since such actions may change the list, runs are remembered by serial across them, not by
 * pointer.
 */
#include "engine/scene/clock.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

// For a sequence that the object lacks or that has no length of its own.
constexpr double SWAY_SECONDS = 0.8;
constexpr double LONGEST_STEP = 5;  // a longer timer is a clock, not a step of play

// The single properties that a track moves, so that two tracks that share one are not run at once.
int Parts(Track track) {
  // One bit for each property, so that "&" of two tracks tells whether they collide: XY is 3 and
  // shares 1 with X, but nothing with SCALE, which is 12.
  switch (track) {
    case Track::X: return 1;
    case Track::Y: return 2;
    case Track::XY: return 1 | 2;
    case Track::SCALE_X: return 4;
    case Track::SCALE_Y: return 8;
    case Track::SCALE: return 4 | 8;
    case Track::ANGLE: return 16;
    case Track::ALPHA: return 32;
    case Track::COLOUR: return 64;
    case Track::SWEEP: return 128;
    case Track::SHOWN: return 256;
  }
  return 0;
}

Values Now(const Object& o, Track track) {
  switch (track) {
    case Track::X: return o.x;
    case Track::Y: return o.y;
    case Track::XY: return {o.x, o.y};
    case Track::SCALE_X: return o.scale_x;
    case Track::SCALE_Y: return o.scale_y;
    case Track::SCALE: return {o.scale_x, o.scale_y};
    case Track::ANGLE: return o.ang;
    case Track::ALPHA: return o.alp;
    case Track::COLOUR: return o.colour;
    case Track::SWEEP: return o.sweep;
    case Track::SHOWN: return o.writing.shown;
  }
  return 0;
}

void Apply(Object& o, Track track, const Values& v) {
  switch (track) {
    case Track::X: o.x = v.a; break;
    case Track::Y: o.y = v.a; break;
    case Track::XY: o.x = v.a, o.y = v.b; break;
    case Track::SCALE_X: o.scale_x = v.a; break;
    case Track::SCALE_Y: o.scale_y = v.a; break;
    case Track::SCALE: o.scale_x = v.a, o.scale_y = v.b; break;
    case Track::ANGLE: o.ang = v.a; break;
    case Track::ALPHA: o.alp = v.a; break;
    case Track::COLOUR: o.colour = {v.a, v.b, v.c}; break;
    case Track::SWEEP: o.sweep = v.a; break;
    case Track::SHOWN: o.writing.shown = v.a; break;
  }
}

double Bend(Curve curve, double t) {
  // Every curve leads from 0 to 1, so the values at the keys are met exactly. Halfway, EASE_IN
  // gives 0.25, EASE_OUT 0.75 and the other two 0.5.
  switch (curve) {
    case Curve::LINEAR: return t;
    case Curve::EASE_IN: return t * t;
    case Curve::EASE_OUT: return t * (2 - t);
    case Curve::EASE_IN_OUT: return t * t * (3 - 2 * t);
  }
  return t;
}

Values At(const std::vector<Key>& keys, double time) {
  // Keys must be in order of time, and there must be at least one. The next key is strictly later
  // than the time and the one before it is not, so the division below never meets a zero, even
  // with two keys at one time.
  const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
  if (next == keys.end()) return keys.back().value;
  if (next == keys.begin()) return next->value;
  const Key& from = *(next - 1);
  // The curve is that of the key ahead. From 0 at 0 seconds to 10 at 2 seconds, LINEAR, a time of
  // 0.5 gives t = 0.25 and the value 2.5.
  const double t = Bend(next->curve, (time - from.time) / (next->time - from.time));
  const Values &a = from.value, &b = next->value;
  return {a.a + (b.a - a.a) * t, a.b + (b.b - a.b) * t, a.c + (b.c - a.c) * t};
}

// How far a loop has got into its next round.
double Beyond(double passed, double seconds) {
  // A round of 1 second that has got to 2.3 goes on at 0.3. One that counts as reached at
  // 0.9999995 is raised to 1 first and starts at 0; otherwise it would be reached again in the
  // next step.
  return seconds > 0 ? std::fmod(std::max(passed, seconds), seconds) : 0;
}

}  // namespace

Scene::Run& Scene::Clock::Start(Run run) {
  run.serial = next_serial++;
  // At the end of the list, where StartBackgroundTimer and RepeatTimer look for it.
  runs.push_back(std::move(run));
  return runs.back();
}

Scene::Run* Scene::Clock::Find(const Object* object, Run::What what) {
  const auto found = std::find_if(runs.begin(), runs.end(),
                                  [&](const Run& run) { return run.object == object && run.what == what; });
  // Without an object nothing is found, though runs that belong to none are in the list.
  return object && found != runs.end() ? &*found : nullptr;
}

Scene::Run* Scene::Clock::Find(std::uint64_t serial) {
  const auto found = std::ranges::find(runs, serial, &Run::serial);
  return found != runs.end() ? &*found : nullptr;
}

void Scene::Clock::Stop(const Object* object, Run::What what) {
  // A null object stops nothing. Without that test it would match the runs that belong to no
  // object, and their end actions would be lost.
  std::erase_if(runs, [&](const Run& run) { return object && run.object == object && run.what == what; });
}

void Scene::Clock::Forget(std::uint64_t object_id) {
  // Reads the id through the run's pointer, so the object must still exist when this is called.
  // The end actions are dropped, not run.
  std::erase_if(runs, [&](const Run& run) { return run.object && run.object->id == object_id; });
}

// --- Property animations

void Scene::Animate(Name name, Track track, std::vector<Key> keys, Action end, Here here) {
  Object* object = Find(name, "animate", here);
  // Also when there are no keys: then the old animation stops, and its end action is dropped.
  if (object) StopAnimation(name, track);
  if (!object || keys.empty()) {
    // The end action still comes, from a later step and never from within this call, so that a
    // chain of actions does not break off where an object is missing.
    if (end) clock_->Start({.what = Run::What::MOTION, .end = std::move(end)});
    return;
  }
  // Without a key at 0 the movement begins where the object is now. The added key's curve does not
  // matter, as no key comes before it.
  if (keys.front().time > 0) keys.insert(keys.begin(), {0, Now(*object, track)});
  // At once, so that the object does not show its old value until the next step.
  Apply(*object, track, At(keys, 0));
  Touch(*object);
  const double seconds = keys.back().time;
  clock_->Start({.object = object,
                 .what = Run::What::MOTION,
                 .seconds = seconds,
                 .end = std::move(end),
                 .track = track,
                 .keys = std::move(keys)});
}

void Scene::Loop(Name name, Track track, std::vector<Key> keys, Here here) {
  Animate(name, track, std::move(keys), {}, here);
  for (auto& run : clock_->runs) {
    if (run.object && run.object == Find(name) && run.what == Run::What::MOTION && run.track == track) {
      // Animate has stopped whatever shared the track, so this is the new run alone. One without
      // length is not looped and ends with the next step.
      run.loop = run.seconds > 0;
    }
  }
}

void Scene::StopAnimation(Name name, Track track) {
  Object* object = Change(name);
  // A shared property is enough: stopping X ends a run of XY altogether, its y included. The end
  // action is not run.
  const auto stopped = std::erase_if(clock_->runs, [&](const Run& run) {
    return object && run.object == object && run.what == Run::What::MOTION &&
           (Parts(run.track) & Parts(track));
  });
  if (stopped > 0) Touch(*object);  // where it stopped
}

void Scene::FinishAnimation(Name name, Track track) {
  const Object* object = Find(name);
  for (Run& run : clock_->runs) {
    if (object && run.object == object && run.what == Run::What::MOTION && run.track == track)
      run.passed = run.seconds;
  }
}

bool Scene::IsAnimated(Name name, Track track) const {
  const Object* object = Find(name);
  return object && std::any_of(clock_->runs.begin(), clock_->runs.end(), [&](const Run& run) {
           return run.object == object && run.what == Run::What::MOTION && (Parts(run.track) & Parts(track));
         });
}

// --- Frame animations and videos

void Scene::Play(Name name, const std::string& sequence, Action end, Here here) {
  Object* object = Find(name, "play", here);
  StopPlaying(name);
  if (!object) {
    if (end) clock_->Start({.what = Run::What::SEQUENCE, .end = std::move(end)});
    return;
  }
  // Must come after StopPlaying, or the new run would be dropped with the old one.
  Run run{.object = object, .seconds = PlaySeconds(name, sequence), .end = std::move(end)};
  if (object->kind == Kind::VIDEO) {
    run.what = Run::What::VIDEO;
    object->played = 0;
  } else {
    run.what = Run::What::SEQUENCE;
    const auto found = object->sequences.find(sequence);
    // A single frame gives nothing to see, no more than a missing sequence does; for both, Advance
    // lets the object sway instead.
    run.drawn = found != object->sequences.end() && found->second.last > found->second.first;
    if (found != object->sequences.end()) run.sequence = found->second;
    if (run.drawn) object->frame = run.sequence.first;
  }
  clock_->Start(std::move(run));
  Touch(*object);
}

double Scene::PlaySeconds(Name name, const std::string& sequence) const {
  const Object* object = Find(name);
  if (!object) return 0;
  // With no way to learn its length a video counts as 0 seconds and ends with the next step.
  if (object->kind == Kind::VIDEO) return story_seconds ? story_seconds(object->story) : 0;
  const auto found = object->sequences.find(sequence);
  return found != object->sequences.end() && found->second.seconds > 0 ? found->second.seconds : SWAY_SECONDS;
}

void Scene::PlayLooped(Name name, const std::string& sequence, Here here) {
  Play(name, sequence, {}, here);
  for (const auto what : {Run::What::SEQUENCE, Run::What::VIDEO}) {
    // A run of 0 seconds is left to end, as in Loop.
    if (auto* run = clock_->Find(Find(name), what)) run->loop = run->seconds > 0;
  }
}

void Scene::StopPlaying(Name name) {
  Object* object = Change(name);
  if (!object) return;
  // The run that would have cleared the sway at its end is dropped here, and the object would stay
  // askew.
  object->sway = {};
  std::erase_if(clock_->runs, [&](const Run& run) {
    return run.object == object && (run.what == Run::What::SEQUENCE || run.what == Run::What::VIDEO);
  });
  Touch(*object);
}

void Scene::PausePlaying(Name name, bool paused) {
  for (const auto what : {Run::What::SEQUENCE, Run::What::VIDEO}) {
    if (auto* run = clock_->Find(Find(name), what)) run->running = !paused;
  }
}

bool Scene::IsPlaying(Name name) const {
  const Object* object = Find(name);
  return clock_->Find(object, Run::What::SEQUENCE) || clock_->Find(object, Run::What::VIDEO);
}

// --- Timers

void Scene::StartTimer(Name name, double seconds, Action end, Here here) {
  Object* object = Find(name, "start the timer", here);
  // An object has one timer; a new one replaces it, and the old end action is never run.
  clock_->Stop(object, Run::What::TIMER);
  // Without the object the end action is due in the next step, whatever the seconds.
  clock_->Start({.object = object, .seconds = object ? seconds : 0, .end = std::move(end)});
}

void Scene::StartBackgroundTimer(Name name, double seconds, Action end, Here here) {
  StartTimer(name, seconds, std::move(end), here);
  // StartTimer adds a run even when the object is missing, so the last one is always the new one.
  // The flag only matters to HasPendingEnds.
  clock_->runs.back().waited_for = false;
}

void Scene::RepeatTimer(Name name, double seconds, Action action, Here here) {
  // Without an object the timer would have 0 seconds and, looped, would act in every step, with no
  // object whose removal could end it.
  if (!Find(name, "repeat the timer", here)) return;
  StartBackgroundTimer(name, seconds, std::move(action), here);
  clock_->runs.back().loop = true;
}

void Scene::SetTimer(Name name, double seconds) {
  // A timer that has run out is still in the list, so it is set going again here with its old end
  // action. A new one made below has none.
  if (auto* run = clock_->Find(Find(name), Run::What::TIMER)) {
    run->seconds = seconds;
    run->passed = 0;
    run->running = true;
  } else {
    StartTimer(name, seconds);
  }
}

void Scene::RunTimer(Name name, bool running) {
  if (auto* run = clock_->Find(Find(name), Run::What::TIMER)) run->running = running;
}

double Scene::TimeLeft(Name name) const {
  const auto* run = clock_->Find(Find(name), Run::What::TIMER);
  // Zero for a timer that has run out and for none at all.
  return run ? std::max(0.0, run->seconds - run->passed) : 0;
}

double Scene::TimePassed(Name name) const {
  const auto* run = clock_->Find(Find(name), Run::What::TIMER);
  return run ? run->passed : 0;
}

bool Scene::TimerRuns(Name name) const {
  const auto* run = clock_->Find(Find(name), Run::What::TIMER);
  return run && run->running;
}

// --- Calls on every frame

void Scene::EveryFrame(Name name, std::function<void(double seconds)> call, Here here) {
  Object* object = Find(name, "call on every frame for", here);
  clock_->Stop(object, Run::What::CALL);
  // An empty call just ends the one before.
  if (object && call) clock_->Start({.object = object, .what = Run::What::CALL, .call = std::move(call)});
}

void Scene::CallEveryFrame(double seconds, std::uint64_t first_new) {
  // Collected first, because the calls may add and drop runs. Those started by an end action in
  // this same step are left out by their serial.
  std::vector<std::uint64_t> due;
  for (const Run& run : clock_->runs) {
    if (run.what == Run::What::CALL && run.serial < first_new) due.push_back(run.serial);
  }
  for (const std::uint64_t serial : due) {
    // An earlier call may have ended this one, and this one may end itself.
    const Run* run = clock_->Find(serial);
    // Asked anew for each, since an earlier call may have changed what counts. Runs of this kind
    // always have an object.
    if (!run || !Counts(*run->object)) continue;
    // A copy, because a call that ends itself would otherwise destroy the function that is being
    // run.
    const auto call = run->call;
    call(seconds);
  }
}

// --- Time

void Scene::PauseLevel(bool paused) { level_paused_ = paused; }

bool Scene::HasPendingEnds() const {
  return std::any_of(clock_->runs.begin(), clock_->runs.end(), [&](const Run& run) {
    // The whole length decides, not what is left, and for timers alone: one of 5 seconds is waited
    // for, one of 6 is not, an animation of 10 is.
    const bool waited_for = run.waited_for && (run.what != Run::What::TIMER || run.seconds <= LONGEST_STEP);
    // What is paused or does not count at present is left out, as no step would bring its end.
    return run.end && run.running && waited_for && (!run.object || Counts(*run.object));
  });
}

void Scene::Step(double seconds) {
  // What an end action starts begins with the next step.
  const std::uint64_t first_new = clock_->next_serial;
  struct Ended {
    double after;  // seconds into this step
    std::uint64_t serial;
  };
  std::vector<Ended> ended;
  // All is moved on before the first end action runs, or the last moment of an animation would undo what that has set.
  for (auto& run : clock_->runs) {
    if (run.what == Run::What::CALL || !run.running) continue;
    if (run.object && !Counts(*run.object)) continue;
    // Taken before the run is moved on: how far into this step its end lies.
    const double left = run.seconds - run.passed;
    run.passed += seconds;
    // Steps add up with a little error; a time that is reached but for that is reached.
    const bool reached = run.passed >= run.seconds - 1e-6;
    // A run that ends is set to its exact length, so that the last key is met and Finish does not
    // take it for one set going anew. A loop keeps what is left over; several rounds within one
    // step bring its end action once.
    if (reached) run.passed = run.loop ? Beyond(run.passed, run.seconds) : run.seconds;
    if (run.object) Advance(run);
    if (reached && (!run.loop || run.end)) ended.push_back({left, run.serial});
  }
  // By the moment in which they fell due, not by their place in the list: a run with 0.02 seconds
  // left comes before one with 0.05, even if it was started later. At the same moment the one
  // started first goes first.
  std::stable_sort(ended.begin(), ended.end(), [](const Ended& a, const Ended& b) {
    return std::abs(a.after - b.after) > 1e-6 ? a.after < b.after : a.serial < b.serial;
  });
  for (const Ended& one : ended) Finish(one.serial);
  CallEveryFrame(seconds, first_new);
}

void Scene::Advance(Run& run) {
  Object& object = *run.object;
  // A run without length is at its end at once, which also avoids a division by zero.
  const double part = run.seconds > 0 ? std::min(1.0, run.passed / run.seconds) : 1;
  switch (run.what) {
    case Run::What::TIMER:
    case Run::What::CALL: return;
    case Run::What::MOTION: Apply(object, run.track, At(run.keys, run.passed)); break;
    case Run::What::SEQUENCE:
      if (run.drawn) {
        // Each frame gets an equal share. For frames 3 to 6, part 0.5 gives frame 5; part 1 would
        // give 7, so the count is capped at the last frame.
        const int count = run.sequence.last - run.sequence.first + 1;
        object.frame = run.sequence.first + std::min(count - 1, int(part * count));
      } else {
        // Up a little and back, with a slight tremble, so that the player sees that something happens.
        object.sway = {3 * std::sin(part * 6 * std::numbers::pi), -9 * std::sin(part * std::numbers::pi)};
      }
      break;
    case Run::What::VIDEO: object.played = run.passed; break;
  }
  Touch(object);
}

void Scene::Finish(std::uint64_t serial) {
  // An earlier end action may have stopped this one, paused it or set it going anew.
  Run* run = clock_->Find(serial);
  // A loop is let through without the test of its time, as Step has already put it back into its
  // next round.
  if (!run || !run->running || (!run->loop && run->passed < run->seconds)) return;
  // A copy, since the run may be erased below, and the action itself may change the list.
  const Action end = run->end;
  if (run->what == Run::What::TIMER && run->object && !run->loop) {
    // It stays readable, at its end, and can be set going again with the same end action.
    run->running = false;
  } else if (!run->loop) {
    // The sines in Advance do not come out at exactly zero, so the object is put straight here,
    // while the run is still there to name it.
    if (run->object && run->object->sway != Vec{}) {
      run->object->sway = {};
      Touch(*run->object);
    }
    // Before the end action, so that IsPlaying and IsAnimated no longer count this run when the
    // action asks.
    std::erase_if(clock_->runs, [&](const Run& other) { return other.serial == serial; });
  }
  // Last, because after it the pointer to the run may no longer hold.
  if (end) end();
}

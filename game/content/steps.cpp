#include "game/content/steps.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/places/module.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

constexpr int LAST_FRAME = 1000000;  // a frame beyond the last means the last

std::shared_ptr<const Steps> Keep(Steps steps) {
  return steps.empty() ? nullptr : std::make_shared<const Steps>(std::move(steps));
}

}  // namespace

Step Show(const std::string& object, Here here) {
  return {.verb = Verb::SHOW, .object = object, .here = here};
}
Step Hide(const std::string& object, Here here) {
  return {.verb = Verb::HIDE, .object = object, .here = here};
}
Step Enable(const std::string& object, Here here) {
  return {.verb = Verb::ENABLE, .object = object, .here = here};
}
Step Disable(const std::string& object, Here here) {
  return {.verb = Verb::DISABLE, .object = object, .here = here};
}
Step Activate(const std::string& object, Here here) {
  return {.verb = Verb::ACTIVATE, .object = object, .here = here};
}
Step Delete(const std::string& object, Here here) {
  return {.verb = Verb::DELETE, .object = object, .here = here};
}
Step ChangePicture(const std::string& object, const std::string& picture, Here here) {
  return {.verb = Verb::PICTURE, .object = object, .value = picture, .here = here};
}
Step SetFrame(const std::string& object, int frame, Here here) {
  return {.verb = Verb::FRAME, .object = object, .number = double(frame), .here = here};
}
Step Fade(const std::string& object, double alp, double seconds, Here here) {
  return {.verb = Verb::FADE, .object = object, .number = alp, .seconds = seconds, .here = here};
}
Step Play(const std::string& object, const std::string& sequence, Here here) {
  return {.verb = Verb::PLAY, .object = object, .value = sequence, .here = here};
}
Step Loop(const std::string& object, const std::string& sequence, Here here) {
  return {.verb = Verb::LOOP, .object = object, .value = sequence, .here = here};
}
Step Wait(double seconds) { return {.verb = Verb::WAIT, .seconds = seconds}; }
Step PlaySound(const std::string& sound, Here here) {
  return {.verb = Verb::SOUND, .value = sound, .here = here};
}
Step Say(const std::string& text_key, Here here) {
  return {.verb = Verb::SAY, .value = text_key, .here = here};
}

Step IfDone(const std::string& event, Steps steps, Steps otherwise) {
  return {.verb = Verb::IF_DONE,
          .object = event,
          .steps = Keep(std::move(steps)),
          .otherwise = Keep(std::move(otherwise))};
}

Step Take(const std::string& event) { return {.verb = Verb::TAKE, .object = event}; }

Step Do(std::function<void(Level&)> action) { return {.verb = Verb::DO, .action = std::move(action)}; }

// A list under way, with its own copy of the steps: the module that wrote it may start another meanwhile.
struct Stage::Course {
  Steps steps;
  std::size_t next = 0;
  Action end;
};

void Stage::Run(const Steps& steps, Action end) {
  Continue(std::make_shared<Course>(Course{steps, 0, std::move(end)}));
}

void Stage::RunLocked(const Steps& steps, Action end) {
  level_.input_lock.Lock(true);
  Run(steps, [this, end = std::move(end)] {
    level_.input_lock.Lock(false);
    if (end) end();
  });
}

void Stage::Continue(std::shared_ptr<Course> course) {
  while (course->next < course->steps.size()) {
    const Step& step = course->steps[course->next++];
    const Action go_on = [this, course] { Continue(course); };
    switch (step.verb) {
      case Verb::PLAY: return level_.scene.Play(step.object, step.value, go_on, step.here);
      case Verb::WAIT: return level_.delays.DelayFunc(step.seconds, go_on);
      case Verb::FADE:
        level_.scene.Animate(step.object, Track::ALPHA, {{step.seconds, step.number}}, {}, step.here);
        break;
      case Verb::SOUND: level_.audio.PlayAudio("sfx", "common/audio/" + step.value); break;
      case Verb::SAY: level_.notes.ShowBbt(step.value); break;
      case Verb::IF_DONE: {
        const auto& branch = level_.progress.IsEventDone(step.object) ? step.steps : step.otherwise;
        if (branch) return Run(*branch, go_on);
        break;
      }
      default: Change(step);
    }
  }
  if (const Action end = std::exchange(course->end, {})) end();
}

void Stage::Apply(const Steps& steps) {
  for (const Step& step : steps) {
    switch (step.verb) {
      case Verb::PLAY: level_.scene.Set(step.object, {.frame = LAST_FRAME}, step.here); break;
      case Verb::FADE: level_.scene.Set(step.object, {.alp = step.number}, step.here); break;
      case Verb::IF_DONE: {
        const auto& branch = level_.progress.IsEventDone(step.object) ? step.steps : step.otherwise;
        if (branch) Apply(*branch);
        break;
      }
      case Verb::WAIT:
      case Verb::SOUND:
      case Verb::SAY: break;
      default: Change(step);
    }
  }
}

void Stage::Change(const Step& step) {
  Scene& scene = level_.scene;
  switch (step.verb) {
    case Verb::SHOW: return scene.Set(step.object, {.alp = 1, .visible = true}, step.here);
    case Verb::HIDE: return scene.Set(step.object, {.alp = 0}, step.here);
    case Verb::ENABLE: return scene.Set(step.object, {.active = true, .input = true}, step.here);
    case Verb::DISABLE: return scene.Set(step.object, {.input = false}, step.here);
    case Verb::ACTIVATE: return scene.Set(step.object, {.visible = true, .active = true}, step.here);
    case Verb::DELETE: return scene.Delete(step.object, step.here);
    case Verb::PICTURE: return scene.Set(step.object, {.picture = step.value}, step.here);
    case Verb::FRAME: return scene.Set(step.object, {.alp = 1, .frame = int(step.number)}, step.here);
    case Verb::LOOP: return scene.PlayLooped(step.object, step.value, step.here);
    case Verb::TAKE:
      for (const auto& module : level_.modules()) {
        if (module->Take(step.object)) return;
      }
      return;
    case Verb::DO: return step.action(level_);
    default: return;
  }
}

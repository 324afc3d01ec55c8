#include "game/content/stage.h"

#include <algorithm>

#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/delays.h"

// --- A step

struct Step::Body {
  Run run;
  Mentions mentions;
  std::vector<Condition> branches;
};

namespace {

bool Names(const Step& step, Mention::Kind kind) {
  return std::ranges::count(step.mentions(), kind, &Mention::kind) > 0;
}

bool WaitsAfterFilm(const Steps& list) {
  const auto film = std::ranges::find_if(list, [](auto& step) { return Names(step, Mention::Kind::FILM); });
  return film != list.end() &&
         std::any_of(film + 1, list.end(), [](auto& step) { return Names(step, Mention::Kind::WAIT); });
}

}  // namespace

Step::Step(Run run, Mentions mentions, std::vector<Condition> branches)
    : Step(std::move(run), std::vector<Steps>(), std::move(mentions), std::move(branches)) {}

Step::Step(Run run, const std::vector<Steps>& lists, Mentions mentions, std::vector<Condition> branches) {
  for (const Steps& list : lists) {
    if (WaitsAfterFilm(list)) mentions.push_back({Mention::Kind::WAIT_AFTER_FILM, ""});
    for (const Step& step : list) {
      mentions.insert(mentions.end(), step.mentions().begin(), step.mentions().end());
      branches.insert(branches.end(), step.branches().begin(), step.branches().end());
    }
  }
  body_ = std::make_shared<Body>(Body{std::move(run), std::move(mentions), std::move(branches)});
}

Step::Step(const Step&) = default;
Step& Step::operator=(const Step&) = default;
Step::~Step() = default;

void Step::operator()(const Cue& cue, Action done) const {
  cue.Try([&] { body_->run(cue, std::move(done)); });
}
const Mentions& Step::mentions() const { return body_->mentions; }
const std::vector<Condition>& Step::branches() const { return body_->branches; }

// --- A list under way

namespace {

struct Course {
  Cue cue;
  Steps steps;  // a copy: the list may have been put together for this one time
  Action end;
};

void Continue(const std::shared_ptr<const Course>& course, std::size_t next) {
  if (next < course->steps.size()) {
    course->steps[next](course->cue, [course, next] { Continue(course, next + 1); });
  } else if (course->end) {
    course->end();
  }
}

}  // namespace

void Cue::Run(const Steps& steps, Action end) const {
  Continue(std::make_shared<const Course>(Course{*this, steps, std::move(end)}), 0);
}

void Cue::After(double seconds, Action then) const {
  if (!Plays() || seconds <= 0) return then();
  Action later = [cue = *this, then = std::move(then)] { cue.Try(then); };
  if (clock.empty()) return level.delays.DelayFunc(seconds, std::move(later));
  level.delays.DelayInBackground(seconds, std::move(later), clock);
}

void Cue::WithPlayer(const std::function<void(Action over)>& begin, Action then) const {
  if (!Plays()) return then();
  level.stage.Hold(act, -1);
  begin([&stage = level.stage, act = act, then = std::move(then)] {
    stage.Hold(act, 1);
    then();
  });
}

void Cue::Try(const Action& action) const {
  try {
    action();
  } catch (...) {
    level.stage.End(act);
    throw;
  }
}

// --- The stage

void Stage::Play(const Steps& steps, Action end) {
  const int act = ++last_act_;
  acts_[act] = 1;
  Lock();
  Cue{.level = level_, .act = act}.Run(steps, [this, act, end = std::move(end)] {
    End(act);
    if (end) end();
  });
}

void Stage::PlayBeside(const Steps& steps, Action end) { Cue{level_}.Run(steps, std::move(end)); }
void Stage::Apply(const Steps& steps) { Cue{level_, Cue::Mode::APPLY}.Run(steps); }
void Stage::Blend(const Steps& steps) { Cue{level_, Cue::Mode::BLEND}.Run(steps); }

void Stage::Hold(int act, int change) {
  const auto found = acts_.find(act);
  if (found == acts_.end()) return;  // given up, or a list beside the game
  found->second += change;
  Lock();
}

void Stage::End(int act) {
  if (acts_.erase(act) > 0) Lock();
}

void Stage::Lock() {
  const bool is_held = std::ranges::any_of(acts_, [](const auto& act) { return act.second > 0; });
  level_.input_lock.CustomLock(is_held, LOCK);
}

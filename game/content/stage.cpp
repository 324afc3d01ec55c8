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

void Step::operator()(const Cue& cue, Action done) const { body_->run(cue, std::move(done)); }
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
  if (clock.empty()) return level.delays.DelayFunc(seconds, std::move(then));
  level.delays.DelayInBackground(seconds, std::move(then), clock);
}

void Cue::WithPlayer(const std::function<void(Action over)>& begin, Action then) const {
  if (!Plays()) return then();
  const int held = locked;
  level.stage.Hold(-held);
  begin([&stage = level.stage, held, then = std::move(then)] {
    stage.Hold(held);
    then();
  });
}

// --- The stage

void Stage::Play(const Steps& steps, Action end) {
  ++playing_;
  Hold(1);
  Cue{.level = level_, .locked = true}.Run(steps, [this, end = std::move(end)] {
    --playing_;
    Hold(-1);
    if (end) end();
  });
}

void Stage::PlayBeside(const Steps& steps, Action end) { Cue{level_}.Run(steps, std::move(end)); }
void Stage::Apply(const Steps& steps) { Cue{level_, Cue::Mode::APPLY}.Run(steps); }
void Stage::Blend(const Steps& steps) { Cue{level_, Cue::Mode::BLEND}.Run(steps); }

void Stage::Hold(int change) {
  holding_ += change;
  level_.input_lock.CustomLock(holding_ > 0, "stage");
}

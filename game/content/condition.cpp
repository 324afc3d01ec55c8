#include "game/content/condition.h"

#include <algorithm>

#include "game/level.h"
#include "game/player/answers.h"
#include "game/player/progress.h"

struct Condition::Body {
  std::function<bool(Level&)> test;
  Mentions mentions;
};

namespace {

Mentions MentionsOf(const std::vector<Condition>& conditions) {
  Mentions all;
  for (const Condition& one : conditions) all.insert(all.end(), one.mentions().begin(), one.mentions().end());
  return all;
}

// The same events, of which none has to be done.
Mentions OnlyAskedFor(Mentions mentions) {
  for (Mention& mention : mentions) {
    if (mention.kind == Mention::Kind::NEED) mention.kind = Mention::Kind::EVENT;
  }
  return mentions;
}

}  // namespace

Condition::Condition() = default;
Condition::Condition(const char* event) : Condition(std::string(event)) {}
Condition::Condition(const std::string& event)
    : Condition([event](Level& level) { return level.progress.IsEventDone(event); },
                {{Mention::Kind::NEED, event}}) {}
Condition::Condition(std::initializer_list<Condition> all) : Condition(All(all)) {}
Condition::Condition(std::function<bool(Level&)> test, Mentions mentions)
    : body_(std::make_shared<Body>(Body{std::move(test), std::move(mentions)})) {}
Condition::Condition(const Condition&) = default;
Condition& Condition::operator=(const Condition&) = default;
Condition::~Condition() = default;

bool Condition::operator()(Level& level) const { return !body_ || body_->test(level); }

const Mentions& Condition::mentions() const {
  static const Mentions NONE;
  return body_ ? body_->mentions : NONE;
}

Condition Always() {
  return Condition([](Level&) { return true; });
}

Condition Never() { return Not(Always()); }

Condition Not(const Condition& condition) {
  return Condition([condition](Level& level) { return !condition(level); },
                   OnlyAskedFor(condition.mentions()));
}

Condition All(const std::vector<Condition>& conditions) {
  if (std::ranges::none_of(conditions, &Condition::IsGiven)) return Condition();
  const auto test = [conditions](Level& level) {
    return std::ranges::all_of(conditions, [&](const Condition& one) { return one(level); });
  };
  return Condition(test, MentionsOf(conditions));
}

Condition Any(const std::vector<Condition>& conditions) {
  const auto test = [conditions](Level& level) {
    return std::ranges::any_of(conditions, [&](const Condition& one) { return one(level); });
  };
  return Condition(test, OnlyAskedFor(MentionsOf(conditions)));
}

Condition Answered(std::string_view event, int answer) {
  const std::string name(event);
  return Condition([name, answer](Level& level) { return SavedAnswer(level.progress, name) == answer; },
                   {{Mention::Kind::EVENT, name}});
}

Condition Fears(Fear kind, std::string_view phobia, std::string_view otherwise) {
  const std::string name(phobia), replacement(otherwise), number = std::to_string(int(kind));
  return Condition(
      [=](Level& level) { return MainPhobia(level.progress, kind, replacement) == name; },
      {{Mention::Kind::PHOBIA, name, {}, number}, {Mention::Kind::PHOBIA, replacement, {}, number}});
}

Condition WasNoted(std::string_view event, std::string_view field) {
  return Condition([event = std::string(event), field = std::string(field)](Level& level) {
    return level.progress.Saved(event, field, false);
  });
}

Condition DoneIn(std::string_view record, std::string_view event) {
  const std::string type(record), name(event);
  return Condition([=](Level& level) { return level.progress.IsDoneIn(type, name); },
                   {{Mention::Kind::OTHERS_EVENT, name, {}, type}});
}

Condition HasTask(std::string_view task) {
  return Condition([name = std::string(task)](Level& level) { return level.progress.Task() == name; });
}

Condition InReplay() {
  return Condition([](Level& level) { return level.progress.IsReplay(); });
}

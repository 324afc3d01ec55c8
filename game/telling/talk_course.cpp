#include "game/telling/talk_course.h"

#include <algorithm>
#include <numeric>

#include "game/player/answers.h"
#include "game/player/progress.h"

TalkCourse::TalkCourse(const Talk& talk, const Progress& progress) : talk_(talk), progress_(progress) {
  for (const Page& page : talk.pages) {
    left_.emplace_back(page.answers.size());
    std::iota(left_.back().begin(), left_.back().end(), 0);
  }
}

bool TalkCourse::Holds(const Branch::Test& test) const {
  if (test.answer == 0) return progress_.IsEventDone(test.event) == test.holds;
  const int given = test.event.empty() ? last_answer_ : SavedAnswer(progress_, test.event);
  return (given == test.answer) == test.holds;
}

int TalkCourse::Follow(const std::vector<Branch>& branches, int otherwise) const {
  for (const Branch& branch : branches) {
    if (std::ranges::all_of(branch.tests, [this](const auto& test) { return Holds(test); }))
      return branch.next;
  }
  return otherwise;
}

// --- Questions

std::optional<int> TalkCourse::QuestionOf(int page) const {
  const int question = talk_.pages[page].again.value_or(page);
  return IsOver(question) || left_[question].empty() ? std::nullopt : std::optional(question);
}

const Answer& TalkCourse::Take(int question, int answer) {
  std::erase(left_[question], answer);
  last_answer_ = answer + 1;
  return talk_.pages[question].answers[answer];
}

// --- Skipping

bool TalkCourse::StopsSkip(int page) const {
  return QuestionOf(page) || talk_.pages[page].act == Page::Act::TASK || talk_.pages[page].never_skips;
}

bool TalkCourse::MaySkip(int page) const {
  const Page& now = talk_.pages[page];
  return !StopsSkip(page) || (now.default_answer > 0 && !now.never_skips);
}

int TalkCourse::SkipFrom(int page) const {
  // Pages may lead in a circle.
  for (std::size_t i = 0; i < talk_.pages.size() && !IsOver(page); ++i, page = Next(page)) {
    if (StopsSkip(page)) return page;
  }
  return int(talk_.pages.size());
}

// --- Who is there

std::vector<int> TalkCourse::Ways(const std::vector<Branch>& branches, int otherwise,
                                  bool minds_events) const {
  const auto is_open = [&](const Branch::Test& test) { return !minds_events || test.event.empty(); };
  const auto may_hold = [&](const Branch::Test& test) { return is_open(test) || Holds(test); };
  std::vector<int> ways;
  for (const Branch& branch : branches) {
    if (!std::ranges::all_of(branch.tests, may_hold)) continue;
    ways.push_back(branch.next);
    if (std::ranges::none_of(branch.tests, is_open)) return ways;
  }
  ways.push_back(otherwise);
  return ways;
}

std::vector<bool> TalkCourse::Reached(bool minds_events) const {
  std::vector<bool> reached(talk_.pages.size());
  std::vector<int> ahead = Ways(talk_.beginnings, 0, minds_events);
  while (!ahead.empty()) {
    const int number = ahead.back();
    ahead.pop_back();
    if (IsOver(number) || reached[number]) continue;
    reached[number] = true;
    const Page& page = talk_.pages[number];
    if (const auto question = QuestionOf(number)) {
      for (const Answer& answer : talk_.pages[*question].answers) ahead.push_back(answer.next);
      if (!page.again) continue;
    }
    std::ranges::copy(Ways(page.branches, page.next, minds_events), std::back_inserter(ahead));
  }
  return reached;
}

std::vector<std::string> TalkCourse::Speakers() const {
  // A page that the file never leads to is one that the room leads to.
  const std::vector<bool> ever = Reached(false), now = Reached(true);
  std::vector<std::string> speakers;
  for (int page = 0; !IsOver(page); ++page) {
    const std::string& speaker = talk_.pages[page].speaker;
    const bool is_new = std::ranges::find(speakers, speaker) == speakers.end();
    if (is_new && (now[page] || !ever[page])) speakers.push_back(speaker);
  }
  return speakers;
}

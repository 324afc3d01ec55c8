// The way that the player takes through a conversation: which page follows, which answers are left, where a skip
// leads. It shows nothing and saves nothing.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/telling/talk.h"

class Progress;

class TalkCourse {
 public:
  TalkCourse(const Talk& talk, const Progress& progress);

  bool IsOver(int page) const { return page >= int(talk_.pages.size()); }
  int First() const { return Follow(talk_.beginnings, 0); }
  int Next(int page) const { return Follow(talk_.pages[page].branches, talk_.pages[page].next); }
  // In the order in which they speak, without those whom the events rule out.
  std::vector<std::string> Speakers() const;

  // The page whose answers are on offer with this one; none when it has none, or when all were taken.
  std::optional<int> QuestionOf(int page) const;
  // Of its answers, those that were not taken yet, from 0.
  const std::vector<int>& Left(int question) const { return left_[question]; }
  const Answer& Take(int question, int answer);

  // Not while the player has something to do, unless it is a question that a skip may answer.
  bool MaySkip(int page) const;
  // Where a skip that gets to this page comes to rest: there, or at the next one that it may not pass over, or at the
  // end.
  int SkipFrom(int page) const;

 private:
  bool Holds(const Branch::Test& test) const;
  int Follow(const std::vector<Branch>& branches, int otherwise) const;
  bool StopsSkip(int page) const;
  // The pages that a way may lead to, whatever the player answers; with or without a look at the events.
  std::vector<int> Ways(const std::vector<Branch>& branches, int otherwise, bool minds_events) const;
  std::vector<bool> Reached(bool minds_events) const;

  const Talk& talk_;
  const Progress& progress_;
  std::vector<std::vector<int>> left_;
  int last_answer_ = 0;  // from 1; 0 before the first
};

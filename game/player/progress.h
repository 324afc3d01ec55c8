// The saved progress: one record per story line, with an entry for every event, whose flags tell whether the step was
// started and done, and a common part for what belongs to the line as a whole.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/value.h"

class Level;

class Progress {
 public:
  explicit Progress(Level& level) : level_(level) {}

  // The story line in play: "bar", "std", "ext" or "scr"; empty in the menu until a replay starts.
  std::string current;
  bool IsReplay() const { return current == "scr"; }

  // --- Steps of the line in play

  // Only records the step; the caller then runs its handlers with Events::CallEventHandler.
  void SetEventDone(const std::string& event);
  bool IsEventDone(const std::string& event) const { return IsDoneIn(current, event); }
  bool AllDone(const std::vector<std::string>& events) const;
  void SetEventStart(const std::string& event);
  bool IsEventStart(const std::string& event) const;

  // The entry of an event, made when it is missing. Scenes keep fields of their own in it. It is taken to be
  // changed, and saved soon.
  Value& Entry(const std::string& event);
  // Such a field: null, or the other value, as long as there is none.
  const Value* Saved(const std::string& event, const std::string& field) const;
  template <class T>
  auto Saved(const std::string& event, const std::string& field, T otherwise) const {
    const Value* entry = Find(current, event);
    return entry ? Read(*entry, field, otherwise) : Read(Value(), field, otherwise);
  }
  Value& Record() { return Record(current); }
  Value& Common() { return Common(current); }
  // "level1" and so on; in a replay the chapter that is played again.
  std::string Chapter() const;

  // What the player has been told to do. Each line has a task of its own, which ends with a chapter, a reset or a
  // relaunch. Empty for none.
  std::string Task() const;
  void SetTask(const std::string& task);

  // --- Any line, by its name

  bool IsDoneIn(const std::string& type, const std::string& event) const;
  // For a line that is about to be entered.
  void SetTaskIn(const std::string& type, const std::string& task);
  // It was begun, and goes on.
  bool IsUnderWay(const std::string& type) const { return CommonFlag(type, "gamestart"); }
  // It was played to its end, now or in an earlier game.
  bool IsWon(const std::string& type) const { return CommonFlag(type, "gamewin"); }

  // An entry, or the common part; null when there is none.
  const Value* Find(const std::string& type, const std::string& event) const;
  Value& Record(const std::string& type);
  Value& Common(const std::string& type) { return Record(type)["common"]; }

  // --- Changes

  // After a change of anything else in the saved state.
  void SaveSoon();
  // Grows with every change.
  std::uint64_t Version() const { return version_; }
  // Those who keep it on the disk, and those who follow the story.
  std::function<void()> on_change;
  std::function<void(const std::string& event)> on_done;

 private:
  bool CommonFlag(const std::string& type, const char* flag) const;

  Level& level_;
  std::uint64_t version_ = 0;
  // Where each event stood in its record when it was last looked for. Only a guess, which saves the search.
  mutable std::unordered_map<std::string, std::size_t> positions_;
};

// The saved progress: one record per progress type, with an entry for every event, whose flags tell whether
// the step was started and done. Kept on the disk as the game goes on, so that a player who is thrown out at
// any moment finds everything as it was.
#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/value.h"

class Level;

class Progress {
 public:
  explicit Progress(Level& level) : level_(level) {}

  // The progress type in play: "bar", "std", "ext" or "scr"; empty in the menu until a replay starts.
  std::string current;
  bool IsReplay() const { return current == "scr"; }

  // Only records the step; the caller then runs its handlers with Events::CallEventHandler.
  void SetEventDone(const std::string& event);
  bool IsEventDone(const std::string& event) const;
  bool AllDone(const std::vector<std::string>& events) const;
  void SetEventStart(const std::string& event);
  bool IsEventStart(const std::string& event) const;

  // The entry of an event, made when it is missing. Scenes keep fields of their own in it. It is taken to be
  // changed, and saved soon.
  Value& Entry(const std::string& event);
  // An entry of any type, or its "common" part; null when there is none.
  const Value* Find(const std::string& type, const std::string& event) const;
  // The record of the type in play, and its common part.
  Value& Record();
  Value& Common() { return Record()["common"]; }
  // "level1" and so on; in a replay the chapter that is played again.
  std::string Chapter() const;

  // Off in the menu. While it is on, every step is written as soon as the player has the game in hand again:
  // a step under way when the game is killed is one that the player takes again.
  void SetAutosave(bool on) { autosave_ = on; }
  void Save();
  // After a change of anything else in the saved state.
  void SaveSoon();
  // Grows with every such change.
  std::uint64_t Version() const { return version_; }

 private:
  void SaveWhenFree();

  Level& level_;
  bool autosave_ = false;
  std::uint64_t version_ = 0;
  // Where each event stood in its record when it was last looked for. Only a guess, which saves the search.
  mutable std::unordered_map<std::string, std::size_t> positions_;
};

// What the player reads in a scene: notes, letters and photos that open large, and the thoughts on the black
// bar.
#pragma once

#include <set>
#include <string>

#include "engine/scene/scene.h"

class Level;

// How a thought is shown.
struct Thought {
  bool in_every_mode = false;  // also where the player wants to read none
  std::string icon = {};
  int variants = 1;     // texts KEY_1 to KEY_n, one after the other
  bool random = false;  // in any order, but never the same twice in a row
};

class Notes {
 public:
  explicit Notes(Level& level) : level_(level) {}

  // A note is a small picture, "spr_chest_letter", with a shadow, "spr_chest_letter_shadow", and a large
  // picture, "spr_chest_letter_big", that it grows into.
  void NoteScale(bool open, const std::string& note, bool silent = false, Action end = {});
  // The same for one that comes up where it will lie, and silently.
  void NoteFade(bool open, const std::string& note, Action end = {});
  // At once, when the zone closes that it lies in.
  void NoteScaleClose(const std::string& note);
  bool NoteIsClose() const { return open_.empty(); }
  // From the click that opens one to the click that puts it away.
  bool IsReading() const { return is_reading_; }
  // The small picture of the open note, if any.
  const std::string& GetOpenNote() const { return open_; }
  // Its large picture, which a click puts away; empty when none is open.
  std::string GetLargeNote() const { return open_.empty() ? "" : open_ + "_big"; }

  void ShowBbt(const std::string& text, const Thought& thought = {});

 private:
  Action AtEnd(bool open, const std::string& note, Action end);
  std::string NextVariant(const std::string& text, const Thought& thought);

  Level& level_;
  std::string open_;
  bool is_reading_ = false;
  std::set<std::string> touched_;  // notes that were open once
};

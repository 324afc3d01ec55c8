// A content module: a room ("rm_"), a hidden-object scene ("ho_"), a mini-game ("mg_") or a chapter's combination
// module ("level1_inv"). The framework calls these operations; what a module does not define does nothing.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Level;

class Module {
 public:
  Module(Level& level, std::string name) : name(std::move(name)), level(level) {}
  virtual ~Module() = default;
  Module(const Module&) = delete;

  const std::string name;  // also that of its scene object

  // Once per level start, before the profile is loaded: binds input, defines zones and registers the handlers of
  // events. Reads no progress.
  virtual void Init() {}
  // After the progress is loaded and the past events are queued, before the first room is entered.
  virtual void Load() {}

  // Around a room switch: as it starts to leave, when it is hidden, before it shows, when it takes input.
  virtual void PreClose() {}
  virtual void Close() {}
  virtual void PreOpen() {}
  virtual void Open() {}

  // The reset and the skip button, with the event "win_" and the mini-game's name.
  virtual void Reset(const std::string& /*event*/) {}
  virtual void Skip(const std::string& /*event*/) {}
  // Solves the part in play of a puzzle that has several.
  virtual void SkipPuzzlePart() {}
  // Joined to the key of the rules text, for a mini-game with several stages.
  virtual std::string GetInfo() { return ""; }
  // True when it plays something of its own first and then calls `repeat` for the hint.
  virtual bool AnmForHint(const Action& /*repeat*/) { return false; }
  // The player has chosen how hard the step is; the choice is saved in "difficult" of the progress record.
  virtual void ChangeDifficult(const std::string& /*event*/) {}
  // The answer to the message that asks whether to go on.
  virtual void see_continue(bool /*yes*/) {}

  // The back key of a phone, when nothing lies over the room; false for a room without a way back of its own.
  virtual bool GoBack() { return false; }

  // An inventory item was dropped on the scene. True when the drop applied.
  virtual bool UseItem(const std::string& /*item*/) { return false; }

  // The room that a finished hidden-object scene returns to.
  std::string exitroom;

 protected:
  Level& level;
};

// What a zoom zone, or the panel of a composite item, does when it opens and closes; what is not set does nothing.
struct ZoneCallbacks {
  Action PreOpen, Open, PreClose, Close;
};

// The frame of a mini-game that is shown as a room. A puzzle derives from it and tells how it starts, how it
// is put back to a saved state, and how it is solved; the buttons, the recharge of the skip and the way out
// are the same for all.
#pragma once

#include <string>

#include "game/places/module.h"

class MiniGame : public Module {
 public:
  // `name` is "mg_shrine"; the player leaves to the room when it is won.
  MiniGame(Level& level, const std::string& name, const std::string& exit_room);

  void Init() override;
  void PreOpen() override;
  void Open() override;
  void PreClose() override;
  void Reset(const std::string& event) override;
  void Skip(const std::string& event) override;

 protected:
  // The puzzle's state, saved with the player. StartPuzzle writes the first one.
  Value& State();
  virtual void StartPuzzle() = 0;
  // Puts the objects as the state says.
  virtual void ShowPuzzle() = 0;
  // The state of the solved puzzle, for the skip button.
  virtual void SolvePuzzle() = 0;

  // Called by the puzzle when the player has solved it.
  void Win();
  std::string Event() const;

 private:
  bool won_ = false;
};

// Moves the story forwards and backwards without playing it. The panels, the keys and the bot all go through here.
//
// Events are counted from 0, in the order of the level's list.
#pragma once

#include <string>
#include <vector>

class Level;

class Stepping {
 public:
  // `reports`: a phone tells its platform of what is completed, as if it had been played.
  explicit Stepping(Level& level, bool reports = true) : level_(level), reports_(reports) {}

  // The first event that is not done; the last of all when everything is.
  std::size_t ProgressFind() const;
  // Null for a position beyond the list.
  const std::string* EventAt(std::size_t position) const;
  bool IsAllDone() const;

  // Completes that event, with all that follows from it in the places on the screen. Whoever could not get from here to
  // where the story goes on is taken there.
  void Complete(const std::string& event);
  void Complete(const std::vector<std::string>& events);
  // Completes the next event.
  void Step();
  // The event becomes the last one that is done: all before it are completed, or those after it are undone, up to the
  // first that is not done. What was done ahead of that stays. Whoever goes back starts the level again, so that every
  // place is as it was then. The frame story stands still instead, until it is clicked.
  void GoTo(std::size_t last);
  // The event becomes the next one to do.
  void InsertFastExecuterFunc(const std::string& event);

  // A switch for the Insert key.
  bool InsertFastExecuter = false;

  bool is_progress_executing_now() const { return executing_; }

 private:
  void GoOnFrom(std::size_t next);  // the next one to do
  void Undo(std::size_t first, std::size_t last);
  void StartAgain();
  bool RestartsAtOnce() const;
  void Restart();
  void OfferStart();
  std::string PlaceOfNextStep() const;
  std::string PlaceOfEnding() const;
  // Where the story goes on; empty when the player can get there from here.
  std::string PlaceToGoTo() const;

  Level& level_;
  const bool reports_;
  bool executing_ = false;
};

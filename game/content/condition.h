// When a row is possible, or which way a list of steps goes.
//
//   "use_axe"                         the event is done
//   {"use_idol1", "use_idol2"}        all of them
//   {"get_key", Not("use_key")}       Any({"use_eye", "use_horn"})       Answered("choice_1_1", 2)
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/content/mention.h"
#include "game/player/phobias.h"

class Level;

class Condition {
 public:
  // Holds always, and tells a row that nothing was asked for.
  Condition();
  Condition(const char* event);                     // NOLINT: an event is written as its name
  Condition(const std::string& event);              // NOLINT
  Condition(std::initializer_list<Condition> all);  // NOLINT
  // For what no other word says. It is asked again whenever the saved state has changed, and only then.
  explicit Condition(std::function<bool(Level& level)> test, Mentions mentions = {});
  Condition(const Condition&);
  Condition& operator=(const Condition&);
  ~Condition();

  bool operator()(Level& level) const;
  bool IsGiven() const { return body_ != nullptr; }
  const Mentions& mentions() const;

 private:
  struct Body;
  std::shared_ptr<const Body> body_;
};

Condition Always();
Condition Never();
Condition Not(const Condition& condition);
Condition All(const std::vector<Condition>& conditions);
Condition Any(const std::vector<Condition>& conditions);

// The answer, from 1, that was given in the talk or the timed choice of the event. Never holds before there is one.
Condition Answered(std::string_view event, int answer);
// The player's phobia of that kind is this one, "rats". Whoever has chosen none fears `otherwise`.
Condition Fears(Fear kind, std::string_view phobia, std::string_view otherwise);
// An event of the chapters, "std", or of the frame story, "bar", wherever the player is.
Condition DoneIn(std::string_view record, std::string_view event);
// What TakeNote (steps.h) or a search has noted.
Condition WasNoted(std::string_view event, std::string_view field);
// The task that the player has now.
Condition HasTask(std::string_view task);
// A scene or mini-game is played again from the archive, or a room is revisited.
Condition InReplay();

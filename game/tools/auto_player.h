// The bot as the keys and the panels know it. What plays lies in bot/.
#pragma once

class AutoPlayer {
 public:
  virtual ~AutoPlayer() = default;
  virtual void BotStart() = 0;
  virtual void BotStop() = 0;
  // The T key: starts, stops, or frees itself from a step that did not come to its end.
  virtual void Toggle() = 0;
  // The Enter key: one find of the search on the screen.
  virtual void BotStepHo() = 0;
};

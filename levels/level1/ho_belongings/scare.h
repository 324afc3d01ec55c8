// At the sixth find the player's fear leaps out of the backpack. It is beaten off by clicking circles that come and go
// in turn: three, then it bites, and three more. The fight cannot be lost, and begins anew when it was left.
#pragma once

#include "game/content/seek.h"

class BelongingsScare : public Actor {
 public:
  explicit BelongingsScare(Place& place);

  static Condition IsDue();
  static std::vector<Seek::Clue> Circles();

 private:
  void Begin();
  void BeginWave(std::vector<int> circles);
  void ShowNextCircle();
  void HideCircle();
  void Hit(int circle);
  void PreOpen() override;
  void PreClose() override;

  const Steps leap_, bite_;
  Action win_;
  bool fighting_ = false;
  std::vector<int> circles_;  // still to be hit in this wave
  std::size_t next_ = 0;      // among them
  int shown_ = 0;
};

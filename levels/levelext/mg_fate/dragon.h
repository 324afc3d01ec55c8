// One of the three who eat whatever is meant for the morning. It hangs from far above, like a pendulum, so that it flies
// in an arc over the rising lanes. At the end of its swing it is gone among the clouds, and comes out of them at the start.
//
//   dragon 1: obj_fate_dragon_1 turns, spr_fate_dragon_1 is taken and lights up, and fx_fate_dragon_catch_1 are the crumbs
#pragma once

#include <algorithm>
#include <string>

#include "engine/scene/scene.h"

// A value that can go evenly to another one.
struct Gliding {
  double value = 0, to = 0, left = 0;  // seconds

  void Set(double now) { *this = {now}; }
  void GoTo(double where, double seconds) { *this = {seconds > 0 ? value : where, where, seconds}; }
  void Pass(double seconds) {
    if (left <= 0) return;
    value += (to - value) * std::min(1.0, seconds / left);
    left -= seconds;
  }
};

class Dragon {
 public:
  explicit Dragon(int which);

  // `swing` is how long one that begins takes for as much as a player can turn it.
  void Pass(double seconds, double swing);
  void Show(Scene& scene) const;

  // The player turns it with the pointer; to the right is to the right.
  void Take(double pointer, double x);
  void Turn(double pointer);
  // It flies on from there.
  void LetGo() { held_ = false; }
  bool IsHeld() const { return held_; }

  // It eats with all of itself, from the jaws to the tail.
  bool Bites(Vec thing) const;
  // It opens its mouth, and crumbs are left there. It is gone for a moment, and then begins its swing anew.
  void Eat(Vec at);
  bool IsGone() const;
  // At a reset, where it waits until all begins anew.
  void GoToStart();
  void Begin();

  const std::string number, name;

 private:
  // From where it is to the end.
  void Swing(double seconds);
  bool IsAtEnd() const;

  const Vec pivot_;
  const double size_, start_, end_;
  Gliding angle_;
  Vec crumbs_{};
  bool held_ = false;
  double grip_ = 0;        // from the pointer to the dragon
  double since_gone_ = 9;  // seconds
  double rest_ = 0;        // before it flies again
  double clear_ = 0;       // out of the clouds, from 0 to 1
  double time_ = 0;
};

// A lock of several wheels. A click turns a wheel on by one sign, and after the last comes the first; the right signs open
// it.
#pragma once

#include "game/content/puzzle.h"

class CodeLock : public Puzzle {
 protected:
  struct Wheel {
    std::string object;  // is clicked
    int start, wanted;   // signs, from 1 in the order in which they come
  };
  CodeLock(Place& place, const Setting& setting, std::vector<Wheel> wheels, int signs);

  // From that sign to the next one.
  virtual Steps TurnOn(const std::string& wheel, int from) = 0;
  // At once.
  virtual void DrawWheel(const std::string& wheel, int sign) = 0;

 private:
  Value Signs(int Wheel::*sign) const;
  Value Start() const override { return Signs(&Wheel::start); }
  Value Solution() const override { return Signs(&Wheel::wanted); }
  void Draw() override;
  std::vector<std::string> Hint() const override;
  void Click(std::size_t wheel);

  const std::vector<Wheel> wheels_;
  const int signs_;
};

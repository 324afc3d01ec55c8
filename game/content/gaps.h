// A puzzle of things that are dragged into their gaps, each into its own: cuttings on a page, a diary. The state lists
// those that are in place, as they came.
#pragma once

#include "game/content/puzzle.h"

class Gaps : public Puzzle {
 protected:
  struct Thing {
    std::string name;    // in the state
    std::string object;  // what is dragged
    std::string gap;     // where it belongs
  };
  struct Manner {
    std::string taken = {}, let_go = {};  // sounds
    bool remarks_miss = false;            // a drop beside the gap is a wrong use
  };
  // In the order of the hints.
  Gaps(Place& place, const Setting& setting, std::vector<Thing> things, const Manner& manner);

  // What is seen as it comes into its gap.
  virtual Steps Settle(const Thing& thing) = 0;
  // What is seen when it lies in its place again after a miss.
  virtual Steps ComeBack(const Thing& /*thing*/) { return {}; }
  // Whether it can be had now.
  virtual bool IsOffered(const Thing& /*thing*/) const { return true; }

  const std::vector<Thing>& things() const { return things_; }
  bool IsPlaced(const Thing& thing) const;

 private:
  Value Start() const override { return Value::array(); }
  Value Solution() const override;
  bool IsSolved() const override { return State().size() == things_.size(); }
  std::vector<std::string> Hint() const override;

  const std::vector<Thing> things_;
};

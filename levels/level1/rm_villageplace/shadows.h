// From the ghost's second talk until her death is told, the creature that the player fears goes by in the fog, once at
// each visit.
#pragma once

#include "game/content/place.h"

namespace level1 {

class ShadowsInTheFog : public Actor {
 public:
  explicit ShadowsInTheFog(Place& place);

 private:
  void Refresh() override;
  void PreOpen() override;
  void ComeBy();
  void ComeByIn(double seconds);

  const Condition haunted_;
  const Step going_by_;
  bool was_haunted_ = false;
  bool thinks_ = false;  // of the first one, whichever visit brings it
};

}  // namespace level1

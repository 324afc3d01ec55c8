#include "levels/gestures.h"

#include "game/content/director.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/player/progress.h"

Step PutDown(Name item, Name picture, Here here) {
  return InOrder({Bring(item, picture, here), Fade(picture, 1, 0.25, here)});
}

Step HideThought() {
  return Do([](Level& level) { level.interface.BBTHide(); });
}

Step Rock(Name object, double ang, Here here) {
  constexpr Curve SOFTLY = Curve::EASE_IN_OUT;
  return Animate(
      object, Track::ANGLE,
      {{0.15, ang, SOFTLY}, {0.4, -0.7 * ang, SOFTLY}, {0.6, 0.3 * ang, SOFTLY}, {0.75, 0, SOFTLY}}, here);
}

Step TakeAtCost(Name event) {
  return Do([event = std::string(event)](Level& level) {
    if (!level.progress.IsEventDone(event) && level.energy.CheckEnergy(event)) level.director.Take(event);
  });
}

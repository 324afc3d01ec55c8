// The touch panel's status: the place, the next step, the chapter, and the frame rate, which may stay on the screen when
// the buttons are hidden.
#pragma once

#include "game/tools/frame_rate.h"

class Level;
class Scene;
class Stepping;

class TouchStatus {
 public:
  TouchStatus(Level& level, const Stepping& stepping);

  void CheIOS_fps();  // brings it up to date
  void FollowButtons(bool shown);

 private:
  void CheIOS_checkFps();
  void CheIOS_fpsChange();
  void StopFps();
  void PutFps(bool in_buttons);

  Level& level_;
  Scene& scene_;
  const Stepping& stepping_;
  FrameRate frame_rate_;
  bool show_fps_ = false;  // always
};

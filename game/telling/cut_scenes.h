// A video of the story: everything else steps aside for it, and the player may skip it.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Level;

class CutScenes {
 public:
  explicit CutScenes(Level& level) : level_(level) {}

  // With a sound of its own, below "common/audio/". The end runs once, whether the video played out or was
  // skipped. A video that is asked for while another one leaves the screen follows it.
  void Play(const std::string& video, const std::string& sound, Action end, Here here = Here::current());

 private:
  void End(const std::string& video, const std::string& sound, const Action& end);

  Level& level_;
  bool playing_ = false;
};

// All that runs in a scene: timers, property animations, frame animations, videos and calls on every frame.
#pragma once

#include <vector>

#include "engine/scene/scene.h"

struct Scene::Run {
  enum class What { TIMER, MOTION, SEQUENCE, VIDEO, CALL };

  Object* object = nullptr;  // null for an object that was missing: only the end action is due
  What what = What::TIMER;
  double seconds = 0, passed = 0;
  bool loop = false, running = true;
  bool waited_for = true;
  Action end;
  std::uint64_t serial = 0;  // in the order of starting
  Track track = Track::X;    // of a motion
  std::vector<Key> keys;
  Sequence sequence;  // of a frame animation
  bool drawn = true;  // the frames are there; otherwise the picture sways
  std::function<void(double seconds)> call;
};

struct Scene::Clock {
  std::vector<Run> runs;
  std::uint64_t next_serial = 1;

  Run& Start(Run run);
  Run* Find(const Object* object, Run::What what);
  Run* Find(std::uint64_t serial);
  void Stop(const Object* object, Run::What what);
  void Forget(std::uint64_t object_id);
};

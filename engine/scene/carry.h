// An object that the player carries with the pointer: it is taken on the press, goes along in the grip that it was
// taken with, and on the release either stays or goes back to where it came from.
//
//   Carry(scene, input, "key", {.on_drop = [&] { return input.Overlap("key", "lock") && Unlock(); }});
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/input.h"
#include "engine/scene/scene.h"

enum class Axis { BOTH, X, Y };

struct Carrying {
  // What moves, if that is not the object pressed: a landscape behind a pane.
  std::string moves{};
  Axis axis = Axis::BOTH;
  // Where its position may lie, in the space of its parent. Across its axis they do not count.
  std::optional<Rect> bounds{};
  // At a bound the grip slips, so that it comes back as soon as the pointer turns: a view, unlike a handle.
  bool slips = false;
  // A movement past a bound is not made at all, so that it may stop short of it.
  bool stops_short = false;
  // It lies on top of its siblings until it is put down.
  bool lifted = true;

  Action on_take{};
  Action on_move{};
  // Whether it stays; without this it always does. May delete the object or send it elsewhere. A release without
  // any movement is a drop as well.
  std::function<bool()> on_drop{};
  // After a miss, when it lies in its place again.
  Action on_back{};
};

// Takes over the object's press, drag and drop. Its `input` says whether it can be taken.
void Carry(Scene& scene, Input& input, const std::string& object, Carrying carrying,
           Here here = Here::current());

// What may open over what. The whole rule:
//
// - Whatever opens ends a drag, and what the player only looks at makes way for it (the table in overlays.cpp).
// - What the story waits for, such as a conversation, a film, the win card or the task card, stays until it is
//   answered. No stray press reaches it, and no way leads past it into another room; but the win card lets the player
//   look at his awards, and is there again when he comes back.
// - Windows open over everything and lie above everything, locks included.
// - The back key closes what lies on top, as a click would. Where nothing does, and over a talk or a choice, it opens the
//   menu. It breaks into nothing that plays.
// - Under the spinner of the phone nothing can be done at all.
//
// An overlay comes under the rule by entering the interface's list. One that the table does not know is waited for.
#pragma once

#include <string>

class Level;

class Overlays {
 public:
  explicit Overlays(Level& level) : level_(level) {}

  // Whether the player looks freely at the room, or at its top zone or panel: nothing lies over it that waits
  // for a click, nothing plays or changes, and the hand is empty. Thoughts, tooltips and award cards come and
  // go by themselves and do not count, nor does a film that fades away. Cheap enough for every frame.
  bool IsClear() const;
  // Whether the story waits for something on the screen.
  bool IsWaiting() const;
  // Whether the game waits for the platform, and the player for the game.
  bool IsOnHold() const;
  // Whether the player may step out of the story, into the credits or another bonus room.
  bool MayLeave() const;

  // The widget is about to open.
  void MakeWayFor(const std::string& widget);
  // Another room, or a zone, is about to open.
  void MakeWayForPlace();
  // The room is about to be left for a bonus room.
  void PutAway();
  // The back key; false when nothing lies over the place, so that the key is the place's own.
  bool StepBack();

 private:
  bool HoldsPlayer() const;
  bool IsUnderWay() const;
  bool IsFilm() const;
  void Close(int kinds, const std::string& except = "");

  Level& level_;
};

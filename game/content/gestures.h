// Small steps that many places share.
#pragma once

#include "game/content/steps.h"

// The item comes from the pointer and turns into its large picture.
Step PutDown(Name item, Name picture, Here here = Here::current());
// A composite item has a new picture in the bar, without the layers of its parts: RepaintItem("pumpkin", "pumpkinhead").
Step RepaintItem(Name item, Name picture, Here here = Here::current());
// What the Get row of the event gives is taken now, as by a click: if there is the energy for it.
Step TakeAtCost(Name event);

// It tips by the angle, swings back and comes to rest upright.
Step Rock(Name object, double ang, Here here = Here::current());
// Something small comes up for a moment: an outline, a spark.
Step Glimmer(Name light, Here here = Here::current());
// It is there at once and dies away: a shot, a spark, a camera's flash.
Step Flash(Name light, double seconds = 0.5, Here here = Here::current());
// It fades out, changes where nobody sees it, and fades in again.
Step ChangeUnseen(Name object, const Steps& change, double seconds = 0.3, Here here = Here::current());
// A light flares up behind what has come into a list or a frame.
Step Flare(Name picture, Here here = Here::current());

// It takes on another picture for so long, and rests in its own as long again: wings, a blink.
Step TakePose(Name figure, Name pose, double seconds, Here here = Here::current());
// Its eyes shut for a moment, whatever its pose, if that has a state "blink" (look/people.md). For an Idle row.
Step Blink(Name figure, Here here = Here::current());

// One goes nearer to a point of the place, which comes to the middle of the window; and back.
Step LookAt(Name place, Vec point, double zoom, double seconds, Curve curve = Curve::EASE_IN_OUT,
            Here here = Here::current());
Step StepBack(Name place, double seconds, Curve curve = Curve::EASE_IN_OUT, Here here = Here::current());

// A lid turns on its hinge until only its edge is seen, and its other side comes round: a picture of its own, which the
// scene data folds away with scale="1 0".
Step LiftLid(Name lid, Name open, double seconds = 0.4, Here here = Here::current());
// The same for a door, with scale="0 1". It opens `to` the width of its picture; below 0 to the other side.
Step SwingDoor(Name door, Name open, double to = 1, double seconds = 0.4, Here here = Here::current());
// Both doors of "spr_locker": spr_locker_left with spr_locker_left_open, and spr_locker_right.
Step SwingDoors(Name doors, double seconds = 0.4, Here here = Here::current());
// A page or a flap turns on its hinge and shows its other side, a picture beside it. It ends at that scale, which is below
// 0 across the hinge: {-1, 1} for a page.
Step TurnOver(Name object, Name other_side, Values to, double seconds = 0.3, Here here = Here::current());
// The picture, whose anchor is its left end, reaches from one point to the other: a rope, a line.
Step Stretch(Name picture, Vec from, Vec to, Here here = Here::current());

// The whole place goes dark: "attic" for its <dark name="spr_attic_dark"/>.
Step GoDark(Name place, Here here = Here::current());

// One of them, by chance.
Step AnyOf(const Steps& steps);
// The player may go on meanwhile, but the list waits for them. The content check cannot look into it.
Step AtLeisure(const Steps& steps);

// Something that is so for a while and is kept nowhere: at each start of the level it does not hold yet.
class Passing {
 public:
  Step Begins() const { return Become(true); }
  Step Ends() const { return Become(false); }
  operator Condition() const;  // NOLINT: it stands among the events

 private:
  Step Become(bool holds) const;

  std::shared_ptr<bool> holds_ = std::make_shared<bool>();
};

// The thought on the black bar goes at once, because something is about to be seen there.
Step HideThought();
// One of the texts TEXT_1 to TEXT_n, by chance and in every game mode.
Step TellAnyOf(Name text, int count, Here here = Here::current());
// Until the player has clicked the object, which takes input only meanwhile.
Step WaitForClick(Name object, Here here = Here::current());

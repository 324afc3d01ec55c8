// Small steps that many places share.
#pragma once

#include "game/content/steps.h"

// The item comes from the pointer and turns into its large picture.
Step PutDown(Name item, Name picture, Here here = Here::current());
// The thought on the black bar goes at once, because something is about to be seen there.
Step HideThought();
// It tips by the angle, swings back and comes to rest upright.
Step Rock(Name object, double ang, Here here = Here::current());
// What the Get row of the event gives is taken now, if there is the energy for it.
Step TakeAtCost(Name event);

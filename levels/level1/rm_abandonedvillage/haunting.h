// What haunts the village street: the three monsters, and shadows that belong to nobody.
#pragma once

#include "game/content/rows.h"

namespace level1::haunting {

// The monsters, in the order of the story.
Step Breathe();
// They turn on whoever disturbs them, and sink into the gates.
Step Pounce();
Step CloseIn();
Step LeanOver();
Step Flinch();
// From then on they stand in the middle of the street.
Step HoldStreet();
Step Threaten();
Step ShrinkBack();

// Now and then one of the player's own fears passes, and one of the three.
Row CreatureShadows();
Row MonsterShadows();

}  // namespace level1::haunting

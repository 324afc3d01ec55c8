// What the touch panel's other lists have to choose from.
#pragma once

#include "game/tools/choices.h"

class Tools;
class TouchLog;

Choices EnergyChoices(Level& level, TouchLog& log);
Choices PlacementChoices();
// Collectibles, awards, the back key.
Choices ExampleChoices(Tools& tools);

// Who plays: the change from one player to another, and what has to be settled at launch before anybody plays.
#pragma once

#include <string>

class Level;

// Makes the player current: one that is new starts with fresh defaults, any other goes on where he was. Then everybody
// hears "Event_Profile_Set".
void ProfileSet(Level& level, const std::string& name, bool is_new = false);

// Once per launch, when the main menu opens first: one notice after the other, then the player.
void CheckForceFullScreen(Level& level);
void SoundDeviceCheck(Level& level);

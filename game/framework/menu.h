// The menu level: the intro, the main menu and the bonus rooms.
#pragma once

class Level;

// Loads the player and the menu's rooms and enters the first: the intro at launch, the main menu when a game
// returns there, the catalogue when a replay does.
void MenuLoad(Level& level);

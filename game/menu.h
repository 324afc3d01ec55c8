// The menu level: the intro, the main menu and the bonus rooms.
#pragma once

class Level;

// Loads the player and the menu's rooms and enters the first: the intro at launch, the main menu when a game
// returns there, the catalogue when a replay does.
void MenuLoad(Level& level);

// A new story begins with the choice of the game mode; later the player chooses among those that he has
// begun.
void MenuPlay(Level& level);

// Keeps the game on the disk as it goes on, so that a player who is thrown out at any moment finds everything as it
// was.
#pragma once

class Level;

// From now on every step is written as soon as the player has the game in hand again: a step under way when the game is
// killed is one that the player takes again. The menu never starts it.
void StartAutosave(Level& level);
// At once, if it has been started.
void SaveNow(Level& level);
// What is left of the recharges, and what the stopwatches say, goes into the saved state.
void SaveInterfaceTimers(Level& level);

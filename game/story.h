// The start of a story level: the frame story, a chapter or the bonus chapter.
#pragma once

class Level;

// Adds the interface, loads the level's modules and the player's progress, rebuilds what the steps done so
// far have changed, and enters the room where the player left off.
void StartStory(Level& level);

// The last thing that a story does: the credits roll, mark it as finished and lead back to the menu.
void EndStory(Level& level);

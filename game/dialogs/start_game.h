// From the menu into the game.
#pragma once

class Level;

// Begins or resumes the story line in play, `currentprogress` of the saved state, after the menu's short
// film.
void StartGame(Level& level, bool with_film = true);

// Its beginning. Where there are several game modes, the player chooses one first.
void BeginStory(Level& level);

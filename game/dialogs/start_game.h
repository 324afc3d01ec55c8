// From the menu into the game.
#pragma once

#include "engine/scene/scene.h"

class Level;

// Begins or resumes the story line in play, `currentprogress` of the saved state, after the menu's short
// film.
void StartGame(Level& level, bool with_film = true);

// Its beginning. Where there are several game modes, the player chooses one first, and may still think better of it: what
// is to be forgotten for the new story is forgotten only when that really begins.
void BeginStory(Level& level, Action forget = {});

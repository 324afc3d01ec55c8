// From the menu into the game.
#pragma once

#include "engine/scene/scene.h"

class Level;

// Begins or resumes the story line in play, `currentprogress` of the saved state.
void StartGame(Level& level);
// The menu's short film, which the game then follows.
void PlayStartFilm(Level& level, Action end);

// The beginning of a story line. Where there are several game modes, the player chooses one first, and may still turn
// back. What the new story makes him lose, `forget` takes away only then.
void BeginStory(Level& level, Action forget = {});

// A scene or mini-game is played again, or a room is revisited, without touching the story: its chapter is started
// anew in the progress record "scr", as it stood when that game came up, or as it stands at its end. Every way out
// leads back to the extras.
#pragma once

#include <string>

class Level;

// From the menu into "ho_belongings" of "level1". A game that was left before its win goes on where it was.
void StartReplay(Level& level, const std::string& chapter, const std::string& module);
void LeaveReplay(Level& level);

// What this level was started to replay; empty in the story.
std::string ReplayedModule(const Level& level);
// It is a room. Nothing plays there, and only what was left lying can be taken.
bool IsRevisit(const Level& level);

// For the start of the level, once its modules are there.
void PrepareReplay(Level& level);

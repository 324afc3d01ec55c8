// The pictures of the pointer, by the names that the game calls them.
#pragma once

#include <string>

class Engine;

void LoadStandardCursors(Engine& engine);
// What the engine knows the cursor by.
int CursorNumber(const std::string& name);

// The pictures of the pointer, by the names that the game calls them.
#pragma once

#include <string>

class Engine;

void LoadStandardCursors(Engine& engine);
// What the engine knows the cursor by.
int CursorNumber(const std::string& name);
// A name that is not there would only show an arrow. Whoever binds one has it reported, long before anybody points.
bool IsCursor(const std::string& name);
void CheckCursor(Engine& engine, const std::string& name);

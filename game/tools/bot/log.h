// What the bot tells of itself, for whoever looks for a fault in a chapter.
#pragma once

#include <string>

class Level;

void BotLog(const Level& level, const std::string& text);
// The name of an operation that begins.
void BotTrace(const Level& level, const std::string& operation);
// How the log writes a name that is not there.
inline std::string OrNil(const std::string& name) { return name.empty() ? "nil" : name; }

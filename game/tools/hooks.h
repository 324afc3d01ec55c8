// All that the game tells the developers' tools and asks of them. A player's game has no tools: there the calls do
// nothing.
#pragma once

#include <string>

class Level;

// What the start option --editor has chosen, "super" or "sound", as a value of the configuration.
constexpr const char* EDITOR_MODE = "editor.mode";

// The room that is about to be shown, and the zone that opens over it; empty for none.
void CheaterUpdateRoom(const Level& level, const std::string& room);
void CheaterUpdateSubroom(const Level& level, const std::string& zone);
// One of the locks on the player's input was switched.
void CheaterLock(const Level& level, bool on);
// Completes the next event of the story.
void CheaterStep(const Level& level);
// An event is done, with all that follows from it.
void CheaterEventDone(const Level& level, const std::string& event);
// A note that is told in the editor alone.
void LogTrace(const Level& level, const std::string& note);
// Whether events are being completed or undone right now. Items then come without a flight.
bool IsCheaterExecuting(const Level& level);

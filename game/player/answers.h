// What the player has answered in conversations and timed choices: "choice" in the "state" of an event.
#pragma once

#include <string>

class Progress;

// From 1; 0 when none was given.
int SavedAnswer(const Progress& progress, const std::string& event);
void SaveAnswer(Progress& progress, const std::string& event, int answer);

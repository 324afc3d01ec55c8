// What the player has answered in conversations and timed choices, and how the chapters went: "choice" and the like in
// the entry of an event.
#pragma once

#include <string>

class Progress;

// From 1; 0 when none was given.
int SavedAnswer(const Progress& progress, const std::string& event);
void SaveAnswer(Progress& progress, const std::string& event, int answer);

// How an event of the chapters went, wherever the player is now: the answer, or the ending, result or fate that its
// room has saved, from 1. Gives `otherwise` when there is none, and 0 before the event is done.
int OutcomeOf(const Progress& progress, const std::string& event, int otherwise);

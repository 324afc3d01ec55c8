// The story levels (the frame story, the chapters and the bonus chapter): how one starts and ends, and how the
// player gets from the bar into a chapter and back.
#pragma once

#include <string>

class Level;

// Adds the interface, loads the level's modules and the player's progress, rebuilds what the steps done so
// far have changed, and enters the room where the player left off.
void StartStory(Level& level);

// The last thing that a story does, and the only way to finish it: the credits roll and lead back to the menu.
void EndStory(Level& level);

// --- The story line that the menu begins or resumes, `currentprogress` of the saved state

// "bar", "std" or "ext".
void PutInPlay(Level& level, const std::string& type);
// It has ended and was not begun again: whoever has seen the credits then finds the menu started anew.
bool HasStoryEnded(const Level& level);
// "bar" in the frame story and "std" in a chapter; while the bonus chapter is in play, where the player was before.
std::string MainStory(const Level& level);

// --- Between the frame story and the chapters. The level is left when the present callback has returned. Each
// gives false and changes nothing when the level that it leads to is not there.

// From a console into the start room of a chapter, "level2".
bool LaunchChapter(Level& level, const std::string& chapter);
// From the story charts into the start room of a finished chapter. Its steps stay done, and the traits stay.
bool RelaunchChapter(Level& level, const std::string& chapter);
// From a chapter's end to where the frame story was left.
bool ReturnToBar(Level& level);

// --- What the chapters leave for the frame story, by their number from 1 to 3

// The event of the film that ends the chapter, "level2".
std::string FinalStory(const std::string& chapter);
// So it ends, unless it is told otherwise: also for whoever leaves the game before that.
void ExpectTheWorst(Level& level);
// The chapter that is played ends so, from 1, the worst, to 3, the best.
void KeepEnding(Level& level, int ending);
// Whether the film of its ending was seen.
bool IsChapterFinished(const Level& level, int chapter);
// From 1 to 3; `otherwise` while the chapter has none.
int ChapterEnding(const Level& level, int chapter, int otherwise = 1);
// The phone's platform learns that all of them are played, and how many puzzles were skipped.
void ReportEndGame(Level& level);

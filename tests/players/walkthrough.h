// A level's walkthrough.txt is never written by hand: it is what a player does who takes the level's list from top to
// bottom, and every collectible on the way.
#pragma once

#include <iosfwd>
#include <string>
#include <vector>

// How a walkthrough begins, but for the level's name. `settle` follows it, and every command.
constexpr const char* WALK_START = "start --edition collector ";

// Plays the level and prints the commands as it goes. Throws Player::Stuck. With `give`, for a level that is still
// being written, it gets past what cannot be played by the driver's short cuts, and says so in a comment.
void PrintWalkthrough(const std::string& level, std::ostream& out, bool give = false);

std::string WalkthroughFile(const std::string& level);
// Without the comments; none when there is no such file.
std::vector<std::string> ReadWalkthrough(const std::string& level);

// Where the program finds its data and keeps the players.
#pragma once

#include <string>

// "data" beside the program.
std::string DataFolder();
// $XDG_DATA_HOME/veltrane, or ~/.local/share/veltrane.
std::string ProfileFolder();
